import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePages } from '../../src/trelliskit/screens/load';
import { PageList } from '../../src/trelliskit/screens/pageList';
import { Card } from '../../src/trelliskit/views';
import { Pager } from '../../src/trelliskit/views/pager';
import { HeaderTabs, Pills, SegmentedControl, Tabs, WideTabs } from '../../src/trelliskit/views/tabs';
import { Text } from '../../src/trelliskit/views/text';
import type { GalleryExample } from './example';

const members = ['林国栋', '林知夏', '欧阳慕容雪晴', 'Alexandra Konstantinopoulou', '林小满'];
const reportTypes = ['全部', '检验', '检查', '处方', '病历', '体检', '未分类'];

function AllTabs() {
  const [selectedIndex, onSelect] = useState(0);
  const tabProps = { selectedIndex, onSelect };
  return (
    <View style={styles.container}>
      <Tabs labels={members} {...tabProps} />
      <WideTabs labels={['门诊病历', '互联网病历', '自建病历']} {...tabProps} />
      <WideTabs labels={['费用明细', '费用汇总']} hasLongUnderline {...tabProps} />
      <HeaderTabs labels={['出诊信息', '介绍评价']} {...tabProps} />
      <SegmentedControl labels={['待就诊', '历史就诊']} {...tabProps} />
      <View style={styles.page}>
        <Pills labels={reportTypes} {...tabProps} />
        <Card>
          <Pills outlined labels={reportTypes} {...tabProps} />
        </Card>
      </View>
    </View>
  );
}

function Members() {
  const [page, setPage] = useState(0);
  return (
    <View style={styles.members}>
      <Tabs labels={members} selectedIndex={page} onSelect={setPage} />
      <Pager page={page} onPageChange={setPage}>
        {members.map(name => (
          <Member key={name} name={name} />
        ))}
      </Pager>
    </View>
  );
}

function Member({ name }: { name: string }) {
  const loadVisits = async (page: number) =>
    ({
      ok: true,
      code: '0',
      message: '',
      data: { rows: Array.from({ length: 12 }, (_, index) => `${name} ${page}-${index}`), pages: 3 },
    }) as const;
  const pages = usePages<string>(loadVisits, [name]);
  const renderRow = (text: string) => (
    <Card>
      <Text>{text}</Text>
    </Card>
  );
  return <PageList pages={pages} renderRow={renderRow} />;
}

export const tabExamples: Record<string, GalleryExample> = {
  tabs: { title: '标签页', View: AllTabs },
  pager: { title: '可以滑动的标签页', View: Members },
};

const styles = StyleSheet.create({
  container: { gap: 16 },
  page: { paddingHorizontal: 16 },
  members: { flex: 1 },
});
