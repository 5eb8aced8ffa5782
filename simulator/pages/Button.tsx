import { Pressable, StyleSheet, Text } from 'react-native';

export const Button = ({ text, onPress }: { text: string; onPress: () => unknown }) => (
  <Pressable accessibilityRole="button" style={styles.button} onPress={() => void onPress()}>
    <Text style={styles.text}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  button: { paddingVertical: 9, paddingHorizontal: 16, borderRadius: 20, backgroundColor: '#00838a' },
  text: { color: '#fff', fontSize: 14 },
});
