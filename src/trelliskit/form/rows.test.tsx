import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { inService } from '../../../playground/testing';
import { SearchField } from '../screens/search';
import { FormRow } from './rows';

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
