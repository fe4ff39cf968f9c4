import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Text } from '../../views/text';
import { Echarts } from '.';

const mockSend = jest.fn();
jest.mock('../webPage', () => {
  const { createElement, useImperativeHandle } = jest.requireActual('react');
  return {
    WebPage({ ref, ...props }: { ref: never }) {
      useImperativeHandle(ref, () => ({ send: mockSend }));
      return createElement('WebPage', props);
    },
  };
});

const getWebPage = () => screen.root?.queryAll(({ type }) => type === 'WebPage')[0];
const sendMessage = (types: string, payload: string) =>
  act(async () => getWebPage()?.props.onMessage(JSON.stringify({ types, payload })));

/** Returns whether any ancestor view hides the chart's web page. */
function isHidden() {
  for (let view = getWebPage()?.parent; view; view = view.parent)
    if (StyleSheet.flatten(view.props.style)?.opacity === 0) return true;
  return false;
}

test("reuses one web page for several people, and hides it until the selected person's values are rendered", async () => {
  const createChart = (subject: string, title?: string) => (
    <Echarts subject={subject} option={title ? { title } : {}} renderPlaceholder={() => <Text>最新</Text>} />
  );
  const showsOnlyPlaceholder = () => isHidden() && !!screen.queryByText('最新');
  const { rerender } = await render(createChart('p1', '138/86'));
  expect(getWebPage()?.props.html.includes('138/86')).toBe(false);
  await act(async () => getWebPage()?.props.onLoad());
  expect(showsOnlyPlaceholder()).toBe(true);
  await sendMessage('DRAWN', '1');
  expect(isHidden()).toBe(false);
  expect(screen.queryByText('最新')).toBeNull();
  await rerender(createChart('p2'));
  expect(showsOnlyPlaceholder()).toBe(true);
  await rerender(createChart('p2', '138/86')); // p2 has the same values as p1
  await rerender(createChart('p3', '120/80'));
  await rerender(createChart('p2', '138/86'));
  // A late `DRAWN` message must not reveal the chart. The test has selected p1, p2, p3 and p2 again, and these
  // selections are numbered 1 to 4. The message for selection 2 is therefore out of date.
  await sendMessage('DRAWN', '2');
  expect(showsOnlyPlaceholder()).toBe(true);
  await sendMessage('DRAWN', '4');
  expect(isHidden()).toBe(false);
  expect(mockSend.mock.calls.flat()).toEqual([
    { subjectNumber: 1, option: { title: '138/86' } },
    { subjectNumber: 2, option: {} },
    { subjectNumber: 2, option: { title: '138/86' } },
    { subjectNumber: 3, option: { title: '120/80' } },
    { subjectNumber: 4, option: { title: '138/86' } },
  ]);
});
