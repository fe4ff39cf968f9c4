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
