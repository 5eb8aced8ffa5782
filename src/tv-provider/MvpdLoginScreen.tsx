import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getLabel } from '../labels/getLabel';
import { AnnouncedText } from '../ui/AnnouncedText';
import { SpinnerAnimationView, SpinnerConstants } from '../ui/SpinnerAnimationView';
import { TEST_ID } from '../ui/testIds';
import { CallbackWebview } from './CallbackWebview';
import type { MvpdDistributor } from './MvpdClientLibrary';
import { getMvpd } from './MvpdService';
import { getLoginStyles } from './MvpdStyles';

type Props = { selectedMvpd: MvpdDistributor; onMvpdLogin: (provider: MvpdDistributor) => void };

/** The provider's own sign-in page. */
export function MvpdLoginScreen({ selectedMvpd, onMvpdLogin }: Props) {
  const styles = getLoginStyles();
  const [loginRedirectUrl] = useState(() => getConfigValue(ConfigConstants.MVPD)?.loginRedirectUrl);
  const [url, setUrl] = useState<string | null>(null);
  const [isLoading, setLoading] = useState(true);

  useEffect(() => {
    const show = (address: string | null) => {
      setUrl(address);
      setLoading(false);
    };
    getMvpd(selectedMvpd.id).then(
      ({ links }) => show((loginRedirectUrl && links?.auth?.replace('{redirectUrl}', () => loginRedirectUrl)) ?? null),
      () => show(null),
    );
  }, [selectedMvpd.id, loginRedirectUrl]);

  if (isLoading) {
    return (
      <View style={styles.screen}>
        <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
      </View>
    );
  }
  if (!url || !loginRedirectUrl) {
    return (
      <View style={styles.screen}>
        <AnnouncedText style={styles.error} testID={TEST_ID.ERROR}>
          {getLabel('grid.error.recommendations.api_error')}
        </AnnouncedText>
      </View>
    );
  }
  return (
    <CallbackWebview
      url={url}
      callbackUrl={loginRedirectUrl}
      callback={() => {
        setLoading(true);
        onMvpdLogin(selectedMvpd);
      }}
      onError={() => setUrl(null)}
    />
  );
}
