import { useState } from 'react';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { isSameValue } from '../../trelliskit/rules/json';
import { extractMobile, isMobile } from '../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { deleteAddress, movedTo, newAddress, type ReceiveAddress, saveAddress } from './address';

const NO_ANSWER = '网络连接超时，请稍后重试';

/** Creates or edits an address. The user picks the location on a separate search screen and types the other fields. */
export function EditConsigneeAddressPage({ route }: ScreenProps<'EditConsigneeAddressPage'>) {
  const { service, showError, showDialog, toast } = useService();
  const { titleName = '收货', params, callBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const start = params ?? newAddress();
  const [address, setAddress] = useState(start);
  const change = (part: Partial<ReceiveAddress>) => setAddress(before => ({ ...before, ...part }));
  const { receiveName, cellPhone, county, city, province, village, villageDetailAddress } = address;
  const errors = useFormErrors({
    name: receiveName,
    phone: cellPhone,
    place: [province, city, county],
    detail: villageDetailAddress,
  });
  const look = () => navigate('ConsigneeAddressListPage', { titleName, callBack });

  const save = useSubmit(async () => {
    const isWrong = errors.anyIn([
      ['name', !receiveName, '姓名不能为空'],
      ['phone', !cellPhone, '手机号不能为空'],
      ['phone', !isMobile(cellPhone), '请填写正确的手机号'],
      ['place', !county || !city || !province, '地址不能为空'],
      ['detail', !villageDetailAddress, '请输入详细地址'],
    ]);
    if (isWrong) return;
    const saved = await saveAddress(service, address, params ? undefined : look);
    if (!saved.ok)
      return showError(isOutcomeUnknown(saved) ? saved : { ...saved, message: saved.message || NO_ANSWER });
    if (saved.data === '') return toast('未匹配到相关地址信息，请重新添加');
    toast(`${titleName}地址添加成功！`);
    closeScreen();
  });
  const remove = useSubmit(async () => {
    if ((await showDialog({ text: '确定删除该地址？', buttons: ['取消', '确定'], outsideButton: 0 })) !== 1)
      return;
    const deleted = await deleteAddress(service, address);
    if (!deleted.ok && !isOutcomeUnknown(deleted))
      return showError({ ...deleted, message: '删除地址失败，请稍候重试' });
    toast(deleted.ok ? '删除成功！' : deleted.message);
    closeScreen(); // go back even if the outcome is unknown: the list shows whether the address still exists
  });
  useHeader({
    title: `${params ? '编辑' : '新增'}${titleName}地址`,
    rightButton: params && ['删除', remove],
    leaveWarning: !isSameValue(address, start) && UNSAVED,
  });

  const choosePlace = () =>
    navigate('ChooseConsigneeAddressPage', {
      titleName,
      callBack: place => setAddress(before => movedTo(before, place)),
    });
  return (
    <FormPage footer={<SubmitButton text="保存地址" onPress={save} />}>
      <FormGroup>
        <FormRow
          label={`${titleName}地址`}
          value={city && village}
          note={city && `${city}${county}${village}`}
          placeholder="点击选择"
          onPress={choosePlace}
          error={errors.get('place')}
        />
        <FormRow
          label="门牌号"
          value={address.villageDetailAddress}
          placeholder="详细地址，例：16号楼5层501室"
          multiline
          submitBehavior="blurAndSubmit"
          returnKeyType="done"
          onChange={villageDetailAddress => change({ villageDetailAddress })}
          error={errors.get('detail')}
        />
      </FormGroup>
      <FormGroup>
        <FormRow
          label="联系人"
          value={address.receiveName}
          placeholder="请填写联系人的姓名"
          onChange={receiveName => change({ receiveName })}
          error={errors.get('name')}
        />
        <FormRow
          label="手机号"
          value={address.cellPhone}
          placeholder="请填写联系人手机号码"
          onChange={text => change({ cellPhone: extractMobile(text) })}
          keyboardType="number-pad"
          clearable
          error={errors.get('phone')}
        />
      </FormGroup>
    </FormPage>
  );
}
