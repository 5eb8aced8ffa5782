import { useEffect, useRef, useState } from 'react';
import { FlatList, TouchableHighlight, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getLabel, type LabelKey } from '../labels/getLabel';
import { useAppSelector } from '../state/store';
import { AnnouncedText } from '../ui/AnnouncedText';
import { Colors } from '../ui/Colors';
import { identified } from '../ui/identified';
import { useKeyboardOpen, useKeyboardOverlap } from '../ui/KeyboardDodgingView';
import { TEST_ID } from '../ui/testIds';
import { ZelText } from '../ui/ZelText';
import { AutocompleteTextInput, isFound } from './AutocompleteTextInput';
import { ImageWithTextFallback } from './ImageWithTextFallback';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getDistributorsList, loadMvpdList } from './MvpdService';
import { getGrid, getItemMarginFromIndex, getItemWidth, getListStyles, getRowWidth, getSideMargin } from './MvpdStyles';

/** What the title, the search box and a row of providers need, also in large letters. */
const ROOM_FOR_TITLE = 300;

/** The providers to choose from: at first those that the configuration places, and all once somebody searches. */
export function MvpdListScreen({ onSelect }: { onSelect: (provider: MvpdDistributor) => void }) {
  const styles = getListStyles();
  const screenWidth = useAppSelector((state) => state.screenDimensions.width);
  const width = getItemWidth(screenWidth);
  const keyboardOpen = useKeyboardOpen();
  const [providers, setProviders] = useState<readonly MvpdDistributor[]>([]);
  const [error, setError] = useState(false);
  const screen = useRef<View>(null);
  const overlap = useKeyboardOverlap(screen);
  const { bottom } = useSafeAreaInsets();
  const [room, setRoom] = useState(0);
  const [text, setText] = useState('');

  useEffect(() => {
    loadMvpdList().then(
      (list) => (list.length > 0 ? setProviders(list) : setError(true)),
      () => setError(true),
    );
  }, []);

  // Beside the keyboard of a small phone, what is found is worth more than the title.
  const hasTitle = room >= ROOM_FOR_TITLE || !(keyboardOpen || overlap > 0);
  const isSearching = text !== '' || keyboardOpen;
  const tiles = isSearching ? providers.filter((provider) => isFound(provider, text)) : getDistributorsList(providers);
  return (
    <View ref={screen} style={[styles.screen, { paddingBottom: Math.max(overlap, bottom + 8) }]}>
      {/* All of it scrolls: beside the keyboard a phone held sideways has room for little more than the title. */}
      <FlatList
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
        ListHeaderComponent={
          <View style={!hasTitle && styles.untitled}>
            {hasTitle && (
              <ZelText style={styles.header} accessibilityRole="header" {...identified(TEST_ID.HEADER)}>
                {getLabel('mvpd.header')}
              </ZelText>
            )}
            {error ? (
              <AnnouncedText style={styles.error} testID={TEST_ID.ERROR}>
                {getLabel('grid.error.recommendations.api_error')}
              </AnnouncedText>
            ) : (
              <AutocompleteTextInput placeholder={getLabel('search.accessibility')} onChangeText={setText} />
            )}
          </View>
        }
        // Scrolls too: a phone held sideways has no room for it beside the providers.
        ListFooterComponent={
          keyboardOpen ? null : (
            <View style={styles.helps}>
              <Help
                text="mvpd.footer.primary"
                link="mvpd.footer.primary.hyperlink"
                testIDs={[TEST_ID.FOOTER_PRIMARY, TEST_ID.FOOTER_PRIMARY_HYPERLINK]}
              />
              <Help
                text="mvpd.footer.secondary"
                link="mvpd.footer.secondary.hyperlink"
                testIDs={[TEST_ID.FOOTER_SECONDARY, TEST_ID.FOOTER_SECONDARY_HYPERLINK]}
              />
            </View>
          )
        }
        ListFooterComponentStyle={styles.foot}
        contentContainerStyle={styles.content}
        data={tiles}
        numColumns={getGrid().numColumns}
        columnWrapperStyle={[styles.row, { width: getRowWidth(width) }, isSearching && styles.fullRow]}
        keyExtractor={({ id }) => id}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={[styles.list, { marginHorizontal: getSideMargin(screenWidth) }]}
        {...identified(TEST_ID.LIST)}
        renderItem={({ item: provider, index }) => (
          <TouchableHighlight
            underlayColor={Colors.OFF_WHITE_50}
            onPress={() => onSelect(provider)}
            style={[styles.item, { width }, getItemMarginFromIndex(index)]}
            accessibilityRole="button"
            {...identified(`${TEST_ID.LIST_ITEM}_${provider.name}`, provider.name)}
          >
            <ImageWithTextFallback source={provider.logoUrl} fallbackText={provider.name} textStyle={styles.itemText} />
          </TouchableHighlight>
        )}
      />
    </View>
  );
}

function Help({ text, link, testIDs }: { text: LabelKey; link: LabelKey; testIDs: readonly [string, string] }) {
  const styles = getListStyles();
  return (
    <View style={styles.help}>
      <ZelText style={styles.helpText} {...identified(testIDs[0])}>
        {`${getLabel(text)} `}
      </ZelText>
      <ZelText style={styles.helpLink} {...identified(testIDs[1])}>
        {getLabel(link)}
      </ZelText>
    </View>
  );
}
