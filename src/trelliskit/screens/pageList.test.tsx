import { act, fireEvent, screen } from '@testing-library/react-native';
import { openScreens, pullToRefresh, waitBriefly } from '../../../playground/testing';
import type { Result } from '../request';
import { changes } from '../request/changes';
import { Text } from '../views/text';
import { type Page, usePages } from './load';
import { PageList } from './pageList';

const createPageResult = (name: string): Result<Page<string>> => ({
  ok: true,
  code: '0',
  message: '',
  data: { rows: [name], pages: 2 },
});
const failure: Result<never> = { ok: false, code: '500', message: '系统维护中' };

const results = [
  failure,
  createPageResult('a'),
  failure,
  createPageResult('b'),
  failure,
  createPageResult('c'),
];

function Tester() {
  const pages = usePages(async () => results.shift() ?? failure, []);
  return <PageList pages={pages} renderRow={name => <Text>{name}</Text>} />;
}

test('keeps the rows and offers a retry after a failure, and shows the end marker after several pages', async () => {
  await openScreens({ Tester });
  const pressRetry = async () => fireEvent.press(await screen.findByText('重新加载'));
  await pressRetry();
  await fireEvent.press(await screen.findByText('加载更多'));
  await pressRetry();
  await screen.findByText('没有更多数据了');
  expect(screen.getByText('a')).toBeTruthy();
  await pullToRefresh();
  expect(await screen.findByText('系统维护中')).toBeTruthy();
  expect(screen.getByText('b')).toBeTruthy();
  await pressRetry();
  await screen.findByText('c');
  expect(screen.queryByText('a')).toBeNull();
});

let respond = (_: Result<Page<string>>) => {};

function ListTester() {
  const load = () =>
    new Promise<Result<Page<string>>>(resolve => {
      respond = resolve;
    });
  return <PageList pages={usePages(load, [])} renderRow={name => <Text>{name}</Text>} />;
}

test('hides the empty state after a change until the list has reloaded', async () => {
  await openScreens({ Tester: ListTester });
  await act(async () => respond({ ok: true, code: '0', message: '', data: { rows: [] } }));
  await screen.findByText('暂无数据');
  await act(async () => changes.notify());
  await waitBriefly();
  expect(screen.queryByText('暂无数据')).toBeNull();
  await act(async () => respond(createPageResult('a')));
  await screen.findByText('a');
});
