import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Dimensions } from 'react-native';
import { nativeViews } from '../../../playground/testing';
import { Pager } from './pager';
import { Text } from './text';

function Members() {
  const [page, setPage] = useState(0);
  return (
    <Pager page={page} onPageChange={setPage}>
      <Text>林国栋</Text>
      <Text>林知夏</Text>
      <Text>林小满</Text>
    </Pager>
  );
}

test('renders a page when a swipe first reveals it, and exposes only the current page to screen readers', async () => {
  await render(<Members />);
  const { width } = Dimensions.get('window');
  const swipe = async (pagePosition: number) => {
    const [scrollView] = nativeViews('RCTScrollView');
    if (scrollView)
      await fireEvent.scroll(scrollView, { nativeEvent: { contentOffset: { x: pagePosition * width } } });
  };
  const getVisibleTexts = () => screen.getAllByText(/林/).map(({ props }) => props.children);
  expect(screen.queryByText('林知夏', { includeHiddenElements: true })).toBeNull();
  await swipe(0.3);
  expect(screen.queryByText('林知夏', { includeHiddenElements: true })).toBeTruthy();
  expect(getVisibleTexts()).toEqual(['林国栋']);
  await swipe(1);
  expect(getVisibleTexts()).toEqual(['林知夏']);
  expect(screen.queryByText('林小满', { includeHiddenElements: true })).toBeNull();
});

test('detects every page, although Android rounds snap offsets down to whole pixels', async () => {
  const pixelsPerPoint = 2.625;
  const onPageChange = jest.fn();
  await render(
    <Pager page={0} onPageChange={onPageChange} peekWidth={28}>
      {['1', '2', '3', '4', '5', '6', '7', '8', '9'].map(text => (
        <Text key={text}>{text}</Text>
      ))}
    </Pager>,
  );
  const layout = { width: 1080 / pixelsPerPoint };
  if (screen.root) await fireEvent(screen.root, 'layout', { nativeEvent: { layout } });
  const [scrollView] = nativeViews('RCTScrollView');
  for (const offset of scrollView?.props.snapToOffsets ?? []) {
    const x = Math.floor(offset * pixelsPerPoint) / pixelsPerPoint;
    if (scrollView) await fireEvent.scroll(scrollView, { nativeEvent: { contentOffset: { x } } });
  }
  expect(onPageChange.mock.calls.flat()).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
});
