import { StyleSheet, Text, View } from 'react-native';
import { isSignedIn } from '../nativeModules';
import { call } from '../web/app';
import { type HostPages, screens } from '../web/screens';
import { useReturns } from './answers';
import { Button } from './Button';
import { Page } from './Page';

/** On Android, help is on the website. */
const openPage = (title: string, endpoint: string) =>
  endpoint.includes('/widgets/')
    ? screens.open('document', { title, endpoint })
    : screens.open('web', { url: endpoint });

/** It is opened with the drawer's record, which has the entries. */
export function Account({ title, items = [] }: HostPages['account']) {
  useReturns();
  return (
    <Page title={title}>
      <View style={styles.entries}>
        {isSignedIn() ? (
          <Button text="Sign out" onPress={() => call('JSSignOutModule', 'signOut')} />
        ) : (
          <Button text="Sign in" onPress={() => screens.open('StartupStack')} />
        )}
        <Button text="Passes" onPress={() => screens.open('shop')} />
        {items.flatMap(({ title, subtitle, endpoint, submenus }) =>
          [{ title, endpoint }, ...(submenus?.items ?? [])].map((entry) =>
            entry.endpoint ? (
              <Button key={entry.title} text={entry.title!} onPress={() => openPage(entry.title!, entry.endpoint!)} />
            ) : (
              <Text key={entry.title} style={styles.text}>{`${entry.title} ${subtitle ?? ''}`}</Text>
            ),
          ),
        )}
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  entries: { alignItems: 'flex-start', gap: 12, padding: 16 },
  text: { color: '#fff', fontSize: 16 },
});
