import BedDouble from 'lucide-react-native/icons/bed-double';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import CreditCard from 'lucide-react-native/icons/credit-card';
import { useState } from 'react';
import { View } from 'react-native';
import { memberListStore } from '../../patients';
import { deviceOS } from '../../trelliskit/device/platform';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { success } from '../../trelliskit/request';
import { matchesCode } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Card, ScrollPage, Tag } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { dischargeOperations } from '../operations';
import { type DischargeStay, departmentText, parseStay, stayDatesText } from './records';

interface Patient {
  pid: string;
  name: string;
  bindCardFlag?: string;
}

/** Reports one use of this service to the platform, for the hospital's usage statistics. */
function trackUsage({ launch, call }: Service) {
  const { userId, app, hospitalNo } = launch;
  const osCode = deviceOS === 'ios' ? 'IP' : 'AD';
  call(dischargeOperations.Saveoutmedicinehits, {
    userId,
    app,
    hospitalNo,
    serviceCode: '10048',
    plat: osCode,
  });
}

/** Lists a member's past hospital stays. Pressing a stay opens its discharge medicines. */
export function DischargeStayListPage() {
  const { service, launchText, showError, busy, toast } = useService();
  useHeader({ title: '出院带药' });
  const [patient, setPatient] = useState<Patient>(() => ({
    pid: launchText('pid'),
    name: launchText('name'),
    bindCardFlag: launchText('bindCardFlag'),
  }));
  useMount(() => void trackUsage(service));
  const selectPatient = useSubmit(async () => {
    if (!memberListStore.actionsFor(service).getMembers()) {
      const reloadResult = await busy(memberListStore.actionsFor(service).reload().then(success));
      if (!reloadResult.ok) return; // the user has stopped waiting
    }
    const failure = memberListStore.actionsFor(service).getFailure();
    if (failure) return showError(failure);
    const loadedMembers = memberListStore.actionsFor(service).getMembers() ?? [];
    const currentMember = loadedMembers.find(({ pid }) => pid === patient.pid);
    const options = loadedMembers.map(member => ({ label: member.name, value: member }));
    if (!options.length) return toast('暂无就诊人');
    const selectedMember = await pickOption(service, options, currentMember, '选择就诊人');
    if (!selectedMember) return;
    // The stays reload whenever `patient` is a new object. Store a copy, so that choosing the same member again also
    // reloads the stays.
    setPatient({ ...selectedMember });
    trackUsage(service);
  });

  const header = <PatientHeader name={patient.name} onPress={selectPatient} />;
  if (matchesCode(patient.bindCardFlag, '1'))
    return <StayList key={patient.pid} patient={patient} header={header} />;
  return (
    <ScrollPage>
      {header}
      <EmptyView icon={CreditCard} title="您需要绑定医疗卡，才能使用此功能" />
    </ScrollPage>
  );
}

function PatientHeader({ name, onPress }: { name: string; onPress(): void }) {
  const themed = useStayStyles();
  return (
    <View style={themed.header}>
      <Pressable
        style={themed.patient}
        onPress={onPress}
        accessibilityRole="button"
        accessibilityLabel={`就诊人 ${name}`}
      >
        <Text style={themed.name} numberOfLines={1}>
          {name || '选择就诊人'}
        </Text>
        <ChevronDown size={18} color="#FFFFFF" />
      </Pressable>
      <Text style={themed.hint}>仅支持查看出院后的带药情况，暂不支持门诊</Text>
    </View>
  );
}

function StayList({ patient, header }: { patient: Patient; header: React.ReactElement }) {
  const { launch, call } = useService();
  const { pid, name } = patient;
  const navigate = useNavigate();
  const { userId, app } = launch;
  const stays = usePages(
    pageNum =>
      call(
        dischargeOperations.OutHospiHistory,
        { userId, app, pageNum, pageSize: 100, pid, visitTypes: ['1'] },
        { parse: pageParser(parseStay) },
      ),
    [patient],
  );
  return (
    <PageList
      pages={stays}
      header={header}
      renderRow={item => (
        <StayCard stay={item} onPress={() => navigate('OutHospitalInfoPage', { item, name })} />
      )}
      emptyView={<EmptyView icon={BedDouble} title="暂无出院记录" />}
    />
  );
}

function StayCard({ stay, onPress }: { stay: DischargeStay; onPress(): void }) {
  const themed = useStayStyles();
  return (
    <Card onPress={onPress} style={themed.stay}>
      <View style={themed.row}>
        <Text style={themed.period}>{stayDatesText(stay, ' - ')}</Text>
        <Tag text="住院" color="orange" />
      </View>
      <Text style={themed.place}>{departmentText(stay)}</Text>
    </Card>
  );
}

const useStayStyles = themedStyles(({ primary }) => ({
  header: { gap: 12, alignItems: 'flex-start' },
  patient: {
    maxWidth: '80%',
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    borderRadius: 20,
    backgroundColor: primary,
  },
  name: { flexShrink: 1, fontSize: 16, fontWeight: '600', color: '#FFFFFF' },
  hint: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  stay: { gap: 6 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  period: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  place: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
}));
