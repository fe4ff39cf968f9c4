import { fireEvent, render, screen } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { NO_RESPONSE } from '../rules/answer';
import { Text } from '../views/text';
import { Blocks } from './blocks';
import type { Load } from './load';

const reload = jest.fn(async () => {});
const waiting: Load<unknown> = { loading: true, reload };
const there: Load<unknown> = { loading: false, loadedAt: new Date(), reload };
const failed: Load<unknown> = { loading: false, failure: NO_RESPONSE, reload };

beforeEach(() => reload.mockClear());

test.each<[string, Load<unknown>[], visible: string[], tries: number]>([
  ['hides a loaded block until the blocks above it have loaded', [waiting, there, there], [], 0],
  ['shows the top block while the next one is still loading', [there, waiting, there], ['一'], 0],
  ['shows the other blocks when one fails', [there, failed, there], ['一', '三'], 1],
  [
    'keeps the content of a block when its reload fails',
    [there, { ...there, failure: NO_RESPONSE }, failed],
    ['一', '二'],
    2,
  ],
  ['shows a single error when all blocks fail', [failed, failed, failed], [], 3],
])('%s', async (_, loads, visible, tries) => {
  await render(
    <Blocks loads={loads}>
      <Text>一</Text>
      <Text>二</Text>
      <Text>三</Text>
    </Blocks>,
    inService,
  );
  expect(screen.queryAllByText(/^[一二三]$/).map(({ props }) => props.children)).toEqual(visible);
  const again = screen.queryAllByText('重新加载');
  expect(again).toHaveLength(Math.min(tries, 1));
  for (const button of again) await fireEvent.press(button);
  expect(reload).toHaveBeenCalledTimes(tries);
});
