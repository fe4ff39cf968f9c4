import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { memoWithLatestCallbacks } from './memoWithLatestCallbacks';
import { Text, TextInput } from './text';

const renderedTexts: string[] = [];
const submittedNames: string[] = [];

const Row = memoWithLatestCallbacks(({ text, onPress }: { text: string; onPress(): void }) => {
  renderedTexts.push(text);
  return <Text onPress={onPress}>{text}</Text>;
});

function Form() {
  const [name, setName] = useState('');
  return (
    <>
      <TextInput accessibilityLabel="姓名" onChangeText={setName} />
      <Row text="提交" onPress={() => submittedNames.push(name)} />
      <Row text={`${name.length}字`} onPress={() => {}} />
    </>
  );
}

test('re-renders a row only when its text changes, and calls the latest callback on a press', async () => {
  await render(<Form />);
  await fireEvent.changeText(screen.getByLabelText('姓名'), '林知夏');
  expect(renderedTexts).toEqual(['提交', '0字', '3字']);
  await fireEvent.press(screen.getByText('提交'));
  expect(submittedNames).toEqual(['林知夏']);
});
