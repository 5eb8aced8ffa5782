import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { nativeModules } from '../nativeModules';
import { openMyTv } from '../web/myTv';
import { screens } from '../web/screens';
import { Button } from './Button';

type Props = { title: string; children?: ReactNode; isScrolled?: boolean; isHome?: boolean };

/** The host's bar over one of its pages. The home page has the drawer's button in place of the way back. */
export function Page({ title, children, isScrolled = true, isHome = false }: Props) {
  const { top, left, right, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top, paddingLeft: left, paddingRight: right }]}>
      <View style={styles.bar}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={isHome ? 'Menu' : 'Back'}
          onPress={() => (isHome ? screens.openDrawer() : screens.close())}
        >
          <Text allowFontScaling={false} style={styles.button}>
            {isHome ? '☰' : '‹'}
          </Text>
        </Pressable>
        <Text accessibilityRole="header" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {isHome && nativeModules.RNDeviceConstants.isTablet && <Button text="My TV" onPress={openMyTv} />}
      </View>
      {isScrolled ? <ScrollView contentContainerStyle={{ paddingBottom: bottom }}>{children}</ScrollView> : children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#0b1716' },
  bar: { flexDirection: 'row', paddingRight: 12, alignItems: 'center', height: 48, backgroundColor: '#142524' },
  button: { width: 48, color: '#fff', fontSize: 26, textAlign: 'center' },
  title: { flex: 1, marginRight: 16, color: '#fff', fontSize: 18 },
});
