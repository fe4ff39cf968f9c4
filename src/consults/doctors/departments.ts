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
 * Finds a department in the hospital's list by its name. `deptCode` only decides between departments of the same name,
 * because the department search may use different codes. Returns `undefined` if nothing matches.
 */
export function findDepartment({ deptCode, deptName }: Department, groups: readonly DepartmentGroup[]) {
  const namesakes = groups
    .flatMap(({ twoDeptVos }) => twoDeptVos)
    .filter(department => department.deptName === deptName);
  return namesakes.find(department => department.deptCode === deptCode) ?? namesakes.at(-1);
}

/** Loads the hospital's departments, arranged in groups. */
export const useDepartments = () => {
  const { launch, call } = useService();
  return useLoad(
    () => call(consultOperations.Getdeptlist, { hospitalNo: launch.hospitalNo }, { parse: parseGroups }),
    [],
  );
};
