import { AppRegistry, registerCallableModule } from 'react-native';
import { callableModules, screens } from './registrations';
import { Root } from './Root';

AppRegistry.setWrapperComponentProvider(() => Root);
for (const [name, getScreen] of Object.entries(screens)) AppRegistry.registerComponent(name, getScreen);
for (const [name, getModule] of Object.entries(callableModules)) registerCallableModule(name, getModule);
