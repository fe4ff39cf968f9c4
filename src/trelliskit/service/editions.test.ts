import { AppCode, themeOf } from './editions';

test("finds an edition's theme by app code, even a numeric one, and falls back to the default theme", () => {
  const [defaultTheme, editionTheme] = [undefined, AppCode.AI].map(themeOf);
  expect(editionTheme).not.toEqual(defaultTheme);
  expect(themeOf(Number(AppCode.AI))).toEqual(editionTheme);
  expect(themeOf(AppCode.MEKAL_DOCTOR)).toEqual(defaultTheme);
});
