import { useState } from 'react';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { isSameValue } from '../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { extractMobile } from '../../trelliskit/rules/text';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { createEmptyAddress, deleteAddress, type ReceiveAddress, saveAddress, withLocation } from './address';

const DEFAULT_ERROR_TEXT = '网络连接超时，请稍后重试';

/** Creates or edits an address. The user picks the location on a separate search screen and types the other fields. */
export function EditConsigneeAddressPage({ route }: ScreenProps<'EditConsigneeAddressPage'>) {
  const { service, showError, showDialog, toast } = useService();
  const { titleName: addressKind = '收货', params: savedAddress, callBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const initialAddress = savedAddress ?? createEmptyAddress();
  const [address, setAddress] = useState(initialAddress);
  const changeAddress = (changes: Partial<ReceiveAddress>) =>
    setAddress(previous => ({ ...previous, ...changes }));
  const { receiveName, cellPhone, county, city, province, village, villageDetailAddress } = address;
  const errors = useFormErrors({
    name: receiveName,
    phone: cellPhone,
    place: [province, city, county],
    detail: villageDetailAddress,
  });
  const openList = () => navigate('ConsigneeAddressListPage', { titleName: addressKind, callBack });

  const save = useSubmit(async () => {
    const hasErrors = errors.showAny([
      ['name', !receiveName, '姓名不能为空'],
      ['phone', !cellPhone, '手机号不能为空'],
      ['place', !county || !city || !province, '地址不能为空'],
      ['detail', !villageDetailAddress, '请输入详细地址'],
    ]);
    if (hasErrors) return;
    const result = await saveAddress(service, address, savedAddress ? undefined : openList);
    if (!result.ok) {
      if (isOutcomeUnknown(result)) showError(result);
      else showError({ ...result, message: result.message || DEFAULT_ERROR_TEXT });
      return;
    }
    if (result.data === '') return toast('未匹配到相关地址信息，请重新添加');
    toast(`${addressKind}地址添加成功！`);
    closeScreen();
  });
  const remove = useSubmit(async () => {
    const dialogOptions = {
      text: '确定删除该地址？',
      buttons: ['取消', '确定'],
      outsidePressButtonIndex: 0,
    } as const;
    if ((await showDialog(dialogOptions)) !== 1) return;
    const result = await deleteAddress(service, address);
    if (!result.ok && !isOutcomeUnknown(result))
      return showError({ ...result, message: '删除地址失败，请稍候重试' });
    toast(result.ok ? '删除成功！' : result.message);
    closeScreen(); // go back even if the outcome is unknown: the list shows whether the address still exists
  });
  useHeader({
    title: `${savedAddress ? '编辑' : '新增'}${addressKind}地址`,
    rightButton: savedAddress && ['删除', remove],
    leaveWarning: !isSameValue(address, initialAddress) && UNSAVED_WARNING,
  });

  const openPlaceSearch = () =>
    navigate('ChooseConsigneeAddressPage', {
      titleName: addressKind,
      callBack: place => setAddress(previous => withLocation(previous, place)),
    });
  return (
    <FormPage footer={<SubmitButton text="保存地址" onPress={save} />}>
      <FormGroup>
        <FormRow
          label={`${addressKind}地址`}
          value={city && village}
          note={city && `${city}${county}${village}`}
          placeholder="点击选择"
          onPress={openPlaceSearch}
          error={errors.get('place')}
        />
        <FormRow
          label="门牌号"
          value={address.villageDetailAddress}
          placeholder="详细地址，例：16号楼5层501室"
          multiline
          submitBehavior="blurAndSubmit"
          returnKeyType="done"
          onChange={villageDetailAddress => changeAddress({ villageDetailAddress })}
          error={errors.get('detail')}
        />
      </FormGroup>
      <FormGroup>
        <FormRow
          label="联系人"
          value={address.receiveName}
          placeholder="请填写联系人的姓名"
          onChange={receiveName => changeAddress({ receiveName })}
          error={errors.get('name')}
        />
        <FormRow
          label="手机号"
          value={address.cellPhone}
          placeholder="请填写联系人手机号码"
          onChange={text => changeAddress({ cellPhone: extractMobile(text) })}
          keyboardType="number-pad"
          clearable
          error={errors.get('phone')}
        />
      </FormGroup>
    </FormPage>
  );
}
