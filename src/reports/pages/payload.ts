import { rawDatePart } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { type Fields, isCode, listOf, textOf, textsOf, withoutEmpty } from '../../trelliskit/rules/json';
import { amountOf, withCents } from '../../trelliskit/rules/money';
import type { Service } from '../../trelliskit/service';
import type { Page } from './page/page';
import { sex } from './page/values';
import type { DrawnRecord, ReportAnswer } from './records';

/** A response that contains one report. */
interface Answered extends ReportAnswer {
  data: Fields;
}

/** Converts the platform's response into a payload, which is the data that a report's HTML template displays. */
export interface Shape {
  /**
   * "recordItems" if the payload is a list of labelled texts. Omitted for an ordinary report. The `Page` that displays
   * the payload must have the same `takes` value.
   */
  takes?: Page['takes'];
  of(answer: Answered, record: DrawnRecord, service: Service): unknown;
}

export const data: Shape = { of: answer => answer.data };

export const response: Shape = { of: answer => answer };

/**
 * Splits a report into pages of up to `size` drugs or laboratory results each. Every page repeats the report's other
 * fields. There is always at least one page.
 */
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
  /** If true, `billDateTime` keeps its time of day. Otherwise only the date is kept. */
  wholeTime?: boolean;
  /** Whether each drug's prices are numbers instead of formatted strings. */
  plainPrices?: boolean;
}

// Formats a prescription's prices and date, and returns its drugs. The drugs are changed in place, because the report
// viewer later passes the same objects to the screen that explains how to take herbal medicine.
function formatPrescription(fields: Fields, { wholeTime, plainPrices }: PrescriptionStyle = {}): Fields[] {
  const price = plainPrices ? amountOf : withCents;
  const drugs = listOf<Fields>(fields.drugs);
  fields.priceTotal = withCents(fields.priceTotal);
  if (!wholeTime && typeof fields.billDateTime === 'string')
    fields.billDateTime = rawDatePart(fields.billDateTime);
  for (const drug of drugs) {
    drug.drugUnitPrice = price(drug.drugUnitPrice);
    drug.totalCost = price(drug.totalCost);
  }
  return drugs;
}

/** Payload shape for a prescription on one sheet. */
export const prescription: Shape = {
  of({ data }) {
    formatPrescription(data);
    return data;
  },
};

/**
 * Returns a `Shape` that formats a prescription and splits its drugs across pages. `size` returns the maximum number of
 * drugs per page.
 */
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

/** Extends a payload shape with the watermark text from the launch parameters. */
export const marked = (shape: Shape): Shape => ({
  ...shape,
  of(answer, record, { service, launch }) {
    const shaped = shape.of(answer, record, service);
    for (const entry of listOf<Fields>([shaped].flat())) entry.waterMarkId = launch.waterMarkId;
    return shaped;
  },
});

/** Payload shape for a prescription ordered in an online consultation. */
export const internetOrder: Shape = {
  of({ data }, { hospitalNo }) {
    data.hospitalNo ||= hospitalNo;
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

/** Payload shape that converts the medical record of an online consultation to a list of labelled texts. */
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

/**
 * Builds the payload for the outpatient record template. Some hospitals also use this template for online consultation
 * records. For such a record, the values are copied to the fields that the template reads.
 */
export const outpatientRecord: Shape = {
  of({ data }, record) {
    if (isCode(record.molevmedical, '1')) data.titleName = '门诊病历';
    else
      Object.assign(data, {
        titleName: '互联网病历',
        sex: sex(data.sex),
        // An empty value must not overwrite an existing field, such as the allergies. `withoutEmpty` removes the empty
        // values.
        ...withoutEmpty({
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
