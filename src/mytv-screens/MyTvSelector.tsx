import { TouchableHighlight, useWindowDimensions, View } from 'react-native';
import type { MyTvRoute } from '../host/records/myTv';
import { useAppSelector } from '../state/store';
import { Colors } from '../ui/Colors';
import { LARGEST_TEXT_SCALE } from '../ui/fonts';
import { NavigationBackHandler } from '../ui/NavigationBackHandler';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';
import { SelectorHeight, usePopover } from './MyTvPopover';
import { useDebounce } from './useDebounce';
import { AccessibilityLabels, MyTvCategoryLabel } from '../mytv/MyTvConstants';

/** All titles have to find room in one row: on the smallest phones, at their usual size only. */
const getLargestScale = (width: number) => (width < 340 ? 1 : width < 500 ? 1.1 : LARGEST_TEXT_SCALE);

type Props = { tabs: readonly MyTvRoute[]; selected: MyTvRoute; onSelect: (route: MyTvRoute) => void };

const getStyles = createStyles(({ isIOS }, isSelected: boolean, isNarrow: boolean) => ({
  row: { flexDirection: 'row', height: SelectorHeight, justifyContent: 'center' },
  title: { flexShrink: 1, height: SelectorHeight, justifyContent: 'center' },
  text: {
    marginHorizontal: isNarrow ? 8 : 15,
    color: isSelected ? Colors.WHITE : '#757576',
    fontSize: 14,
    // All have the line, so that no title moves when it is selected.
    ...(!isIOS && { paddingBottom: 10, borderBottomWidth: 3 }),
    borderBottomColor: isSelected ? Colors.PRIMARY_300 : Colors.TRANSPARENT,
  },
}));

/** The titles of the tabs. The back key leaves My TV, whatever tab is shown. */
export const MyTvSelector = ({ tabs, selected, onSelect }: Props) => (
  <NavigationBackHandler>
    <View style={getStyles(false, false).row} accessibilityRole="tablist">
      {tabs.map((route) => (
        <Cell key={route} route={route} isSelected={route === selected} onPress={() => onSelect(route)} />
      ))}
    </View>
  </NavigationBackHandler>
);

type CellProps = { route: MyTvRoute; isSelected: boolean; onPress: () => void };

function Cell({ route, isSelected, onPress }: CellProps) {
  const { fontScale } = useWindowDimensions();
  const screenWidth = useAppSelector((state) => state.screenDimensions.width);
  const width = usePopover()?.width || screenWidth;
  const largestScale = getLargestScale(width);
  const styles = getStyles(isSelected, width / Math.min(fontScale, largestScale) < 360);
  // Several quick presses count as one.
  const later = useDebounce(100);
  return (
    <TouchableHighlight
      style={styles.title}
      underlayColor="transparent"
      onPress={() => later(onPress)}
      accessibilityRole="tab"
      accessibilityState={{ selected: isSelected }}
    >
      <ZelText
        style={styles.text}
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSizeMultiplier={largestScale}
        testID={
          isSelected
            ? AccessibilityLabels.Selector.Tab.TITLE_SELECTED
            : AccessibilityLabels.Selector.Tab.TITLE_UNSELECTED
        }
      >
        {MyTvCategoryLabel[route]}
      </ZelText>
    </TouchableHighlight>
  );
}
