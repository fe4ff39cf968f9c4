import { act, fireEvent, screen } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { openEmptyService } from '../../../playground/testing';
import { pickArea } from './areaPicker';
import type { SelectedArea } from './areas';

const tap = async (name: string) => fireEvent.press(await screen.findByText(name));
const areaNamesOf = (selected?: SelectedArea) =>
  selected && [selected.province, selected.city, selected.district].map(area => area?.areaName);

async function openPicker(initialArea?: SelectedArea) {
  await openEmptyService();
  let pickedAreaPromise: Promise<SelectedArea | undefined> | undefined;
  await act(async () => {
    pickedAreaPromise = pickArea(frontService(), initialArea);
  });
  return { pickedAreaPromise };
}

test('picks an area level by level, and can reload a level that failed to load', async () => {
  const { pickedAreaPromise } = await openPicker();
  await tap('江苏省');
  await screen.findByText('苏州市');
  const { fetch: originalFetch } = globalThis;
  globalThis.fetch = () => Promise.reject(new TypeError('Network request failed'));
  await tap('苏州市');
  await screen.findByText('重新加载');
  globalThis.fetch = originalFetch;
  await tap('重新加载');
  await tap('姑苏区');
  expect(areaNamesOf(await pickedAreaPromise)).toEqual(['江苏省', '苏州市', '姑苏区']);
});

test('opens on the previous choice, and clears its city and district when another province is picked', async () => {
  const district = { areaCode: '121110', areaName: '姑苏区' };
  const city = { areaCode: '1211', areaName: '苏州市' };
  const province = { areaCode: '12', areaName: '江苏省' };
  const { pickedAreaPromise } = await openPicker({ province, city, district });
  await screen.findByText('虎丘区');
  await fireEvent.press(screen.getByRole('tab', { name: '省份 江苏省' }));
  await tap('广东省');
  expect(screen.queryByText('苏州市')).toBeNull();
  await tap('东莞市');
  await tap('选好了');
  expect(areaNamesOf(await pickedAreaPromise)).toEqual(['广东省', '东莞市', undefined]);
});
