import { success } from '../../trelliskit/request';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { registrationOperations } from '../registration';
import type { DictionaryEntry } from './items';

const parseEntries = listParser(recordParser({ dictCode: textOf, dictName: textOf }));

/**
 * Loads the hospital's list of ethnic groups or professions. If the form does not ask for them (`isEnabled` is false),
 * no request is sent.
 */
export function useDictionary(dictType: string, hospitalNo: string, isEnabled: boolean) {
  const { call } = useService();
  return useLoad(async () => {
    if (!isEnabled) return success<DictionaryEntry[]>();
    const result = await call(
      registrationOperations.Getrealtimedict,
      { dictType, hospitalNo },
      { parse: parseEntries },
    );
    if (!result.ok || !result.data) return result;
    // Put Han (汉族), the most common ethnic group, first. The other entries keep their order.
    const priorityOf = ({ dictName }: DictionaryEntry) => Number(dictName === '汉族');
    return { ...result, data: [...result.data].sort((a, b) => priorityOf(b) - priorityOf(a)) };
  }, []);
}
