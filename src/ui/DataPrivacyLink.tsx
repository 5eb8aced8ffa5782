/*
 * Draws a text link that opens the data privacy page in the web view screen. One label serves as
 * the link's text and that screen's title, while the endpoint and the navigation come from the
 * caller.
 */
import { getAccessibilityLabel, getLabel } from '../labels/getLabel';
import { getLinkStyles } from './linkStyles';
import { TextLink } from './TextLink';

type Props = {
  endpoint: string;
  navigate: (route: 'WebViewScreen', parameters: { title: string; endpoint: string }) => void;
  interactionEnabled: boolean;
};

export const DataPrivacyLink = ({ endpoint, navigate, interactionEnabled }: Props) => (
  <TextLink
    text={getLabel('data_privacy.label')}
    textStyle={getLinkStyles().linkText}
    spoken={getAccessibilityLabel('data_privacy.label.accessibility')}
    testID="data_privacy_link"
    disabled={!interactionEnabled}
    onPress={() => navigate('WebViewScreen', { title: getLabel('data_privacy.label'), endpoint })}
  />
);
