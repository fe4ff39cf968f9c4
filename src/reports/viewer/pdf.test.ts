import { isEmailAddress, pdfPathOf, reportPdfOf } from './pdf';

test.each([
  ['lin@example.com', true],
  ['lin.zhi-xia_2@mail.example.com.cn', true],
  ['a@ab.c', true],
  ['Lin@example.com', false],
  ['lin@x.com', false],
  ['lin@example', false],
  ['lin.@example.com', false],
  ['lin@exa_mple.com', false],
  ['lin@@example.com', false],
  [`lin@${'a'.repeat(50000)}!`, false],
])('checks whether %.40s is a valid email address: %s', (email, isValid) => {
  expect(isEmailAddress(email)).toBe(isValid);
});

test('gives each report a unique file path inside the reports folder', () => {
  const report = { hospitalNo: '1', patientId: '2', visitId: '3', reportType: '1', reportNo: '4' };
  const records = [
    report,
    { ...report, hospitalNo: '9' },
    { ...report, patientId: '9' },
    { ...report, reportType: '2' },
    { ...report, reportNo: '../9/4' },
    { ...report, reportNo: '.._9_4' },
    { ...report, visitId: '', reportNo: undefined },
  ];
  const paths = records.map(reportPdfOf).map(pdfPathOf);
  expect(new Set(paths).size).toBe(paths.length);
  for (const path of paths) expect(path).toMatch(/^reports(\/[\w-]+){5}\.pdf$/);
});
