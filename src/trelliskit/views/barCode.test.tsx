import { render, screen } from '@testing-library/react-native';
import { PixelRatio } from 'react-native';
import { encodeBars } from '../rules/encodeBars';
import { BarCode } from './barCode';

test('makes each bar a whole number of physical pixels wide, and at most 3 points', async () => {
  jest.spyOn(PixelRatio, 'get').mockReturnValue(2.625);
  await render(<BarCode text="00175520" />);
  const { width } = screen.getByLabelText('条形码').props;
  expect((Number(width) / encodeBars('00175520').length) * 2.625).toBeCloseTo(7);
});
