import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { nursingOperations } from '../operations';
import { parseNursingServices } from '../service';
import { ServiceRow } from './ServiceRow';

/** Lists the nursing services of one category. */
export function NurServiceListPage({ route }: ScreenProps<'NurServiceListPage'>) {
  const { call } = useService();
  const { categoryId, categoryName } = route.params.item;
  useHeader({ title: categoryName });
  const nursingServices = useLoad(
    () => call(nursingOperations.Querycategoryservices, { categoryId }, { parse: parseNursingServices }),
    [categoryId],
  );
  return (
    <Loaded load={nursingServices} emptyView={<EmptyView title="暂无服务" />}>
      {loadedServices => (
        <ScrollPage load={nursingServices}>
          {loadedServices.map(nursingService => (
            <Card key={nursingService.serviceId}>
              <ServiceRow nursingService={nursingService} showsPrice />
            </Card>
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}
