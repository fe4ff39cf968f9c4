import AsyncStorage from '@react-native-async-storage/async-storage';
import { fieldsOf } from '../rules/json';
import { createTaskQueue } from '../rules/turns';

/** Who reads after a write gets what was written, however slow the phone is. */
const enqueue = createTaskQueue();

const read = async (key: string): Promise<unknown> => JSON.parse((await AsyncStorage.getItem(key)) ?? 'null');
const write = (key: string, value: unknown) => AsyncStorage.setItem(key, JSON.stringify(value));

/**
 * Small values that stay on the phone, for whoever uses it: nothing of a patient belongs here for longer than a form
 * is open, or than photos need to reach the platform. Each of these rejects when the phone's store fails.
 */
export const JsonStorage = {
  /** Null for a key that holds nothing. */
  get: (key: string) => enqueue(() => read(key)),

  save: (key: string, value: unknown) => enqueue(() => write(key, value)),

  /** A text replaces what is there; a record's fields are put over those that are there. */
  update: (key: string, value: string | Record<string, unknown>) =>
    enqueue(async () =>
      write(key, typeof value === 'string' ? value : { ...fieldsOf(await read(key)), ...value }),
    ),

  delete: (key: string) => enqueue(() => AsyncStorage.removeItem(key)),
};
