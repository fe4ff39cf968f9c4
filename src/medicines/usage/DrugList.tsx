import Pill from 'lucide-react-native/icons/pill';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { medicineOperations } from '../operations';
import { medicineScreenName } from '../rules';

const parseMedicine = recordParser({ drugName: textOf });

/** Lists a prescription's medicines for which usage guidance is available. */
export function DrugList({ route }: ScreenProps<'DrugList'>) {
  const { service, call } = useService();
  const { otherParam, hospitalNo } = route.params;
  const { specialDrugs, patientId, reportNo, outpatientFlag } = otherParam;
  const navigate = useNavigate();
  useHeader({ title: '用药指导列表' });
  const medicines = useLoad(
    () =>
      call(
        medicineOperations.kGetSpecialDrugList,
        { hospitalNo, specialDrugs },
        { parse: listParser(parseMedicine) },
      ),
    [],
  );
  return (
    <Loaded load={medicines}>
      {loadedMedicines => (
        <ScrollPage>
          {loadedMedicines.length === 0 && <EmptyView icon={Pill} title="该处方暂无用药指导" />}
          {loadedMedicines.map((medicine, index) => (
            <Card
              // biome-ignore lint/suspicious/noArrayIndexKey: a prescription may list the same medicine twice
              key={index}
              onPress={() =>
                navigate(medicineScreenName(service), {
                  // The spread comes first, so that a field of `medicine` can't overwrite `outpatientFlag`. The next
                  // screen needs the value from this screen's route parameters.
                  otherParam: { ...medicine, patientId, reportNo, outpatientFlag },
                  hospitalNo,
                })
              }
            >
              <LinkRow icon={Pill} name={medicine.drugName} />
            </Card>
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}
