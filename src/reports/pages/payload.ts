import { dayAsSent } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { type Fields, given, isCode, listOf, textOf, textsOf } from '../../trelliskit/rules/json';
import { amountOf, withCents } from '../../trelliskit/rules/money';
import type { Service } from '../../trelliskit/service';
import type { Page } from './page/page';
import { sex } from './page/values';
import type { DrawnRecord, ReportAnswer } from './records';

/** An answer with one report. */
interface Answered extends ReportAnswer {
  data: Fields;
}

/** What stands between the halves of a page, made of the platform's answer. */
export interface Shape {
  /** What pages call it that take it; reports have no name. */
  takes?: Page['takes'];
  of(answer: Answered, record: DrawnRecord, service: Service): unknown;
}

export const data: Shape = { of: answer => answer.data };

export const response: Shape = { of: answer => answer };

/** The report once for each slice of its list; one without entries still says all else. */
function copiesOf(fields: Fields, list: 'drugs' | 'inspectItems', size: number): Fields[] {
  const entries = listOf(fields[list]);
  if (entries.length < size) return [fields];
  return Array.from({ length: Math.ceil(entries.length / size) }, (_, page) => ({
    ...fields,
    [list]: entries.slice(page * size, (page + 1) * size),
  }));
}

export const itemPages = (size: number): Shape => ({
  of: ({ data }) => copiesOf(data, 'inspectItems', size),
});

interface PrescriptionStyle {
  /** The date keeps its time. */
  wholeTime?: boolean;
  /** Prices of single drugs are numbers. */
  plainPrices?: boolean;
}

// The viewer reads the drugs from the answer afterwards, so they are formatted in place.
function formatPrescription(fields: Fields, { wholeTime, plainPrices }: PrescriptionStyle = {}): Fields[] {
  const price = plainPrices ? amountOf : withCents;
  const drugs = listOf<Fields>(fields.drugs);
  fields.priceTotal = withCents(fields.priceTotal);
  if (!wholeTime && typeof fields.billDateTime === 'string')
    fields.billDateTime = dayAsSent(fields.billDateTime);
  for (const drug of drugs) {
    drug.drugUnitPrice = price(drug.drugUnitPrice);
    drug.totalCost = price(drug.totalCost);
  }
  return drugs;
}

/** A prescription on one sheet. */
export const prescription: Shape = {
  of({ data }) {
    formatPrescription(data);
    return data;
  },
};

/** A prescription on as many sheets as its drugs need. */
export const drugPages = (
  size: (record: DrawnRecord, fields: Fields) => number,
  style?: PrescriptionStyle,
): Shape => ({
  of({ data }, record) {
    for (const drug of formatPrescription(data, style)) {
      if (drug.diagnosis === '') drug.diagnosis = '暂无诊断结果';
    }
    return copiesOf(data, 'drugs', size(record, data));
  },
});

/** With the text that the hospital's pages carry as their watermark. */
export const marked = (shape: Shape): Shape => ({
  ...shape,
  of(answer, record, { service, launch }) {
    const shaped = shape.of(answer, record, service);
    for (const entry of listOf<Fields>([shaped].flat())) entry.waterMarkId = launch.waterMarkId;
    return shaped;
  },
});

/** A prescription or an order of the internet hospital. */
export const internetOrder: Shape = {
  of({ data }) {
    if ('diagnosis' in data) data.diagnosis = diagnosisOf(data.diagnosis);
    return data;
  },
};

const recordTexts = {
  patientName: '姓名',
  deptName: '科室',
  complaint: '主诉',
  hpi: '现病史',
  anamnesis: '既往病史',
  allergicHistory: '过敏史',
  diagnosis: '诊断',
  suggest: '建议',
  other: '其他',
};

/** A medical record of the internet hospital as labelled texts. */
export const recordItems: Shape = {
  takes: 'recordItems',
  of: ({ data }) =>
    Object.entries(recordTexts)
      .filter(([tag]) => (/Name$/.test(tag) ? textOf(data[tag]) : data[tag]) !== '')
      .map(([tag, title]) => ({
        title,
        tag,
        content: tag === 'diagnosis' ? diagnosisOf(data[tag]) : data[tag],
      })),
};

/** The same record in the fields of an outpatient record, for hospitals that show both on one page. */
export const outpatientRecord: Shape = {
  of({ data }, record) {
    if (isCode(record.molevmedical, '1')) data.titleName = '门诊病历';
    else
      Object.assign(data, {
        titleName: '互联网病历',
        sex: sex(data.sex),
        // What came under the outpatient record's own names stays: an allergy mustn't go.
        ...given({
          name: data.patientName,
          visitDept: data.deptName,
          cardinalSymptom: data.complaint,
          symptomHistory: data.hpi,
          alergyDrugs: data.allergicHistory,
          preliminaryDiagnosis: diagnosisOf(data.diagnosis),
          treatment: textsOf([data.suggest, data.other]).join(' '),
        }),
      });
    return [data];
  },
};
