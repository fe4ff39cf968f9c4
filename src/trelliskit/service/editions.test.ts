import { AppCode, themeOf } from './editions';

test("finds an edition's theme by app code, even a numeric one, and falls back to the default theme", () => {
  const [usual, own] = [undefined, AppCode.AI].map(themeOf);
  expect(own).not.toEqual(usual);
  expect(themeOf(Number(AppCode.AI))).toEqual(own);
  expect(themeOf(AppCode.MEKAL_DOCTOR)).toEqual(usual);
});
