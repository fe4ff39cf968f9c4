import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { inService } from '../../../playground/testing';
import { deviceOS } from '../device/platform';
import { SearchField } from '../screens/search';
import { FormRow } from './rows';

function AllergyInput() {
  const [allergy, setAllergy] = useState('');
  return <FormRow label="过敏史" value={allergy} onChange={setAllergy} maxLength={4} />;
}

test('a length limit does not stop the user in the middle of a Chinese word on iOS', async () => {
  await render(<AllergyInput />, inService);
  const input = screen.getByLabelText('过敏史');
  if (deviceOS === 'android') return expect(input.props.maxLength).toBe(4);
  expect(input.props.maxLength).toBeUndefined();
  for (const unfinishedText of ['tou\u2006bao', '头孢类guo']) {
    await fireEvent.changeText(input, unfinishedText);
    expect(input.props.value).toBe(unfinishedText);
  }
  await fireEvent.changeText(input, '头孢类过敏');
  expect(input.props.value).toBe('头孢类过');
});

test('on iOS, a length limit cuts what the user adds, even in the middle of the text', async () => {
  if (deviceOS === 'android') return; // Android itself applies `maxLength` this way
  await render(<AllergyInput />, inService);
  const input = screen.getByLabelText('过敏史');
  for (const [text, limitedText] of [
    ['对花粉和头孢过敏ok', '对花粉和'],
    ['对花粉、和', '对花粉和'],
    ['对花粉man和', '对花粉man和'], // an unfinished Chinese word
    ['对花粉螨和', '对花粉和'],
    ['花粉😀', '花粉😀'],
    ['花粉😁😀', '花粉😀'], // the emoji have the same first half
  ] as const) {
    await fireEvent.changeText(input, text);
    expect(input.props.value).toBe(limitedText);
  }
});

function Inputs() {
  const [name, setName] = useState('');
  const [city, setCity] = useState('');
  return (
    <>
      <FormRow
        label="姓名"
        value={name}
        onChange={setName}
        placeholder="请与身份证或户口本保持一致"
        error={name ? undefined : { text: '请填写姓名' }}
      />
      <SearchField value={city} onChange={setCity} placeholder="输入城市名字或首字母查询" />
    </>
  );
}

test.each(['姓名', '输入城市名字或首字母查询'])(
  'typing does not change the text style of an input, which would end the input of a Chinese word on iOS (%s)',
  async label => {
    await render(<Inputs />, inService);
    const input = screen.getByLabelText(label);
    const getTextStyle = () => {
      const { fontSize, letterSpacing, color } = StyleSheet.flatten(input.props.style);
      return { fontSize, letterSpacing, color };
    };
    const initialStyle = getTextStyle();
    await fireEvent.changeText(input, 'l');
    expect(input.props.value).toBe('l');
    expect(getTextStyle()).toEqual(initialStyle);
  },
);
