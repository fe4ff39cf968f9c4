import Award from 'lucide-react-native/icons/award';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import UserHeart from 'lucide-react-native/icons/user-round-check';
import { Pressable, View } from 'react-native';
import { call } from '../../trelliskit/request';
import { eachOf, fieldsOf, readJson, recordOf, textOf } from '../../trelliskit/rules/json';
import { useMount } from '../../trelliskit/screens/hooks';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Card, type Icon, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { Heading } from '../../trelliskit/views/facts';
import { SearchEntry } from '../../trelliskit/views/search';
import { StaleNote } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { booksTest } from '../doctors/DoctorListPage';
import { type Department, readDepartment } from '../doctors/departments';
import { FAMOUS } from '../doctors/doctor';
import { consults } from '../operations';
import { askForConsent } from './consent';
import { TabSpace } from './tabSpace';

const readDoctors = eachOf(
  recordOf({ dUserId: textOf, realName: textOf, userTitle: textOf, deptName: textOf, headIcon: textOf }),
);

/** The ways to a doctor: by department, by name, among the famous ones and one's own. */
export function AppointmentRevisitPage() {
  const open = useOpen();
  const openLaunched = useOpenLaunched();
  const { app, appVersion, hospitalNo, userId, plat } = variables;
  const departments = { read: eachOf(readDepartment) };
  const scheduled = useLoad(() => call(consults.Appearscheduledept, { hospitalNo }, departments), []);
  const popular = useLoad(() => call(consults.Getdeptexportlist, { hospitalNo }, departments), []);
  const doctors = useLoad(
    () =>
      call(
        consults.Getdoctorexportlist,
        { app, appVersion, hospitalNo, pUserId: userId, plat },
        { read: readDoctors },
      ),
    [],
  );
  useMount(() => {
    if (TabSpace.takeLaunch()) openLaunched();
    askForConsent();
    return undefined;
  });
  const loads = [scheduled, popular, doctors];
  const failed = loads.find(load => load.failed && !load.data);
  const reload = async () => void (await Promise.all(loads.map(load => load.reload())));
  const loading = loads.some(load => load.loading);
  return (
    <>
      {failed?.failed && <StaleNote failed={failed.failed} retry={reload} loading={loading} />}
      <ScrollPage load={{ loading: loading && loads.some(({ data }) => data), reload }}>
        <SearchEntry hint="请输入医生或疾病" press={() => open('SearchDoctorListPage')} />
        <Ways />
        <Departments title="出诊科室" load={scheduled} none="暂无出诊科室" />
        <Departments title="热门科室" load={popular} />
        {!!doctors.data?.length && (
          <Card>
            <SectionHead title="热门医生" more="全部医生" />
            <DoctorTiles doctors={doctors.data} />
          </Card>
        )}
      </ScrollPage>
    </>
  );
}

/** Opens the screen that the host has launched the service for. */
function useOpenLaunched() {
  const open = useOpen();
  return () => {
    const { targetPage, furthConsultOrderId } = fieldsOf(readJson(variables.targetPageParams));
    if (targetPage)
      open(textOf(targetPage) as 'VisitInfoDetailPage', {
        infoDetail: { furthConsultOrderId: textOf(furthConsultOrderId) },
      });
    if (booksTest()) open('DoctorListPage');
  };
}

function Ways() {
  const open = useOpen();
  const themed = useHomeStyles();
  return (
    <Card style={themed.ways}>
      <Way
        main
        text="预约复诊"
        icon={CalendarClock}
        press={() => open('DepartmentListPage', { isFamousDoctors: '1', titleName: '预约复诊' })}
      />
      <Way
        text="名医名家"
        icon={Award}
        press={() => open('DepartmentListPage', { isFamousDoctors: FAMOUS, titleName: '名医名家' })}
      />
      <Way text="我的医生" icon={UserHeart} press={() => open('MyDoctorListPage')} />
    </Card>
  );
}

interface WayProps {
  text: string;
  icon: Icon;
  press(): void;
  /** What most come for. */
  main?: boolean;
}

function Way({ text, icon: Icon, press, main }: WayProps) {
  const themed = useHomeStyles();
  const { ink } = usePalette();
  return (
    <Pressable style={themed.way} onPress={press} accessibilityRole="button">
      <View style={[themed.sign, main && themed.mainSign]}>
        <Icon size={26} color={main ? colors.card : ink} strokeWidth={1.8} />
      </View>
      <Text style={[themed.wayText, main && themed.mainText]}>{text}</Text>
    </Pressable>
  );
}

function SectionHead({ title, more }: { title: string; more: string }) {
  const open = useOpen();
  const themed = useHomeStyles();
  return (
    <Heading text={title}>
      <Pressable
        style={themed.more}
        hitSlop={10}
        onPress={() => open('DoctorListPage')}
        accessibilityRole="button"
        accessibilityLabel={`${title} ${more}`}
      >
        <Text style={themed.moreText}>{more}</Text>
        <ChevronRight size={16} color={colors.arrow} />
      </Pressable>
    </Heading>
  );
}

interface DepartmentsProps {
  title: string;
  load: Load<Department[]>;
  /** Stands where there are none; without it the section goes. */
  none?: string;
}

function Departments({ title, load: { data }, none }: DepartmentsProps) {
  const open = useOpen();
  const themed = useHomeStyles();
  if (!data || (!data.length && !none)) return null;
  return (
    <Card>
      <SectionHead title={title} more="全部科室" />
      {data.length ? (
        <View style={themed.tags}>
          {data.map(item => (
            <Pressable
              key={item.deptCode || item.deptName}
              style={({ pressed }) => [themed.tag, pressed && themed.pressed]}
              onPress={() => open('DoctorListPage', { item })}
              accessibilityRole="button"
            >
              <Text style={themed.tagText}>{item.deptName}</Text>
            </Pressable>
          ))}
        </View>
      ) : (
        <Text style={themed.none}>{none}</Text>
      )}
    </Card>
  );
}

function DoctorTiles({ doctors }: { doctors: ReturnType<typeof readDoctors> }) {
  const open = useOpen();
  const themed = useHomeStyles();
  return (
    <View style={themed.doctors}>
      {doctors.map(({ dUserId, realName, userTitle, deptName, headIcon }) => (
        <Pressable
          key={dUserId}
          style={({ pressed }) => [themed.doctor, pressed && themed.pressed]}
          onPress={() => open('DoctorDetailPage', { dUserId })}
          accessibilityRole="button"
        >
          <View style={themed.person}>
            <RoundAvatar source={headIcon} height={40} />
            <Text style={themed.name} numberOfLines={1}>
              {realName}
            </Text>
          </View>
          <Text style={themed.text}>{[userTitle, deptName].filter(Boolean).join(' | ')}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const useHomeStyles = themedStyles(({ ink, tint }) => ({
  ways: { flexDirection: 'row', paddingHorizontal: 4 },
  way: { flex: 1, alignItems: 'center', gap: 8 },
  sign: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tint,
  },
  mainSign: { backgroundColor: ink },
  wayText: { fontSize: 15, lineHeight: 21, fontWeight: '500' },
  mainText: { fontWeight: '600' },
  more: { flexDirection: 'row', alignItems: 'center' },
  moreText: { fontSize: 14, color: colors.third },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tag: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 18,
    backgroundColor: tint,
  },
  tagText: { fontSize: 15, lineHeight: 21, color: ink },
  pressed: { opacity: 0.6 },
  none: { paddingVertical: 12, textAlign: 'center', color: colors.third },
  doctors: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  doctor: { width: '50%', gap: 6, paddingRight: 8 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '600' },
  text: { fontSize: 13, lineHeight: 18, color: colors.second },
}));
