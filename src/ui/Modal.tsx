import { Modal as NativeModal, type ModalProps } from 'react-native';

const ALL_ORIENTATIONS: ModalProps['supportedOrientations'] = ['portrait', 'portrait-upside-down', 'landscape'];

/** On iOS, React Native's own would turn a device upright that is held sideways. The host says which ways the app knows. */
export const Modal = (props: ModalProps) => <NativeModal supportedOrientations={ALL_ORIENTATIONS} {...props} />;
