import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { nursing } from '../operations';
import { parseServices } from '../service';
import { ServiceRow } from './ServiceRow';

/** Lists the nursing services of one category. */
export function NurServiceListPage({ route }: ScreenProps<'NurServiceListPage'>) {
  const { call } = useService();
  const { categoryId, categoryName } = route.params.item;
  useHeader({ title: categoryName });
  const services = useLoad(
    () => call(nursing.Querycategoryservices, { categoryId }, { parse: parseServices }),
    [categoryId],
  );
  return (
    <Loaded load={services} empty={<EmptyView title="暂无服务" />}>
      {list => (
        <ScrollPage load={services}>
          {list.map(nursingService => (
            <Card key={nursingService.serviceId}>
              <ServiceRow nursingService={nursingService} showPrice />
            </Card>
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}
