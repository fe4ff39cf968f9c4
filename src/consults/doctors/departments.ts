import { call } from '../../trelliskit/request';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { variables } from '../../trelliskit/session';
import { consults } from '../operations';

export const readDepartment = recordOf({ deptName: textOf, deptCode: textOf });
export type Department = ReturnType<typeof readDepartment>;

const readGroups = eachOf(recordOf({ oneDeptName: textOf, twoDeptVos: eachOf(readDepartment) }));
export type DepartmentGroup = ReturnType<typeof readGroups>[number];

/** The hospital's departments in their groups. */
export const useDepartments = () =>
  useLoad(() => call(consults.Getdeptlist, { hospitalNo: variables.hospitalNo }, { read: readGroups }), []);
