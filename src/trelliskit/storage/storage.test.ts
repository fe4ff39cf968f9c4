import AsyncStorage from '@react-native-async-storage/async-storage';
import { JsonStorage } from '.';

test('saves, merges, replaces and deletes values', async () => {
  expect(await JsonStorage.get('form')).toBeNull();
  JsonStorage.save('form', { a: 1, b: 2 });
  JsonStorage.update('form', { b: 3 });
  expect(await JsonStorage.get('form')).toEqual({ a: 1, b: 3 });
  JsonStorage.update('form', 'text');
  expect(await JsonStorage.get('form')).toBe('text');
  JsonStorage.delete('form');
  expect(await JsonStorage.get('form')).toBeNull();
});

test('a read waits for a slow write that was requested before it', async () => {
  const { setItem } = AsyncStorage;
  jest.spyOn(AsyncStorage, 'setItem').mockImplementationOnce(async (key, value) => {
    await new Promise(resolve => setTimeout(resolve, 20));
    return setItem(key, value);
  });
  JsonStorage.save('tips', '0');
  expect(await JsonStorage.get('tips')).toBe('0');
});

test('a failed operation rejects for its caller and does not affect later operations', async () => {
  await AsyncStorage.setItem('broken', '{');
  await expect(JsonStorage.get('broken')).rejects.toThrow();
  expect(await JsonStorage.get('none')).toBeNull();
});
