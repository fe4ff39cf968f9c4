import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { consultOperations } from '../operations';

export const parseDepartment = recordParser({ deptName: textOf, deptCode: textOf });
export type Department = ReturnType<typeof parseDepartment>;

const parseGroups = listParser(
  recordParser({ oneDeptName: textOf, twoDeptVos: listParser(parseDepartment) }),
);
export type DepartmentGroup = ReturnType<typeof parseGroups>[number];

/**
 * Finds a department in the hospital's list by its code. If the code is missing or unknown, searches by name. Returns
 * `undefined` if nothing matches.
 */
export function findDepartment({ deptCode, deptName }: Department, groups: readonly DepartmentGroup[]) {
  const departments = groups.flatMap(({ twoDeptVos }) => twoDeptVos);
  const codeMatch = departments.find(department => deptCode && department.deptCode === deptCode);
  return codeMatch ?? departments.filter(department => department.deptName === deptName).at(-1);
}

/** Loads the hospital's departments, arranged in groups. */
export const useDepartments = () => {
  const { launch, call } = useService();
  return useLoad(
    () => call(consultOperations.Getdeptlist, { hospitalNo: launch.hospitalNo }, { parse: parseGroups }),
    [],
  );
};
