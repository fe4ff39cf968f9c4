import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { frontService } from '../../../playground/host/frontService';
import { openEmptyService } from '../../../playground/testing';
import { verifyPhoneBySms } from './smsCheck';

test('the dialog for an SMS code stays above the keyboard, also if the phone shrinks the window', async () => {
  await openEmptyService();
  await act(async () => void verifyPhoneBySms(frontService(), '13800001234'));
  const frame = (await screen.findByLabelText('安全校验')).parent;
  const setHeight = async (height: number) => {
    const layout = { x: 0, y: 0, width: 390, height };
    await fireEvent(frame as never, 'layout', { nativeEvent: { layout }, persist() {} });
  };
  await setHeight(844);
  const endCoordinates = { screenX: 0, screenY: 508, width: 390, height: 336 };
  await act(async () => {
    for (const event of ['keyboardWillShow', 'keyboardDidShow'])
      DeviceEventEmitter.emit(event, { duration: 0, endCoordinates });
  });
  await waitFor(() => expect(frame).toHaveStyle({ paddingBottom: 844 - 508 }));
  await setHeight(508);
  await waitFor(() => expect(frame).toHaveStyle({ paddingBottom: 0 }));
});
