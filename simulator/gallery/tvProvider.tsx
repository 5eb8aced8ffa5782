import type { ComponentType } from 'react';
import { View } from 'react-native';
import { AutocompleteTextInput } from '../../src/tv-provider/AutocompleteTextInput';
import { MvpdLinkedScreen } from '../../src/tv-provider/MvpdLinkedScreen';
import { MvpdLinkContainer, UnlinkDialog } from '../../src/tv-provider/MvpdLinkContainer';
import { MvpdNavigationContainer } from '../../src/tv-provider/MvpdNavigationContainer';
import { Sample, Samples } from './Samples';
import { WithState } from './WithState';

const PROVIDERS = ['Northwave', 'Ostler', 'Quince Broadband & Television'].map((name) => ({ id: name, name }));
const logo = `${location.origin}/tv-providers/logos/northwave`;
const linkedTo = (name: string) => ({ type: 'customerTypeMVPD', provider: { name } }) as const;
const white = { color: 'white' };
const nothing = () => undefined;

const TvProvider = () => (
  <Samples>
    <Sample name="The way to a link, and out of one">
      <MvpdLinkContainer labelStyle={white} />
      <WithState change={({ userDetails }) => ({ userDetails: { ...userDetails, customer: linkedTo('Northwave') } })}>
        <MvpdLinkContainer labelStyle={white} />
      </WithState>
    </Sample>
    <Sample name="Search with suggestions: type an o">
      <View style={{ width: '100%', minHeight: 170 }}>
        <AutocompleteTextInput placeholder="Search here" showSuggestions suggestions={PROVIDERS} />
      </View>
    </Sample>
    <Sample name="Linked">
      <View style={{ width: '100%', gap: 16 }}>
        <MvpdLinkedScreen selectedMvpd={{ id: '1', name: 'Northwave', logoUrl: logo }} dismissCallback={nothing} />
        <MvpdLinkedScreen selectedMvpd={PROVIDERS[2]!} dismissCallback={nothing} />
      </View>
    </Sample>
  </Samples>
);

export const tvProvider: Record<string, ComponentType> = {
  'TV provider': TvProvider,
  'TV provider: choice': () => <MvpdNavigationContainer onRequestClose={nothing} />,
  'TV provider: end of the link': () => <UnlinkDialog onCancel={nothing} onConfirm={nothing} />,
};
