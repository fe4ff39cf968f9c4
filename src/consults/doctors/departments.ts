import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { consults } from '../operations';

export const readDepartment = recordParser({ deptName: textOf, deptCode: textOf });
export type Department = ReturnType<typeof readDepartment>;

const readGroups = listParser(recordParser({ oneDeptName: textOf, twoDeptVos: listParser(readDepartment) }));
export type DepartmentGroup = ReturnType<typeof readGroups>[number];

/**
 * Finds a department in the hospital's list by its code. If the code is missing or unknown, searches by name. Returns
 * `undefined` if nothing matches.
 */
export function departmentLike({ deptCode, deptName }: Department, groups: readonly DepartmentGroup[]) {
  const all = groups.flatMap(({ twoDeptVos }) => twoDeptVos);
  const coded = all.find(known => deptCode && known.deptCode === deptCode);
  return coded ?? all.filter(known => known.deptName === deptName).at(-1);
}

/** Loads the hospital's departments, arranged in groups. */
export const useDepartments = () => {
  const { launch, call } = useService();
  return useLoad(
    () => call(consults.Getdeptlist, { hospitalNo: launch.hospitalNo }, { parse: readGroups }),
    [],
  );
};
