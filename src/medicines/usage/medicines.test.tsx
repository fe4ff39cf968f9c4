import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { reportsOf } from '../../../playground/platform/reportList';
import { hostCallArguments, mockResponse, openService } from '../../../playground/testing';
import { buildHerbGuide } from './herbs';

/** Opens a prescription's medication guidance from its report. */
async function openGuidance(app: string, currentIndex = '3') {
  const sickModelArray = JSON.stringify(reportsOf('another-hospital'));
  await openService('Scan_reports', { app, currentIndex, sickModelArray });
  await fireEvent.press(await screen.findByText('用药指导'));
}

test("opens a medicine's usage instructions and full guide from a prescription", async () => {
  await openGuidance('QUNOR');
  await fireEvent.press(await screen.findByText('奥美拉唑肠溶胶囊'));
  await screen.findByText('每次1粒，每日1次');
  screen.getByText('特别提醒');
  screen.getByText('1/3');
  await fireEvent(screen.getByLabelText('药品图片1'), 'error');
  screen.getByText('1/2');
  expect(hostCallArguments('signParams').at(-1)).toMatchObject({
    drugCode: 'D1',
    hospitalNo: 'another-hospital',
    outpatientFlag: '1',
    patientId: '00328817',
    reportNo: '20260042',
  });
  await fireEvent.press(screen.getByText('查看全部'));
  await waitFor(() => expect(screen.queryByText('用药详情')).toBeNull());
  screen.getByText('用药说明');
});

test("requests guidance with the prescription's IDs, and with the launch parameter hospitalNo if the prescription has none", async () => {
  const prescription = { ...reportsOf('')[3], hospitalNo: undefined };
  const specialDrugs = [{ drugCode: 'D2', drugName: '铝碳酸镁咀嚼片' }];
  mockResponse('/queryrecipe?plat=RN&partner=qv100000&format=json', {
    errCode: '0',
    data: { specialDrugCount: 2, specialDrugs },
  });
  const data = { usage: '每晚1片', duration: 0, pictures: [{ picture: 'https://pictures.example/1.png' }] };
  mockResponse('/detailmedicine', { errCode: '0', data });
  await openService('Scan_reports', {
    app: 'QUNOR',
    hospitalNo: 'H7',
    sickModelArray: JSON.stringify([prescription]),
  });
  await fireEvent.press(await screen.findByText('用药指导'));
  const medicineRow = await screen.findByText('铝碳酸镁咀嚼片');
  expect(hostCallArguments('signParams').at(-1)).toMatchObject({ hospitalNo: 'H7', specialDrugs });
  await fireEvent.press(medicineRow);
  await screen.findByText('每晚1片');
  const { patientId, reportNo } = prescription;
  expect(hostCallArguments('signParams').at(-1)).toMatchObject({ hospitalNo: 'H7', patientId, reportNo });
  // The stubbed response has no medicine name. The name row (药品名称) still appears, using the prescription's data.
  screen.getByText('【药品名称】');
  expect(screen.queryByText('【服药疗程】')).toBeNull();
  screen.getByText('1/1');
  expect(screen.queryByText(/更新/)).toBeNull();
});

test('shows a message instead of an empty page when a medicine has no guidance', async () => {
  await openGuidance('VOMAR');
  await fireEvent.press(await screen.findByText('双歧杆菌三联活菌肠溶胶囊'));
  await screen.findByText('暂无该药品的用药指导');
  expect(screen.queryByText('用药注意')).toBeNull();
});

test('shows a message instead of empty headings when the guidance sheet has no text', async () => {
  mockResponse('/getspecialdrugdetail?', {
    errCode: '0',
    data: { medicationUseNote: '', interrelated: null },
  });
  await openGuidance('VOMAR');
  await fireEvent.press(await screen.findByText('铝碳酸镁咀嚼片'));
  await screen.findByText('暂无该药品的用药指导');
  expect(screen.queryByText('用药注意')).toBeNull();
});

test("shows the medicine's name on the guidance sheet even if the response omits it", async () => {
  mockResponse('/getspecialdrugdetail?', { errCode: '0', data: { drugSpec: '0.5g×20片/盒' } });
  await openGuidance('PAVEK');
  await fireEvent.press(await screen.findByText('铝碳酸镁咀嚼片'));
  await screen.findByText('0.5g×20片/盒');
  screen.getByText('铝碳酸镁咀嚼片');
});

test('refers the user to the leaflet instead of showing only the medication time', async () => {
  const titles = [{ titleField: 'medicationTime', titleName: '', value: '睡前嚼服' }];
  mockResponse('/detailmedicine', { errCode: '0', data: { titles } });
  await openGuidance('QUNOR');
  await fireEvent.press(await screen.findByText('铝碳酸镁咀嚼片'));
  await screen.findByText('请参考药品说明书合理用药');
  expect(screen.queryByText('睡前嚼服')).toBeNull();
});

test.each([
  ['PAVEK', ['铝碳酸镁咀嚼片', '用药注意', '规格', '药品类型', '厂家']],
  ['VOMAR', ['铝碳酸镁咀嚼片', '主要用途', '用药时间', '用药注意', '相互作用', '存储条件', '服药及生活提示']],
])("shows the edition's headings on the guidance sheet in %s", async (app, headings) => {
  await openGuidance(app);
  await fireEvent.press(await screen.findByText('铝碳酸镁咀嚼片'));
  await screen.findByText('用药注意');
  const displayedHeadings = screen.getAllByRole('header').map(({ props }) => props.children);
  expect(displayedHeadings.slice(-headings.length)).toEqual(headings);
});

test('shows decoction instructions for a herbal prescription in TIGAM', async () => {
  await openGuidance('TIGAM', '14');
  await screen.findByText('薄荷后下');
  screen.getByText('每次200ml');
});

test.each([
  ['1', ['煎煮器皿', '单次剂量']],
  [2, ['代煎', '单次剂量']],
  ['3', ['代煎', '遵医嘱外用']],
  ['4', ['煎煮器皿', '遵医嘱外用']],
  ['5', ['遵医嘱', '遵医嘱']],
])('returns the herb instructions for decoction code %s', (code, firstRowTexts) => {
  const sections = buildHerbGuide(code);
  expect(sections.slice(0, 2).map(({ rows }) => rows[0]?.[0] || rows[0]?.[1])).toEqual(firstRowTexts);
  expect(sections).toHaveLength(3);
  expect(buildHerbGuide('6')).toEqual([]);
});

const emptyFields = { decoctedFirst: '', decoctedLater: '', wrapDecoct: '', yanghua: '', chongfu: '' };
test.each([
  ['every field is empty', emptyFields, ['无'], ['无']],
  ['one instruction is present', { ...emptyFields, decoctedLater: '薄荷后下' }, ['薄荷后下'], ['无']],
  ['some fields are missing', { ...emptyFields, wrapDecoct: undefined, chongfu: null }, [], []],
  [
    'every instruction is present',
    {
      drugName: '附子',
      decoctedFirst: '先煎',
      decoctedLater: '后下',
      wrapDecoct: '包煎',
      yanghua: '烊化',
      chongfu: '冲服',
    },
    ['先煎', '后下', '包煎'],
    ['烊化', '冲服'],
  ],
])(
  'builds the special instruction rows for herbs when %s',
  (_, medicine, decoctionInstructions, usageInstructions) => {
    const rows = buildHerbGuide('1', medicine).flatMap(section => section.rows);
    expect(rows).toContainEqual(['特殊煎法', ...decoctionInstructions]);
    expect(rows).toContainEqual(['特殊用法', ...usageInstructions]);
  },
);

test('gives a longer boiling time for the first decoction than for the second', () => {
  const textByLabel = new Map(
    buildHerbGuide('1').flatMap(section => section.rows.map(([label, text]) => [label, text])),
  );
  expect(textByLabel.get('第一煎')).toContain('20一30分钟');
  expect(textByLabel.get('第二煎')).toContain('15一20分钟');
});
