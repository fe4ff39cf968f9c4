import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectMemberRN } from '../../src/trelliskit/names/memberPicker';
import { EmptyView, ErrorView, Loaded, LoadingCanBack } from '../../src/trelliskit/screens/states';
import { useService } from '../../src/trelliskit/service';
import { AddButton, Button, ButtonRow, Card, Notice, ScrollPage, Tag } from '../../src/trelliskit/views';
import { MutiRowText } from '../../src/trelliskit/views/expandableText';
import { Text } from '../../src/trelliskit/views/text';
import type { GalleryExample } from './example';

const noop = () => {};
const longName = 'Alexandra Konstantinopoulou-Whitfield';

function Basics() {
  return (
    <ScrollPage>
      <Notice>如需绑定就诊卡操作，请点击【绑卡】按钮进行绑卡相关设置。</Notice>
      <Card style={styles.card}>
        <Text style={styles.name}>{longName}</Text>
        <View style={styles.row}>
          <Tag text="本人" color="blue" />
          <Tag text="2张卡" color="green" />
          <Tag text="家人" color="purple" />
          <Tag text="未绑卡" />
          <Tag text="待支付" color="orange" />
          <Tag text="已过期" color="red" />
          <Tag text="默认" color="theme" />
        </View>
        <View style={styles.row}>
          <Button text="成员详情" onPress={noop} />
          <Button text="管理授权" onPress={noop} kind="outlined" />
          <Button text="绑卡" onPress={noop} kind="main" />
          <Button text="已满" onPress={noop} kind="muted" />
        </View>
        <View style={styles.row}>
          <Button text="不可用" onPress={noop} disabled />
          <Button text="不可用" onPress={noop} kind="outlined" disabled />
          <Button text="不可用" onPress={noop} kind="main" disabled />
        </View>
      </Card>
      <AddButton text="创建新成员" onPress={noop} />
      <ButtonRow>
        <Button text="取消预约" onPress={noop} wide />
        <Button text="保存" onPress={noop} kind="main" wide />
      </ButtonRow>
      <Button text="一个字数很多、在窄屏幕上也要放得下的按钮" onPress={noop} kind="main" wide />
      <CutText />
    </ScrollPage>
  );
}

function CutText() {
  const [isCut, setIsCut] = useState(false);
  const [isExpanded, setIsExpanded] = useState(false);
  return (
    <Card>
      <MutiRowText numberOfLines={isExpanded ? 0 : 2} onMutiCallBack={() => setIsCut(true)}>
        擅长：冠心病、高血压、心力衰竭、心律失常的诊断与治疗，心脏康复与二级预防；从事心内科临床工作三十余年，发表论文多篇，并参与多项多中心临床研究。
      </MutiRowText>
      {isCut && <Button text={isExpanded ? '收起' : '展开'} onPress={() => setIsExpanded(!isExpanded)} />}
    </Card>
  );
}

const failure = { ok: false, code: '500', message: '系统维护中，请稍后再试' } as const;

export const viewExamples: Record<string, GalleryExample> = {
  basics: { title: '按钮、标签与卡片', View: Basics },
  header: {
    title: '一个很长很长、放不下的页面标题',
    rightButton: '保存',
    View: () => <EmptyView title="标题过长时" />,
  },
  loading: { title: '加载中', View: LoadingCanBack },
  empty: { title: '没有内容', View: () => <EmptyView /> },
  emptyNext: {
    title: '没有内容，但有下一步',
    View: () => (
      <EmptyView
        title="暂无成员"
        text="如果你需要绑卡，请先创建1个家庭成员"
        action={<Button text="创建新成员" kind="main" onPress={noop} />}
      />
    ),
  },
  failed: { title: '医院答复失败', View: () => <ErrorView failure={failure} onRetry={noop} /> },
  offline: {
    title: '没有网络',
    View: () => <ErrorView failure={{ ok: false, code: '', message: '' }} onRetry={noop} />,
  },
  kept: {
    title: '更新失败，保留已有内容',
    View: () => {
      const load = { data: longName, failure, loading: false, reload: async () => {} };
      return <Loaded load={load}>{title => <EmptyView title={title} />}</Loaded>;
    },
  },
  members: {
    title: '选择成员',
    View: () => {
      const { toast } = useService();
      return <SelectMemberRN choose={({ name }) => toast(`选了 ${name}`)} />;
    },
  },
};

const styles = StyleSheet.create({
  card: { gap: 12 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  name: { fontSize: 18, fontWeight: '600' },
});
