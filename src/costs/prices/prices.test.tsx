import { fireEvent, screen } from '@testing-library/react-native';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openService,
  press,
} from '../../../playground/testing';
import { detailsOf } from './item';

test("lists a category's items and opens an item's details", async () => {
  await openService('QueryPrice', { app: 'RUVEM' });
  await screen.findByText('服务公示');
  await fireEvent.press(await screen.findByText('全部类目'));
  await fireEvent.press(await screen.findByText('电子胃镜检查'));
  expect(await screen.findByText('218.00元')).toBeTruthy();
  expect(hostCallArguments('signParams').at(-1)).toMatchObject({ itemClass: '', pageNum: 1, pageSize: 20 });
});

test('requires a keyword to search, and shows only the matching items or an empty state', async () => {
  await openService('QueryPrice', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('输入关键词进行搜索'));
  await fireEvent.press(await screen.findByText('搜索'));
  await screen.findByText('请输入关键词进行搜索');
  const searchField = screen.getByLabelText('输入关键词进行搜索');
  await fireEvent.changeText(searchField, '息肉');
  await fireEvent(searchField, 'submitEditing');
  expect(lastRequestWith('itemName')).toBeUndefined(); // only the button searches
  await fireEvent.press(screen.getByText('搜索'));
  expect((await screen.findAllByText(/息肉切除术/)).length).toBeGreaterThan(5);
  expect(screen.queryByText(/无痛/)).toBeNull();
  await fireEvent.changeText(screen.getByLabelText('输入关键词进行搜索'), '😀');
  await fireEvent.press(screen.getByText('搜索'));
  await screen.findByText('暂无搜索结果');
  expect(lastRequestWith('itemName')).toMatchObject({ itemName: '😀' });
});

test('shows a non-numeric price unchanged, and loads the second page of items', async () => {
  await openService('QueryPrice', { app: 'RUVEM' });
  mockResponse('queryitemcode', () => {
    const itemPrice = Object(hostCallArguments('signParams').at(-1)).pageNum === 2 ? '面议' : 1.005;
    return { errCode: '0', data: { pages: 2, list: [{ itemName: '特需门诊', itemPrice }] } };
  });
  await press('全部类目');
  await press('加载更多');
  await screen.findByText('面议');
  screen.getByText('1.01元');
  expect(detailsOf({ itemPrice: '面议' }, false)).toEqual([{ label: '价格', detail: '面议' }]);
});

const item = {
  itemClass: '检查费',
  itemName: '胃镜',
  itemPrice: 0,
  itemUnit: '',
  remark: null,
  manu: '甲厂',
};

test('omits fields that are 0 or an empty string, unless the hospital shows all fields', () => {
  expect(detailsOf(item, false)).toEqual([{ label: '备注', detail: '' }]);
  expect(detailsOf(item, true)).toEqual([
    { label: '单位', detail: '' },
    { label: '项目单价', detail: '0.00元' },
    { label: '备注说明', detail: '' },
    { label: '生产厂家', detail: '甲厂' },
  ]);
});
