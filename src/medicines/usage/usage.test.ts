import { frontService } from '../../../playground/host/frontService';
import { startService } from '../../shell/startService';
import { medicineSettings } from '../settings';
import { hasMainSection, parseUsage, prescriptionRowsOf, videoUrlOf } from './usage';

const headingAndTextOf = (sectionId: string, raw: unknown, hasSectionList: boolean) => {
  const guideSection = parseUsage(raw, hasSectionList).guide.find(section => section.id === sectionId);
  return [guideSection?.heading, guideSection?.text];
};

test('puts pictures flagged with firstShow first, and reverses the order of those pictures', () => {
  const pictures = ['A', 'B', 'C', 'D'].map((picture, index) => ({ picture, firstShow: index % 2 }));
  expect(parseUsage({ pictures }, true).pictures).toEqual(['D', 'B', 'A', 'C']);
});

test("reads guide texts from the titles list if the edition uses it, and otherwise from the record's fields", () => {
  const titles = [
    { titleField: 'drugEffect', titleName: '作用', value: '扩张血管' },
    { titleField: 'drugNotes', titleName: '', value: '勿饮酒' },
    { titleField: 'lifeInterrupt', titleName: '生活', value: '' },
  ];
  const raw = { titles, drugEffect: '旧', drugEffect_title: '旧标题', lifeInterrupt: '旧' };
  expect(headingAndTextOf('drugEffect', raw, true)).toEqual(['作用', '扩张血管']);
  expect(headingAndTextOf('drugNotes', raw, true)).toEqual(['服药注意事项', '勿饮酒']);
  expect(headingAndTextOf('lifeInterrupt', raw, true)).toEqual(['生活', '']);
  expect(headingAndTextOf('drugEffect', raw, false)).toEqual(['旧标题', '旧']);
});

test('does not count side effects and medication time alone as a guide', () => {
  const guideOf = (raw: object) => parseUsage(raw, false).guide;
  expect(hasMainSection(guideOf({ typicalAdrPrevention: '头晕', medicationTime: '早上' }))).toBe(false);
  expect(hasMainSection(guideOf({ drugStoreRequire: '避光' }))).toBe(true);
});

test('omits rows that the hospital hides with shieldfalg, and rows without a value', () => {
  const raw = { drugName: '甲', drugSpec: '乙', usage: '丙', duration: 7, shieldfalg: '456' };
  const { medicineRows, dosageRows } = prescriptionRowsOf(parseUsage(raw, true));
  expect(medicineRows).toEqual([]);
  expect(dosageRows).toEqual([
    ['【用法用量】', '丙'],
    ['【服药疗程】', '7天'],
  ]);
});

test('builds a video URL only when there is a file name and a video server that matches the platform', () => {
  medicineSettings.videoServers = [
    ['test-msa', 'https://test.example'],
    ['rel-msa', 'https://pages.example'],
  ];
  startService({ msaHost: 'https://rel-msa.example/patientapi' });
  const videoPageUrl = 'https://pages.example/patienthtml/public/video/tigamVideo.html';
  expect(videoUrlOf(frontService(), '用药 1.mp4')).toBe(
    `${videoPageUrl}?videoname=%E7%94%A8%E8%8D%AF%201.mp4`,
  );
  expect(videoUrlOf(frontService(), 'a/甲&乙#1+2.mp4')).toBe(
    `${videoPageUrl}?videoname=a/%E7%94%B2%26%E4%B9%99%231%2B2.mp4`,
  );
  expect(videoUrlOf(frontService(), '')).toBeUndefined();
  startService({ msaHost: 'https://other.example' });
  expect(videoUrlOf(frontService(), 'a.mp4')).toBeUndefined();
});
