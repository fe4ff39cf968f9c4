import { StyleSheet, View } from 'react-native';
import { usePages } from '../../src/trelliskit/screens/load';
import { PageList } from '../../src/trelliskit/screens/pageList';
import { EmptyView } from '../../src/trelliskit/screens/states';
import { type Service, useService } from '../../src/trelliskit/service';
import { AddButton, Card, Tag } from '../../src/trelliskit/views';
import { Text } from '../../src/trelliskit/views/text';
import type { GalleryExample } from './example';

const failure = { ok: false, code: '', message: '' } as const;
const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** Returns a loader for three pages of ten rows. `failingPage` is the number of a page that always fails to load. */
const loadVisits = (failingPage?: number) => async (page: number) => {
  await wait(600);
  if (page === failingPage) return failure;
  const rows = Array.from({ length: 10 }, (_, index) => `第 ${(page - 1) * 10 + index + 1} 次就诊`);
  return { ok: true, code: '0', message: '', data: { rows, pages: 3 } } as const;
};

const loadNoVisits = async () =>
  ({ ok: true, code: '0', message: '', data: { rows: [] as string[] } }) as const;

const Visit = ({ name }: { name: string }) => (
  <View style={styles.visit}>
    <Text style={styles.name}>{name}</Text>
    <Tag text="门诊" color="blue" />
  </View>
);

const renderCard = ({ toast }: Service, name: string) => (
  <Card onPress={() => toast(name)}>
    <Visit name={name} />
  </Card>
);
const renderVisit = (name: string) => <Visit name={name} />;

const AllPages = () => {
  const service = useService();
  return (
    <PageList pages={usePages<string>(loadVisits(), [])} renderRow={name => renderCard(service, name)} />
  );
};
const OneCard = () => (
  <PageList pages={usePages<string>(loadVisits(), [])} renderRow={renderVisit} surface="card" />
);
const OneSheet = () => (
  <PageList pages={usePages<string>(loadVisits(2), [])} renderRow={renderVisit} surface="fullWidth" />
);
const FirstFails = () => {
  const service = useService();
  return (
    <PageList pages={usePages<string>(loadVisits(1), [])} renderRow={name => renderCard(service, name)} />
  );
};
const NoRows = () => {
  const service = useService();
  return (
    <PageList
      pages={usePages<string>(loadNoVisits, [])}
      renderRow={name => renderCard(service, name)}
      header={<AddButton text="新病历" onPress={() => {}} />}
      emptyView={<EmptyView title="暂无自建病历" />}
    />
  );
};

export const listExamples: Record<string, GalleryExample> = {
  pages: { title: '分页列表', View: AllPages },
  pagesCard: { title: '分页列表，同一张卡片', View: OneCard },
  pagesSheet: { title: '分页列表，第二页失败', View: OneSheet },
  pagesFailed: { title: '分页列表，第一页失败', View: FirstFails },
  pagesEmpty: { title: '分页列表，没有内容', View: NoRows },
};

const styles = StyleSheet.create({
  visit: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  name: { fontSize: 16 },
});
