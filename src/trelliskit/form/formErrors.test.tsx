import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { inService, press } from '../../../playground/testing';
import { FormPage, FormRow, SubmitButton, useFormErrors } from '.';

function Form() {
  const [values, setValues] = useState({ name: '', phone: '' });
  const errors = useFormErrors(values);
  const check = () =>
    errors.showAny([
      ['name', !values.name, '请填写姓名'],
      ['phone', !values.phone, '请填写手机号'],
      ['phone', values.phone.length !== 11, '请填写正确的手机号'],
    ]);
  return (
    <FormPage footer={<SubmitButton text="保存" onPress={check} />}>
      {(['name', 'phone'] as const).map(field => (
        <FormRow
          key={field}
          label={field}
          value={values[field]}
          onChange={text => setValues({ ...values, [field]: text })}
          error={errors.get(field)}
        />
      ))}
    </FormPage>
  );
}

test('shows all validation errors at once, and clears each error when its own field changes', async () => {
  await render(<Form />, inService);
  const getErrorTexts = () => screen.queryAllByRole('alert').map(({ props }) => props.children);
  expect(getErrorTexts()).toEqual([]);
  await press('保存');
  expect(getErrorTexts()).toEqual(['请填写姓名', '请填写手机号']);
  await fireEvent.changeText(screen.getByLabelText('phone'), '139');
  expect(getErrorTexts()).toEqual(['请填写姓名']);
  await press('保存');
  expect(getErrorTexts()).toEqual(['请填写姓名', '请填写正确的手机号']);
  await fireEvent.changeText(screen.getByLabelText('name'), '林知夏');
  expect(getErrorTexts()).toEqual(['请填写正确的手机号']);
});
