import { FeedbackUtils } from './names';

test('checkSpecialChar accepts ASCII and Chinese text, and flags empty text, emoji and accented letters', () => {
  const allowedTexts = ['病历（复印）！', 'A_1 b-2', '～。'];
  expect(allowedTexts.filter(FeedbackUtils.checkSpecialChar)).toEqual([]);
  expect(['', '好的😀', 'é'].filter(text => !FeedbackUtils.checkSpecialChar(text))).toEqual([]);
  expect(FeedbackUtils.getCurrentTimeStr()).toMatch(/^\d{4}-\d\d-\d\d {2}\d\d:\d\d:\d\d$/);
});
