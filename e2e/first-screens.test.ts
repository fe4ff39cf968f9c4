import { firstTexts } from '../playground/services';
import { openService } from './browser';
import { accessibilityViolationsOf } from './faults';

test.each(Object.entries(firstTexts))(
  'the first screen of %s has no accessibility violations',
  async (name, text) => {
    const page = await openService(name, { app: 'VOMAR' });
    await page.getByText(text).or(page.getByTitle(text)).first().waitFor();
    expect(await accessibilityViolationsOf(page)).toEqual([]);
    await page.close();
  },
);
