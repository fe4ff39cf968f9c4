import { AppCode, themeOf } from './editions';

test("an edition's theme is found by its code, also where that came as a number; others have the usual one", () => {
  const [usual, own] = [undefined, AppCode.AI].map(themeOf);
  expect(own).not.toEqual(usual);
  expect(themeOf(Number(AppCode.AI))).toEqual(own);
  expect(themeOf(AppCode.MEKAL_DOCTOR)).toEqual(usual);
});
