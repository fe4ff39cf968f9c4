import { AppCode, themeOf } from './editions';

test("finds an edition's theme by app code, even a numeric one, and falls back to the default theme", () => {
  const [defaultTheme, ownTheme] = [undefined, AppCode.AI].map(themeOf);
  expect(ownTheme).not.toEqual(defaultTheme);
  expect(themeOf(Number(AppCode.AI))).toEqual(ownTheme);
  expect(themeOf(AppCode.MEKAL_DOCTOR)).toEqual(defaultTheme);
});
