import { useState } from 'react';
import { FlatList, View } from 'react-native';
import { BottomSheet } from '../../trelliskit/overlay/wheels';
import type { Failure } from '../../trelliskit/request';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { recordOperations } from '../operations';
import { NO_SELECTION_LABEL } from './moreFields';

const departmentFieldParsers = { visitDeptCode: textOf, visitDept: textOf };
const parseDepartments = listParser(
  recordParser({ ...departmentFieldParsers, children: listParser(recordParser(departmentFieldParsers)) }),
);
type Departments = ReturnType<typeof parseDepartments>;

interface VisitDepartment {
  visitDeptCode: string;
  visitDept: string;
}

interface DepartmentState {
  deptList?: Departments;
  failure?: Failure;
  loading: boolean;
}

export const departmentStore = defineModel({ loading: true } as DepartmentState, (set, _, { call }) => ({
  async loadDepartments() {
    set({ loading: true });
    const result = await call(recordOperations.GetDeptList, {}, { parse: parseDepartments });
    set(
      result.ok
        ? { deptList: result.data ?? [], failure: undefined, loading: false }
        : { failure: result, loading: false },
    );
  },
}));

const noDepartment = { visitDeptCode: '', visitDept: '', children: [] };

/** Lets the user choose a department or sub-department, or clear the selection. */
export const pickDepartment = ({ showSheet }: Service, selected: VisitDepartment) =>
  showSheet<VisitDepartment>(close => <VisitDeptModal selected={selected} close={close} />);

interface VisitDeptModalProps {
  selected: VisitDepartment;
  close(selected?: VisitDepartment): void;
}

function VisitDeptModal({ selected, close }: VisitDeptModalProps) {
  const service = useService();
  const { deptList, failure, loading } = departmentStore.use();
  const [{ visitDeptCode, visitDept }, setSelected] = useState(selected);
  const themed = useColumnStyles();
  return (
    <BottomSheet onCancel={() => close()} onConfirm={() => close({ visitDeptCode, visitDept })}>
      <View style={themed.lists}>
        <Loaded
          load={{
            data: deptList,
            failure,
            loading,
            reload: departmentStore.actionsFor(service).loadDepartments,
          }}
        >
          {departments => {
            const isSelected = (department: VisitDepartment) => department.visitDeptCode === visitDeptCode;
            const options = [noDepartment, ...departments];
            const selectedDepartment = options.find(
              department => isSelected(department) || department.children.some(isSelected),
            );
            return (
              <View style={themed.columns}>
                <Column
                  label="科室"
                  departments={options}
                  selected={selectedDepartment}
                  onSelect={setSelected}
                />
                {selectedDepartment && selectedDepartment !== noDepartment && (
                  <Column
                    key={selectedDepartment.visitDeptCode}
                    label={selectedDepartment.visitDept}
                    departments={selectedDepartment.children}
                    selected={selectedDepartment.children.find(isSelected)}
                    onSelect={setSelected}
                    showsSubdepartments
                  />
                )}
              </View>
            );
          }}
        </Loaded>
      </View>
    </BottomSheet>
  );
}

interface ColumnProps {
  label: string;
  departments: readonly VisitDepartment[];
  selected?: VisitDepartment;
  onSelect(department: VisitDepartment): void;
  /** Whether this column lists the selected department's sub-departments. */
  showsSubdepartments?: boolean;
}

function Column({ label, departments, selected, onSelect, showsSubdepartments }: ColumnProps) {
  const themed = useColumnStyles();
  const selectedRowStyle = showsSubdepartments ? themed.selectedSubdepartment : themed.selected;
  const selectedTextStyle = showsSubdepartments ? themed.selectedSubdepartmentText : themed.selectedText;
  return (
    <FlatList
      style={[themed.column, showsSubdepartments && themed.subdepartments]}
      contentContainerStyle={themed.rows}
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      data={departments}
      keyExtractor={({ visitDeptCode }) => visitDeptCode}
      renderItem={({ item: department }) => {
        const checked = department === selected;
        return (
          <Pressable
            style={[themed.row, checked && selectedRowStyle]}
            onPress={() => onSelect(department)}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
          >
            <Text style={[themed.text, checked && selectedTextStyle]}>
              {department.visitDept || NO_SELECTION_LABEL}
            </Text>
          </Pressable>
        );
      }}
    />
  );
}

const useColumnStyles = themedStyles(({ primary, tint }) => ({
  lists: { height: 300, borderTopWidth: 1, borderColor: colors.line },
  columns: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
  subdepartments: { backgroundColor: colors.page },
  rows: { padding: 8, gap: 2 },
  row: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 8,
  },
  selected: { backgroundColor: tint },
  selectedSubdepartment: { backgroundColor: primary },
  text: { fontSize: 16, lineHeight: 22 },
  selectedText: { fontWeight: '600', color: primary },
  selectedSubdepartmentText: { fontWeight: '600', color: '#FFFFFF' },
}));
