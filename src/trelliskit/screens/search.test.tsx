import { fireEvent, screen } from '@testing-library/react-native';
import { openScreens } from '../../../playground/testing';
import { SearchHeader } from './search';

const onSearch = jest.fn();
const Tester = () => <SearchHeader placeholder="请输入科室名称" onSearch={onSearch} />;

test('searches for the text as typed and rejects emoji', async () => {
  await openScreens({ Tester });
  const field = screen.getByLabelText('请输入科室名称');
  await fireEvent.changeText(field, ' 内科');
  await fireEvent.changeText(field, ' 内科😀');
  expect(screen.getByText('搜索内容不能包含表情符')).toBeTruthy();
  await fireEvent.press(screen.getByText('搜索'));
  expect(onSearch).toHaveBeenCalledWith(' 内科');
});
