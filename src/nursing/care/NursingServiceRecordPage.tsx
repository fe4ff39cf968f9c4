import { StyleSheet } from 'react-native';
import { PhotoGrid, useOpenPictures } from '../../trelliskit/photos';
import { datePart, withoutSeconds } from '../../trelliskit/rules/dates';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Fact, Facts, Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { parsePictureUrls } from '../assess/record';
import { nursingOperations } from '../operations';

const factLabels = {
  nursingType: '护理服务类型',
  recordTime: '患者生命体征记录时间',
  remind: '神志',
  temperature: '体温(℃)',
  heartRate: '心率/脉搏 (次/分)',
  breathe: '呼吸 (次/分)',
  systolic: '收缩压 (mmHg)',
  diastolic: '舒张压 (mmHg)',
  saturation: '血氧饱和度 (SpO2)',
  bloodGlucose: '微机血糖(mmol/L)',
  diagnosis: '患者诊断',
};
const noteLabels = {
  allergy: '药物过敏史',
  process: '治疗过程',
  problems: '护理问题',
  records: '护理记录',
  plan: '护理计划',
  other: '其他',
};
const signatureFields = [
  ['填写护士', 'createBy', 'createTime'],
  ['审核护士', 'lastEditBy', 'lastEditTime'],
] as const;

/** Shows the nurse's record of a visit: vital signs, treatment and notes. */
export function NursingServiceRecordPage({ route }: ScreenProps<'NursingServiceRecordPage'>) {
  const { call } = useService();
  const { recordId } = route.params;
  const openPictures = useOpenPictures();
  useHeader({ title: '护理服务记录详情' });
  const record = useLoad(
    () => call(nursingOperations.NGetrecordinfo, { recordId }, { parse: fieldsOf }),
    [recordId],
  );
  return (
    <Loaded load={record}>
      {recordFields => {
        const pictures = parsePictureUrls(recordFields.nurseRecordAttachVos);
        const fieldText = (field: string) =>
          field === 'recordTime' ? withoutSeconds(textOf(recordFields[field])) : textOf(recordFields[field]);
        return (
          <ScrollPage load={record}>
            <Card>
              <Text style={styles.title}>{fieldText('patientInfo')}</Text>
              <Facts
                facts={Object.entries(factLabels).map(([field, label]) => [label, fieldText(field)])}
                kind="rightAligned"
              />
            </Card>
            {Object.entries(noteLabels).map(
              ([field, label]) =>
                !!fieldText(field) && (
                  <Card key={field}>
                    <Heading text={label} />
                    <Text style={styles.text}>{fieldText(field)}</Text>
                  </Card>
                ),
            )}
            {pictures.length > 0 && (
              <PhotoGrid photos={pictures} onOpen={index => openPictures(pictures, index)} tileSize={60} />
            )}
            <Card>
              {signatureFields.map(([label, nameField, timeField]) => (
                <Fact key={label} label={label} kind="rightAligned">
                  {[fieldText(nameField), datePart(fieldText(timeField))].filter(Boolean).join('  ')}
                </Fact>
              ))}
            </Card>
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  title: { paddingBottom: 8, fontSize: 17, lineHeight: 24, fontWeight: '600', textAlign: 'center' },
  text: { fontSize: 15, lineHeight: 24 },
});
