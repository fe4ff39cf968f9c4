import { fireEvent, screen } from '@testing-library/react-native';
import { answerWith, openScreens, press } from '../../playground/testing';
import { host } from '../trelliskit/host';
import { diagnosisOf } from '../trelliskit/rules/diagnosis';
import { useOpen } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/session/hooks';
import { choosingRoutes } from '.';
import { internetChoice } from './records/choice';

function Tester() {
  const open = useOpen();
  useMount(() => {
    open('SelectReport', { visit: { visitId: 'own', treatmentPlat: '3' }, sourceModule: '1' });
    return undefined;
  });
  return null;
}

test('documents are chosen by their place, also where two share an id', async () => {
  const document = (reportName: string) => ({ docId: 'same', dataResource: '2', reportName });
  const groups = [['记录本身'], ['血常规', '尿常规']];
  const reportTypeDocs = groups.map((names, at) => ({ reportType: `${at}`, docIndexs: names.map(document) }));
  answerWith('/case/sbcase/detail', { errCode: '0', data: { reportTypeDocs } });
  const hear = jest.fn();
  const stop = host.on('接收病历', hear);
  await openScreens({ Tester, ...choosingRoutes });
  await fireEvent.press(await screen.findByLabelText('选择 尿常规'));
  expect(screen.queryByText('记录本身')).toBeNull();
  await press('确定');
  stop();
  const visitDic = expect.objectContaining({ reportName: '尿常规', treatmentPlat: '3' });
  expect(hear).toHaveBeenCalledWith([expect.objectContaining({ type: 'reportRecord', visitDic })]);
});

test('an internet visit reads like the others', () => {
  expect(diagnosisOf(['["胃炎","反流"]'])).toBe('胃炎,反流');
  expect(diagnosisOf(['头痛 [轻度'])).toBe('头痛 [轻度');
  const visit = { diagnosis: [], medicaNo: '1', recipeNo: '2', checkNo: '0', clinicTime: '2026-12-02 09:00' };
  expect(internetChoice(visit)).toMatchObject({
    diagnosisArray: ['病历 1', '处方 2'],
    startDateTime: '2026-12-02',
    treatmentPlat: '2',
  });
});
