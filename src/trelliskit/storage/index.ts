import AsyncStorage from '@react-native-async-storage/async-storage';
import { fieldsOf } from '../rules/json';
import { createTaskQueue } from '../rules/taskQueue';

/** Runs storage operations in order, so that a read always sees earlier writes, even on a slow phone. */
const enqueue = createTaskQueue();

const read = async (key: string): Promise<unknown> => JSON.parse((await AsyncStorage.getItem(key)) ?? 'null');
const write = (key: string, value: unknown) => AsyncStorage.setItem(key, JSON.stringify(value));

/**
 * Persistent storage for small values, shared by all accounts on the phone. Keep patient data here only while a form is
 * open, photos are waiting to be uploaded or a payment awaits its confirmation. Every method rejects if the phone's
 * storage fails.
 */
export const JsonStorage = {
  /** Returns the stored value, or `null` if the key has none. */
  get: (key: string) => enqueue(() => read(key)),

  save: (key: string, value: unknown) => enqueue(() => write(key, value)),

  /**
   * If `value` is an object, merges its fields into the stored object. If `value` is a string, replaces the stored
   * value.
   */
  update: (key: string, value: string | Record<string, unknown>) =>
    enqueue(async () =>
      write(key, typeof value === 'string' ? value : { ...fieldsOf(await read(key)), ...value }),
    ),

  delete: (key: string) => enqueue(() => AsyncStorage.removeItem(key)),
};
