import { fireEvent, render, screen } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { NO_RESPONSE } from '../rules/result';
import { Text } from '../views/text';
import { Blocks } from './blocks';
import type { Load } from './load';

const reload = jest.fn(async () => {});
const pendingLoad: Load<unknown> = { loading: true, reload };
const finishedLoad: Load<unknown> = { loading: false, requestedAt: new Date(), reload };
const failedLoad: Load<unknown> = { loading: false, failure: NO_RESPONSE, reload };

beforeEach(() => reload.mockClear());

test.each<[string, Load<unknown>[], visibleBlocks: string[], retryCount: number]>([
  [
    'hides a loaded block until the blocks above it have loaded',
    [pendingLoad, finishedLoad, finishedLoad],
    [],
    0,
  ],
  [
    'shows the top block while the next one is still loading',
    [finishedLoad, pendingLoad, finishedLoad],
    ['一'],
    0,
  ],
  ['shows the other blocks when one fails', [finishedLoad, failedLoad, finishedLoad], ['一', '三'], 1],
  [
    'keeps the content of a block when its reload fails',
    [finishedLoad, { ...finishedLoad, failure: NO_RESPONSE }, failedLoad],
    ['一', '二'],
    2,
  ],
  ['shows a single error when all blocks fail', [failedLoad, failedLoad, failedLoad], [], 3],
])('%s', async (_, loads, visibleBlocks, retryCount) => {
  await render(
    <Blocks loads={loads}>
      <Text>一</Text>
      <Text>二</Text>
      <Text>三</Text>
    </Blocks>,
    inService,
  );
  expect(screen.queryAllByText(/^[一二三]$/).map(({ props }) => props.children)).toEqual(visibleBlocks);
  const retryButtons = screen.queryAllByText('重新加载');
  expect(retryButtons).toHaveLength(Math.min(retryCount, 1));
  for (const button of retryButtons) await fireEvent.press(button);
  expect(reload).toHaveBeenCalledTimes(retryCount);
});
