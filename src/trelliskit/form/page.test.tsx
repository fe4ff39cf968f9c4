import { act, fireEvent, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, StyleSheet } from 'react-native';
import { openScreens, waitBriefly } from '../../../playground/testing';
import { colors } from '../views/theme';
import { FormPage, SubmitButton } from '.';

type Element = ReturnType<typeof screen.getByText>;

const Form = () => <FormPage footer={<SubmitButton text="保存" onPress={() => {}} />}>{null}</FormPage>;

test('a form below a header keeps free only the space that the keyboard covers', async () => {
  await openScreens({ Tester: Form });
  await screen.findByText('保存');
  const isPage = ({ props }: Element) =>
    !!props.onLayout && StyleSheet.flatten(props.style)?.backgroundColor === colors.page;
  const page = screen.root?.queryAll(isPage)[0] as Element;
  const layout = { x: 0, y: 95, width: 390, height: 749 };
  await fireEvent(page, 'layout', { nativeEvent: { layout }, persist() {} });
  const endCoordinates = { screenX: 0, screenY: 508, width: 390, height: 336 };
  await act(async () => {
    for (const event of ['keyboardWillShow', 'keyboardDidShow'])
      DeviceEventEmitter.emit(event, { duration: 0, endCoordinates });
  });
  await waitBriefly();
  expect(page).toHaveStyle({ paddingBottom: 336 });
});
