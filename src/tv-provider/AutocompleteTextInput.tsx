import { type Ref, useImperativeHandle, useState } from 'react';
import { FlatList, Image, Pressable, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { getLabel } from '../labels/getLabel';
import { Colors } from '../ui/Colors';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { TEST_ID } from '../ui/testIds';
import { ZelText } from '../ui/ZelText';
import { ZelTextInput } from '../ui/ZelTextInput';

type Suggestion = Readonly<{ id: string; name: string }>;
type Props<Item> = {
  placeholder?: string;
  showSuggestions?: boolean;
  suggestions?: readonly Item[];
  pickerContainerStyle?: StyleProp<ViewStyle>;
  pickerSearchStyle?: StyleProp<TextStyle>;
  onChangeText?: (text: string) => void;
  onItemPress?: (item: Item) => void;
  showClear?: boolean;
  ref?: Ref<{ getText: () => string }>;
};

const ROW = 40;
const getStyles = createStyles(({ isIOS }) => ({
  column: { marginVertical: 16, zIndex: isIOS ? 1 : undefined },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: ROW,
    backgroundColor: Colors.OFF_WHITE_10,
  },
  field: { flex: 1, height: ROW, marginHorizontal: 16, padding: 0, color: Colors.WHITE },
  clear: {
    position: 'absolute',
    right: 8,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: Colors.OFF_WHITE_50,
  },
  cross: { width: 10, height: 10 },
  suggestions: {
    position: 'absolute',
    top: ROW,
    zIndex: 1,
    elevation: 1,
    width: '100%',
    maxHeight: 100,
    backgroundColor: Colors.WHITE,
  },
  suggestion: { height: 35, justifyContent: 'center', paddingHorizontal: 16 },
  line: { height: 1, backgroundColor: Colors.BACKGROUND_GREY },
}));

/** Whether a name holds the text, in any letter case. */
export const isFound = ({ name }: { name: string }, text: string): boolean =>
  name.toLowerCase().includes(text.toLowerCase());

/** A search box, which can suggest what to search for. */
export function AutocompleteTextInput<Item extends Suggestion>({
  placeholder,
  showSuggestions = false,
  suggestions = [],
  pickerContainerStyle,
  pickerSearchStyle,
  onChangeText,
  onItemPress,
  showClear = true,
  ref,
}: Props<Item>) {
  const styles = getStyles();
  const [text, setText] = useState('');
  useImperativeHandle(ref, () => ({ getText: () => text }));
  const change = (changed: string) => {
    setText(changed);
    onChangeText?.(changed);
  };
  return (
    <View style={styles.column}>
      <View style={[styles.row, pickerContainerStyle]}>
        <ZelTextInput
          value={text}
          placeholder={placeholder}
          placeholderTextColor={Colors.OFF_WHITE_60}
          accessibilityLabel={getLabel('search.accessibility')}
          onChangeText={change}
          autoCorrect={false}
          style={[styles.field, pickerSearchStyle]}
        />
        {showClear && text !== '' && (
          <Pressable
            style={styles.clear}
            hitSlop={12}
            onPress={() => change('')}
            accessibilityRole="button"
            {...identified(TEST_ID.CLEAR_BUTTON, getLabel('alert.cancel'))}
          >
            <Image source={Images.icons.cross} style={styles.cross} />
          </Pressable>
        )}
      </View>
      {showSuggestions && suggestions.length > 0 && text.trim() !== '' && (
        <FlatList
          data={suggestions.filter((item) => isFound(item, text))}
          keyExtractor={({ id }) => id}
          keyboardShouldPersistTaps="handled"
          ItemSeparatorComponent={() => <View style={styles.line} />}
          style={styles.suggestions}
          renderItem={({ item }) => (
            <Pressable style={styles.suggestion} onPress={() => onItemPress?.(item)} accessibilityRole="button">
              <ZelText {...identified(`${TEST_ID.LIST_ITEM}_${item.name}`)}>{item.name}</ZelText>
            </Pressable>
          )}
        />
      )}
    </View>
  );
}
