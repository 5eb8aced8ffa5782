import { useRef, useState } from 'react';
import { Pressable, type TextInput, View } from 'react-native';
import { Colors } from '../ui/Colors';
import { inBackground } from '../foundation/logObject';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { Modal } from '../ui/Modal';
import { FONT_BOLD } from '../ui/fonts';
import { createStyles } from '../ui/styles';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { ZelTextInput } from '../ui/ZelTextInput';
import { testReinitialise } from '../startup/StartupService';

const getStyles = createStyles(() => ({
  corner: { position: 'absolute', top: 22, left: 0, zIndex: 1, width: 20, height: 20 },
  dot: { width: 8, height: 8, paddingHorizontal: 0, overflow: 'hidden', backgroundColor: Colors.WHITE },
  overlay: { flex: 1, padding: 10, paddingTop: 22, backgroundColor: Colors.BLACK_OPACITY_90 },
  close: { alignSelf: 'flex-end' },
  closeText: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 24 },
  field: { height: 40, marginTop: 10, paddingHorizontal: 10, backgroundColor: Colors.WHITE },
  button: { marginTop: 10, backgroundColor: Colors.PRIMARY_300 },
}));

const marks = (name: string) => ({ testID: name, accessibilityLabel: name });

/** Adds headers to the app's requests, or removes them all. */
export function AddRequestHeadersForTest() {
  const styles = getStyles();
  const [headerName, setHeaderName] = useState('');
  const [headerValue, setHeaderValue] = useState('');
  const nameField = useRef<TextInput>(null);

  function add() {
    if (!headerName || !headerValue) return;
    ServiceLocator(ServiceTokens.TEST_HEADERS_UTIL).addHeader(headerName, headerValue);
    setHeaderName('');
    setHeaderValue('');
    nameField.current?.focus();
  }

  return (
    <>
      <ZelTextInput
        ref={nameField}
        autoFocus
        autoCorrect={false}
        placeholder="Header Name"
        value={headerName}
        onChangeText={setHeaderName}
        style={styles.field}
        {...marks('request_headers_name_input')}
      />
      <ZelTextInput
        autoCorrect={false}
        placeholder="Header Value"
        value={headerValue}
        onChangeText={setHeaderValue}
        style={styles.field}
        {...marks('request_headers_value_input')}
      />
      <ZelButton
        enabled
        message="Add Header"
        onPress={add}
        style={styles.button}
        {...marks('request_headers_add_button')}
      />
      <ZelButton
        enabled
        message="Remove Headers"
        onPress={() => ServiceLocator(ServiceTokens.TEST_HEADERS_UTIL).removeHeaders()}
        style={styles.button}
        {...marks('request_headers_remove_button')}
      />
    </>
  );
}

/** The editor over the whole screen. */
export function ChangeHeadersForTestModal({ isVisible, onClose }: { isVisible: boolean; onClose: () => void }) {
  const styles = getStyles();
  return (
    <Modal transparent animationType="none" visible={isVisible} onRequestClose={onClose}>
      <View style={styles.overlay}>
        <Pressable style={styles.close} hitSlop={14} onPress={onClose} testID="request_headers_close_modal">
          <ZelText style={styles.closeText}>X</ZelText>
        </Pressable>
        <AddRequestHeadersForTest />
      </View>
    </Modal>
  );
}

/** For builds of the mock environment: testers add headers to all requests. Closing starts the app again with them. */
export function ChangeHeadersForTestButton() {
  const styles = getStyles();
  const [showModal, setShowModal] = useState(false);
  const close = () => {
    setShowModal(false);
    inBackground(testReinitialise(), 'restart with other headers');
  };
  return (
    <View style={styles.corner}>
      <ZelButton
        enabled
        message="."
        onPress={() => setShowModal(true)}
        style={styles.dot}
        testID="request_headers_open_modal"
      />
      <ChangeHeadersForTestModal isVisible={showModal} onClose={close} />
    </View>
  );
}
