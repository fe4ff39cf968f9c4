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
import { records } from '../operations';
import { LEFT_OUT } from './moreFields';

const named = { visitDeptCode: textOf, visitDept: textOf };
const readDepartments = listParser(recordParser({ ...named, children: listParser(recordParser(named)) }));
type Departments = ReturnType<typeof readDepartments>;

interface VisitDeptInfo {
  visitDeptCode: string;
  visitDept: string;
}

interface State {
  deptList?: Departments;
  failure?: Failure;
  loading: boolean;
}

/** The model holding the list of hospital departments and their sub-departments. */
export const DepartmentSpace = defineModel({ loading: true } as State, (set, _, { call }) => ({
  async getDeptList() {
    set({ loading: true });
    const result = await call(records.GetDeptList, {}, { parse: readDepartments });
    set(
      result.ok
        ? { deptList: result.data ?? [], failure: undefined, loading: false }
        : { failure: result, loading: false },
    );
  },
}));

const none = { visitDeptCode: '', visitDept: '', children: [] };

/** Lets the user choose a department or sub-department, or clear the selection. */
export const pickDepartment = ({ showSheet }: Service, selected: VisitDeptInfo) =>
  showSheet<VisitDeptInfo>(close => <VisitDeptModal selected={selected} close={close} />);

interface VisitDeptModalProps {
  selected: VisitDeptInfo;
  close(selected?: VisitDeptInfo): void;
}

function VisitDeptModal({ selected, close }: VisitDeptModalProps) {
  const service = useService();
  const { deptList, failure, loading } = DepartmentSpace.use();
  const [{ visitDeptCode, visitDept }, choose] = useState(selected);
  const themed = useColumnStyles();
  return (
    <BottomSheet onCancel={() => close()} onConfirm={() => close({ visitDeptCode, visitDept })}>
      <View style={themed.lists}>
        <Loaded
          load={{ data: deptList, failure, loading, reload: DepartmentSpace.actionsFor(service).getDeptList }}
        >
          {departments => {
            const isChosen = (department: VisitDeptInfo) => department.visitDeptCode === visitDeptCode;
            const offered = [none, ...departments];
            const selection = offered.find(
              department => isChosen(department) || department.children.some(isChosen),
            );
            return (
              <View style={themed.columns}>
                <Column label="科室" departments={offered} selected={selection} choose={choose} />
                {selection && selection !== none && (
                  <Column
                    key={selection.visitDeptCode}
                    label={selection.visitDept}
                    departments={selection.children}
                    selected={selection.children.find(isChosen)}
                    choose={choose}
                    parts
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
  departments: readonly VisitDeptInfo[];
  selected?: VisitDeptInfo;
  choose(department: VisitDeptInfo): void;
  /** Whether this column lists the chosen department's sub-departments. */
  parts?: boolean;
}

function Column({ label, departments, selected, choose, parts }: ColumnProps) {
  const themed = useColumnStyles();
  return (
    <FlatList
      style={[themed.column, parts && themed.parts]}
      contentContainerStyle={themed.rows}
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      data={departments}
      keyExtractor={({ visitDeptCode }) => visitDeptCode}
      renderItem={({ item: department }) => {
        const checked = department === selected;
        return (
          <Pressable
            style={[themed.row, checked && (parts ? themed.chosenPart : themed.selected)]}
            onPress={() => choose(department)}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
          >
            <Text style={[themed.text, checked && (parts ? themed.chosenPartText : themed.chosenText)]}>
              {department.visitDept || LEFT_OUT}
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
  parts: { backgroundColor: colors.page },
  rows: { padding: 8, gap: 2 },
  row: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 8,
  },
  selected: { backgroundColor: tint },
  chosenPart: { backgroundColor: primary },
  text: { fontSize: 16, lineHeight: 22 },
  chosenText: { fontWeight: '600', color: primary },
  chosenPartText: { fontWeight: '600', color: '#FFFFFF' },
}));
