import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormGroup, FormPage, FormRow } from '../../src/trelliskit/form';
import { CharacterCount, limitLength, TextBox } from '../../src/trelliskit/form/textBox';
import { SearchButton, SearchField, SearchHeader } from '../../src/trelliskit/screens/search';
import { EmptyView } from '../../src/trelliskit/screens/states';
import { useService } from '../../src/trelliskit/service';
import { Card, ScrollPage } from '../../src/trelliskit/views';
import { RoundAvatar } from '../../src/trelliskit/views/avatar';
import { Stars } from '../../src/trelliskit/views/stars';
import type { GalleryExample } from './example';

const noop = () => {};
const allergyError = { text: '请填写过敏史描述' };

function Fields() {
  const service = useService();
  const [illness, setIllness] = useState(
    '慢性萎缩性胃炎三年，近两周饭后上腹胀，偶有反酸。按时服药，想续开一个月的药。',
  );
  const [contact, setContact] = useState('');
  const [score, setScore] = useState(4);
  const [address, setAddress] = useState('云栖');
  return (
    <FormPage>
      <SearchButton placeholder="请输入医生或疾病" onPress={noop} />
      <SearchField
        placeholder="请输入您的收货地址"
        value={address}
        onChange={setAddress}
        onClear={() => setAddress('')}
      />
      <FormGroup title="病情描述">
        <TextBox
          label="病情描述"
          value={illness}
          onChange={setIllness}
          max={60}
          tooLongMessage="病情描述不能超过60个字符！"
          placeholder="请描述发病信息、主要症状、治疗经过"
        />
        <TextBox
          label="过敏史"
          value=""
          onChange={noop}
          max={20}
          tooLongMessage=""
          placeholder="过敏史描述（2~20字）"
          error={allergyError}
        />
        <TextBox
          label="备注"
          heading="备注*:"
          value=""
          onChange={noop}
          max={400}
          tooLongMessage=""
          placeholder="没有可不填"
        />
        <FormRow label="选择院区" value="东院区" kind="dropDown" onPress={noop} />
        <FormRow
          label="联系方式"
          placeholder="手机或邮箱"
          value={contact}
          onChange={limitLength(service, 50, '手机或邮箱不能超过50个字符！', setContact)}
          rightContent={<CharacterCount text={contact} max={50} />}
        />
      </FormGroup>
      <Card style={styles.card}>
        <Stars score={score} onSelect={setScore} />
        <Stars score={score} />
        <View style={styles.row}>
          <RoundAvatar />
          <RoundAvatar height={64} source="/missing.png" />
          <RoundAvatar source="/platform/patienthtml/scan.jpg" />
        </View>
      </Card>
    </FormPage>
  );
}

const SearchScreen = () => {
  const { toast } = useService();
  return (
    <>
      <SearchHeader placeholder="请输入医生或疾病" onSearch={text => toast(`搜索 ${text}`)} onClear={noop} />
      <ScrollPage>
        <EmptyView title="无搜索结果，请重新输入关键词" />
      </ScrollPage>
    </>
  );
};

export const fieldExamples: Record<string, GalleryExample> = {
  fields: { title: '搜索、字数、评分与头像', View: Fields },
  search: { title: '搜索页面', View: SearchScreen },
};

const styles = StyleSheet.create({
  card: { gap: 16 },
  row: { flexDirection: 'row', gap: 12 },
});
