import dgram from 'react-native-udp';
import { request } from '../ott/request';
import { createRokuCasting } from './createRokuCasting';

/** The socket library loads with the first search, which only iOS phones make. */
export const rokuCasting = createRokuCasting({ openSocket: () => dgram.createSocket({ type: 'udp4' }), request });
