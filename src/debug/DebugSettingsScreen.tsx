import { useEffect, useState } from 'react';
import { Pressable, View } from 'react-native';
import { Colors } from '../ui/Colors';
import { inBackground } from '../foundation/logObject';
import { getServer, getTerritory, getValidServers, setServer } from '../foundation/documents/SettingsService';
import { getLabel } from '../labels/getLabel';
import { FONT_BOLD } from '../ui/fonts';
import { NavigationBackHandler } from '../ui/NavigationBackHandler';
import { createStyles } from '../ui/styles';
import { ViewHelper } from '../ui/ViewHelper';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { restart } from '../startup/StartupService';

const getStyles = createStyles(() => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, backgroundColor: Colors.SECONDARY_200 },
  title: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 14 },
  picker: { width: 200, borderRadius: 8, overflow: 'hidden', backgroundColor: Colors.TERTIARY_200 },
  server: { minHeight: 48, justifyContent: 'center', paddingHorizontal: 16 },
  selected: { backgroundColor: Colors.PRIMARY_300 },
  serverName: { color: Colors.WHITE, fontSize: 16 },
  button: { width: 100, borderRadius: 8, backgroundColor: Colors.PRIMARY_300 },
  disabled: { opacity: 0.4 },
}));

/** For testers: from which server the configuration comes. */
export function DebugSettingsScreen() {
  const styles = getStyles();
  const [servers, setServers] = useState<readonly string[]>([]);
  const [selectedServer, selectServer] = useState<string | null>(null);
  const [buttonEnabled, enableButton] = useState(true);

  useEffect(() => {
    const load = async () => {
      const [territory, validServers, server] = await Promise.all([getTerritory(), getValidServers(), getServer()]);
      setServers(validServers[territory] ?? []);
      selectServer(server);
    };
    inBackground(load(), 'servers');
  }, []);

  const choose = async (server: string) => {
    enableButton(false);
    try {
      await setServer(server);
      selectServer(server);
    } finally {
      enableButton(true);
    }
  };
  const close = () => {
    ViewHelper.finishView();
    void restart();
  };

  if (servers.length === 0 || !selectedServer) return null;
  return (
    <NavigationBackHandler>
      <View style={styles.screen}>
        <ZelText style={styles.title}>Select an Environment:</ZelText>
        <View style={styles.picker} accessibilityRole="radiogroup">
          {servers.map((server) => (
            <Pressable
              key={server}
              onPress={() => inBackground(choose(server), 'choice of server')}
              accessibilityRole="radio"
              accessibilityState={{ checked: server === selectedServer }}
              style={[styles.server, server === selectedServer && styles.selected]}
            >
              <ZelText style={styles.serverName}>{server}</ZelText>
            </Pressable>
          ))}
        </View>
        <ZelButton
          message={getLabel('alert.ok')}
          enabled={buttonEnabled}
          onPress={close}
          style={[styles.button, !buttonEnabled && styles.disabled]}
        />
      </View>
    </NavigationBackHandler>
  );
}
