import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { show } from '../../trelliskit/overlay';
import { OptionList } from '../../trelliskit/overlay/pickers';
import { BottomSheet } from '../../trelliskit/overlay/wheels';
import { call, type Failure } from '../../trelliskit/request';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { defineModel } from '../../trelliskit/screens/model';
import { Loaded } from '../../trelliskit/views/states';
import { colors } from '../../trelliskit/views/theme';
import { records } from '../operations';

const named = { visitDeptCode: textOf, visitDept: textOf };
const readDepartments = eachOf(recordOf({ ...named, children: eachOf(recordOf(named)) }));
type Departments = ReturnType<typeof readDepartments>;

interface VisitDeptInfo {
  visitDeptCode: string;
  visitDept: string;
}

interface State {
  deptList?: Departments;
  failed?: Failure;
  loading: boolean;
}

/** The departments of hospitals and what they are divided into. */
export const DepartmentSpace = defineModel({ loading: true } as State, set => ({
  async getDeptList() {
    set({ loading: true });
    const answer = await call(records.GetDeptList, {}, { read: readDepartments });
    set(
      answer.ok
        ? { deptList: answer.data ?? [], failed: undefined, loading: false }
        : { failed: answer, loading: false },
    );
  },
}));

/** Lets the user choose a department, or a part of one. */
export const pickDepartment = (selected: VisitDeptInfo) =>
  show<VisitDeptInfo>(close => <VisitDeptModal selected={selected} close={close} />, {
    from: 'bottom',
    outside: close => close(),
  });

interface VisitDeptModalProps {
  selected: VisitDeptInfo;
  close(chosen?: VisitDeptInfo): void;
}

function VisitDeptModal({ selected, close }: VisitDeptModalProps) {
  const { deptList, failed, loading } = DepartmentSpace.use();
  const [{ visitDeptCode, visitDept }, choose] = useState(selected);
  return (
    <BottomSheet title="就诊科室" cancel={() => close()} confirm={() => close({ visitDeptCode, visitDept })}>
      <View style={styles.lists}>
        <Loaded load={{ data: deptList, failed, loading, reload: DepartmentSpace.getDeptList }}>
          {departments => {
            const isChosen = (department: VisitDeptInfo) => department.visitDeptCode === visitDeptCode;
            const chosen = departments.find(
              department => isChosen(department) || department.children.some(isChosen),
            );
            const list = (label: string, options: readonly VisitDeptInfo[], marked?: VisitDeptInfo) => (
              <OptionList
                label={label}
                options={options.map(value => ({ label: value.visitDept, value }))}
                selected={marked}
                choose={choose}
              />
            );
            return (
              <View style={styles.columns}>
                <View style={styles.column}>{list('科室', departments, chosen)}</View>
                <View style={[styles.column, styles.parts]}>
                  {chosen && list(chosen.visitDept, chosen.children, chosen.children.find(isChosen))}
                </View>
              </View>
            );
          }}
        </Loaded>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  lists: { height: 300 },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
  parts: { backgroundColor: colors.page },
});
