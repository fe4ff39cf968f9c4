import { renderHook } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { AppCode, type Edition } from '../service/editions';
import { textColorOn, usePalette } from './theme';

/** Returns the difference between a colour's strongest and weakest channel. The difference of a grey is 0. */
function colourfulness(color: string) {
  const channels = [1, 3, 5].map(index => Number.parseInt(color.slice(index, index + 2), 16));
  return Math.max(...channels) - Math.min(...channels);
}

test.each(Object.keys(AppCode) as Edition[])('white text is readable on the colour of %s', async edition => {
  startService({ app: AppCode[edition] });
  const { result } = await renderHook(usePalette, inService);
  expect(textColorOn(result.current.primary)).toBe('#FFFFFF');
});

test.each(['LOPAN', 'NAPEL', 'VEKOR'] as const)(
  'darkening the colour of %s does not make it grey',
  async edition => {
    startService({ app: AppCode[edition] });
    const { result } = await renderHook(usePalette, inService);
    const { brand, primary } = result.current;
    expect(primary).not.toBe(brand);
    expect(colourfulness(primary)).toBe(colourfulness(brand));
  },
);
