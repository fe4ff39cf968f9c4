import Pill from 'lucide-react-native/icons/pill';
import { call } from '../../trelliskit/request';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { SearchEntry } from '../../trelliskit/views/search';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { guides } from '../operations';
import { DrugCard } from './DrugCard';
import { readDrugs } from './drug';

const none = <EmptyView icon={Pill} title="无最近用药" />;

/** The medicines that a member has had lately, and the way to all others. */
export function MedicationGuidePage() {
  const open = useOpen();
  useHeader({ title: '用药指导' });
  const { app, hospitalNo, pid, userId } = variables;
  const recent = useLoad(
    () => call(guides.kGetlatelyspecialdrug, { app, hospitalNo, pid, userId }, { read: readDrugs }),
    [],
  );
  return (
    <ScrollPage load={recent}>
      <SearchEntry hint="搜药品" press={() => open('SearchMedication')} />
      <Heading text={[launchText('currentName'), '最近用药'].filter(Boolean).join('-')} />
      <Loaded load={recent} empty={none}>
        {drugs =>
          drugs.map((drug, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a medicine may be there twice
            <DrugCard key={index} drug={drug} />
          ))
        }
      </Loaded>
    </ScrollPage>
  );
}
