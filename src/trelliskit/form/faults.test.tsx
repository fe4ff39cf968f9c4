import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { inService, press } from '../../../playground/testing';
import { FormPage, FormRow, NextStep, useFaults } from '.';

function Form() {
  const [typed, setTyped] = useState({ name: '', phone: '' });
  const faults = useFaults(typed);
  const check = () =>
    faults.found([
      ['name', !typed.name, '请填写姓名'],
      ['phone', !typed.phone, '请填写手机号'],
      ['phone', typed.phone.length !== 11, '请填写正确的手机号'],
    ]);
  return (
    <FormPage foot={<NextStep text="保存" press={check} />}>
      {(['name', 'phone'] as const).map(field => (
        <FormRow
          key={field}
          label={field}
          value={typed[field]}
          change={text => setTyped({ ...typed, [field]: text })}
          fault={faults.at(field)}
        />
      ))}
    </FormPage>
  );
}

test('shows all validation errors at once, and clears each error when its own field changes', async () => {
  await render(<Form />, inService);
  const told = () => screen.queryAllByRole('alert').map(({ props }) => props.children);
  expect(told()).toEqual([]);
  await press('保存');
  expect(told()).toEqual(['请填写姓名', '请填写手机号']);
  await fireEvent.changeText(screen.getByLabelText('phone'), '139');
  expect(told()).toEqual(['请填写姓名']);
  await press('保存');
  expect(told()).toEqual(['请填写姓名', '请填写正确的手机号']);
  await fireEvent.changeText(screen.getByLabelText('name'), '林知夏');
  expect(told()).toEqual(['请填写正确的手机号']);
});
