import type { PropsWithChildren } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from '../../src/ui/Colors';

/** A page of components on the app's own ground. */
export function Samples({ children }: PropsWithChildren) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={{ padding: 16, paddingTop: top + 16, paddingBottom: bottom }}
    >
      {children}
    </ScrollView>
  );
}

/** One state, under its name. */
export const Sample = ({ name, children }: PropsWithChildren<{ name: string }>) => (
  <View style={styles.sample}>
    <Text allowFontScaling={false} style={styles.name}>
      {name}
    </Text>
    {children}
  </View>
);

const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

/** For a screen that is a sample among others: the device covers nothing of it. */
export const AwayFromEdges = ({ children }: PropsWithChildren) => (
  <SafeAreaInsetsContext value={NO_INSETS}>{children}</SafeAreaInsetsContext>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  sample: { maxWidth: '100%', alignItems: 'flex-start', marginBottom: 24 },
  name: { marginBottom: 8, color: Colors.TERTIARY_500, fontSize: 11 },
});
