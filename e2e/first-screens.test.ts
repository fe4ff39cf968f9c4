import { firstTexts } from '../playground/services';
import { accessibilityViolationsOf } from './accessibility';
import { openService } from './browser';

test.each(Object.entries(firstTexts))(
  'the first screen of %s has no accessibility violations',
  async (name, text) => {
    const page = await openService(name, { app: 'VOMAR' });
    await page.getByText(text).or(page.getByTitle(text)).first().waitFor();
    expect(await accessibilityViolationsOf(page)).toEqual([]);
    await page.close();
  },
);
