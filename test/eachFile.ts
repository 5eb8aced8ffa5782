import { configure } from '@testing-library/react-native';
import { forgetOpening } from '../src/ui/openOnce';

// For a machine that is busy with other things: waiting ends as soon as there is something to see.
configure({ asyncUtilTimeout: 20_000 });

beforeEach(forgetOpening);
