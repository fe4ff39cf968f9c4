import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { consults } from '../operations';

export const readDepartment = recordOf({ deptName: textOf, deptCode: textOf });
export type Department = ReturnType<typeof readDepartment>;

const readGroups = eachOf(recordOf({ oneDeptName: textOf, twoDeptVos: eachOf(readDepartment) }));
export type DepartmentGroup = ReturnType<typeof readGroups>[number];

/** The hospital's own record of a department: by its code, where it came with one that the hospital knows. */
export function departmentLike({ deptCode, deptName }: Department, groups: readonly DepartmentGroup[]) {
  const all = groups.flatMap(({ twoDeptVos }) => twoDeptVos);
  const coded = all.find(known => deptCode && known.deptCode === deptCode);
  return coded ?? all.filter(known => known.deptName === deptName).at(-1);
}

/** The hospital's departments in their groups. */
export const useDepartments = () => {
  const { launch, call } = useService();
  return useLoad(
    () => call(consults.Getdeptlist, { hospitalNo: launch.hospitalNo }, { read: readGroups }),
    [],
  );
};
