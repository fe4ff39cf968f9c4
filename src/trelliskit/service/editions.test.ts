import { AppCode, themeOf } from './editions';

test.each([
  ['731904_3', '#43B040', 'RILOM护士版'],
  [AppCode.MEKAL_DOCTOR, '#6D99ED', ''],
  [100010, '#30669c', 'AI科研'],
  [undefined, '#6D99ED', ''],
])('the app code %s has its theme', (app, mainColor, HospitalName) => {
  expect(themeOf(app)).toMatchObject({ mainColor, HospitalName });
});
