import { loadPlatformToken } from '../../choosing';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { Blocks } from '../../trelliskit/screens/blocks';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { SearchButton } from '../../trelliskit/screens/search';
import { launchValueOf, useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { ScrollPage } from '../../trelliskit/views';
import { parseDepartment } from '../doctors/departments';
import { consultOperations } from '../operations';
import { askForRevisitConsent } from './consent';
import { consumeLaunchRequest } from './homeTabStore';
import { Shortcuts } from './Shortcuts';
import { Departments, PopularDoctors } from './suggestions';

const parseDoctors = listParser(
  recordParser({ dUserId: textOf, realName: textOf, userTitle: textOf, deptName: textOf, headIcon: textOf }),
);

/** The booking tab. The user can search for a doctor, or browse departments, famous doctors and "My doctors". */
export function AppointmentRevisitPage() {
  const { service, launch, call } = useService();
  const navigate = useNavigate();
  const openRequestedScreens = useOpenRequestedScreens();
  const { app, appVersion, hospitalNo, userId, plat } = launch;
  const departmentCallOptions = { parse: listParser(parseDepartment) };
  const scheduledDepartments = useLoad(
    () => call(consultOperations.Appearscheduledept, { hospitalNo }, departmentCallOptions),
    [],
  );
  const popularDepartments = useLoad(
    () => call(consultOperations.Getdeptexportlist, { hospitalNo }, departmentCallOptions),
    [],
  );
  const popularDoctors = useLoad(
    () =>
      call(
        consultOperations.Getdoctorexportlist,
        { app, appVersion, hospitalNo, pUserId: userId, plat },
        { parse: parseDoctors },
      ),
    [],
  );
  useMount(() => {
    if (consumeLaunchRequest(service)) openRequestedScreens();
    askForRevisitConsent(service);
    loadPlatformToken(service);
    return undefined;
  });
  const loads = [scheduledDepartments, popularDepartments, popularDoctors];
  const reload = async () => {
    await Promise.all(loads.map(load => load.reload()));
  };
  return (
    <ScrollPage load={{ reload }}>
      <SearchButton placeholder="请输入医生或疾病" onPress={() => navigate('SearchDoctorListPage')} />
      <Shortcuts />
      <Blocks loads={loads}>
        <Departments title="出诊科室" departments={scheduledDepartments.data} emptyText="暂无出诊科室" />
        <Departments title="热门科室" departments={popularDepartments.data} />
        <PopularDoctors doctors={popularDoctors.data} />
      </Blocks>
    </ScrollPage>
  );
}

/** The host can request screens through the launch parameters. Returns a function that opens those screens. */
function useOpenRequestedScreens() {
  const { service, launchText } = useService();
  const navigate = useNavigate();
  return () => {
    const screenName = launchValueOf(service, 'targetPage');
    const furthConsultOrderId = launchValueOf(service, 'furthConsultOrderId');
    if (screenName) navigate(screenName as 'VisitInfoDetailPage', { infoDetail: { furthConsultOrderId } });
    // The host can also request the list of doctors who offer nucleic acid testing (核酸检测).
    if (launchText('isNucleicAcidAssay') === '1')
      navigate('DoctorListPage', { item: { deptName: '核酸检测', deptCode: '' }, launched: true });
  };
}
