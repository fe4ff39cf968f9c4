import Smartphone from 'lucide-react-native/icons/smartphone';
import { useState } from 'react';
import {
  ChoiceRow,
  FormGroup,
  FormPage,
  FormRow,
  MoreRow,
  SelectableRow,
  SubmitButton,
  SwitchRow,
} from '../../src/trelliskit/form';
import { Agreement } from '../../src/trelliskit/form/agreement';
import { Choices } from '../../src/trelliskit/form/choices';
import { TextBox } from '../../src/trelliskit/form/textBox';
import { pickOption } from '../../src/trelliskit/overlay/pickers';
import { pickDate } from '../../src/trelliskit/overlay/wheels';
import { useService } from '../../src/trelliskit/service';
import { MenuRow } from '../../src/trelliskit/views/menu';
import type { GalleryExample } from './example';

const sexes = [
  { label: '男', value: '1' },
  { label: '女', value: '2' },
];
const relations = ['本人', '家人', '朋友', '其他'].map(value => ({ label: value, value }));

const idNumberError = { text: '身份证号码错误，请核对后重试' };

function Form() {
  const { service, toast } = useService();
  const [name, setName] = useState('');
  const [note, setNote] = useState('');
  const [relation, setRelation] = useState('家人');
  const [birthday, setBirthday] = useState('');
  const [sex, setSex] = useState('2');
  const [isEnabled, setIsEnabled] = useState(true);
  return (
    <FormPage footer={<SubmitButton text="保存" onPress={() => toast('已保存')} />}>
      <FormGroup title="请填写与医院就诊信息一致的资料">
        <FormRow label="姓名" value={name} onChange={setName} required clearable />
        <FormRow
          label="关系"
          value={relation}
          onPress={async () =>
            setRelation((await pickOption(service, relations, relation, '关系')) ?? relation)
          }
        />
        <FormRow label="证件号码" value="11010120180230001X" onChange={() => {}} error={idNumberError} />
        <FormRow label="港澳居民来往内地通行证" value="Alexandra Konstantinopoulou-Whitfield" />
      </FormGroup>
      <FormGroup error="两次选择的日期不能相同">
        <ChoiceRow label="性别" options={sexes} selected={sex} onSelect={setSex} />
        <ChoiceRow label="关系" options={relations} selected={relation} onSelect={setRelation} />
        <FormRow
          label="出生日期"
          value={birthday}
          onPress={async () => setBirthday((await pickDate(service, birthday, '出生日期')) ?? birthday)}
        />
        <FormRow label="过敏史" value={note} onChange={setNote} multiline placeholder="没有请填“无”" />
        <FormRow label="关联护理服务评估单" kind="rightAligned" onPress={() => {}} />
      </FormGroup>
      <FormGroup>
        <MenuRow icon={Smartphone} text="修改手机号" value="138****1234" onPress={() => {}} />
        <MenuRow text="跨院病历授权、共享与取消授权" onPress={() => {}} />
      </FormGroup>
      <Choices wide label="性别" options={sexes} selected={sex} onSelect={setSex} />
      <FormGroup>
        <SelectableRow
          text="我是年满14周岁未成年人本人，我已阅读并同意隐私政策"
          selected
          onSelect={() => {}}
        />
        <SelectableRow text="138****1234" description="上次使用" selected={false} onSelect={() => {}} />
      </FormGroup>
      <FormGroup>
        <TextBox
          label="症状描述"
          required
          hasGreyBackground
          max={200}
          tooLongMessage="不能超过200个字符！"
          value={note}
          onChange={setNote}
        />
      </FormGroup>
      <Agreement
        title="《隐私政策》"
        onOpenDocument={() => toast('隐私政策')}
        agreed={isEnabled}
        onChange={setIsEnabled}
      />
      <FormGroup>
        <SwitchRow
          label="设为默认"
          description="打开服务时先显示这位成员"
          value={isEnabled}
          onChange={setIsEnabled}
        />
        <MoreRow text="填写更多" onPress={() => {}} />
      </FormGroup>
    </FormPage>
  );
}

export const formExamples: Record<string, GalleryExample> = {
  form: { title: '表单', rightButton: '帮助', View: Form },
};
