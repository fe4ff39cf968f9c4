import { rawDatePart } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { type Fields, listOf, matchesCode, withoutEmptyFields } from '../../trelliskit/rules/json';
import { amountOf, withCents } from '../../trelliskit/rules/money';
import type { Service } from '../../trelliskit/service';
import type { Page } from './page/page';
import { sexText } from './page/values';
import type { BaseReportRecord, ReportResponse } from './records';

interface SingleReportResponse extends ReportResponse {
  data: Fields;
}

/** Converts the platform's response into a payload, which is the data that a report's HTML template displays. */
export interface PayloadConverter {
  /**
   * "recordItems" if the payload is a list of labelled texts. Omitted for an ordinary report. The `Page` that displays
   * the payload must have the same `payloadType`.
   */
  payloadType?: Page['payloadType'];
  convert(response: SingleReportResponse, record: BaseReportRecord, service: Service): unknown;
}

export const dataConverter: PayloadConverter = { convert: response => response.data };

export const wholeResponseConverter: PayloadConverter = { convert: response => response };

/**
 * Splits a report into sheets of up to `rowsPerSheet` drugs or laboratory results each. Every sheet repeats the
 * report's other fields. There is always at least one sheet.
 */
function splitIntoSheets(report: Fields, listName: 'drugs' | 'inspectItems', rowsPerSheet: number): Fields[] {
  const entries = listOf(report[listName]);
  if (entries.length < rowsPerSheet) return [report];
  return Array.from({ length: Math.ceil(entries.length / rowsPerSheet) }, (_, sheetIndex) => ({
    ...report,
    [listName]: entries.slice(sheetIndex * rowsPerSheet, (sheetIndex + 1) * rowsPerSheet),
  }));
}

export const labSheetsConverter = (resultsPerSheet: number): PayloadConverter => ({
  convert: ({ data }) => splitIntoSheets(data, 'inspectItems', resultsPerSheet),
});

interface PrescriptionFormat {
  /** If true, `billDateTime` keeps its time of day. Otherwise only the date is kept. */
  keepsTime?: boolean;
  /** Whether each drug's prices are numbers instead of formatted strings. */
  hasNumericPrices?: boolean;
}

// Formats a prescription's prices and date, and returns its drugs. The drugs are changed in place, because the report
// viewer later passes the same objects to the screen that explains how to take herbal medicine.
function formatPrescription(
  prescription: Fields,
  { keepsTime, hasNumericPrices }: PrescriptionFormat = {},
): Fields[] {
  const convertPrice = hasNumericPrices ? amountOf : withCents;
  const drugs = listOf<Fields>(prescription.drugs);
  prescription.priceTotal = withCents(prescription.priceTotal);
  if (!keepsTime && typeof prescription.billDateTime === 'string')
    prescription.billDateTime = rawDatePart(prescription.billDateTime);
  for (const drug of drugs) {
    drug.drugUnitPrice = convertPrice(drug.drugUnitPrice);
    drug.totalCost = convertPrice(drug.totalCost);
  }
  return drugs;
}

/** Formats a prescription and keeps all its drugs on one sheet, however many there are. */
export const prescriptionConverter: PayloadConverter = {
  convert({ data }) {
    formatPrescription(data);
    return data;
  },
};

/**
 * Returns a `PayloadConverter` that formats a prescription and splits its drugs across sheets. `drugsPerSheetOf`
 * returns the maximum number of drugs per sheet.
 */
export const prescriptionSheetsConverter = (
  drugsPerSheetOf: (record: BaseReportRecord, prescription: Fields) => number,
  format?: PrescriptionFormat,
): PayloadConverter => ({
  convert({ data }, record) {
    for (const drug of formatPrescription(data, format)) {
      if (drug.diagnosis === '') drug.diagnosis = '暂无诊断结果';
    }
    return splitIntoSheets(data, 'drugs', drugsPerSheetOf(record, data));
  },
});

/** Extends a converter: the payload also gets the watermark text from the launch parameters. */
export const withWatermarkId = (converter: PayloadConverter): PayloadConverter => ({
  ...converter,
  convert(response, record, { service, launch }) {
    const payload = converter.convert(response, record, service);
    for (const entry of listOf<Fields>([payload].flat())) entry.waterMarkId = launch.waterMarkId;
    return payload;
  },
});

export const onlinePrescriptionConverter: PayloadConverter = {
  convert({ data }, { hospitalNo }) {
    data.hospitalNo ||= hospitalNo;
    if ('diagnosis' in data) data.diagnosis = diagnosisOf(data.diagnosis);
    return data;
  },
};

const recordLabels = {
  complaint: '主诉',
  hpi: '现病史',
  anamnesis: '既往病史',
  allergicHistory: '过敏史',
  diagnosis: '诊断',
  suggest: '建议',
  other: '其他',
};

/** Converts the medical record of an online consultation to a list of labelled texts. */
export const recordItemsConverter: PayloadConverter = {
  payloadType: 'recordItems',
  convert: ({ data }) =>
    Object.entries(recordLabels)
      .filter(([fieldName]) => data[fieldName] !== '')
      .map(([fieldName, title]) => ({
        title,
        tag: fieldName,
        content: fieldName === 'diagnosis' ? diagnosisOf(data[fieldName]) : data[fieldName],
      })),
};

/**
 * Converts a medical record for the outpatient record page. Some hospitals also use this page for online consultation
 * records. For such a record, the values are copied to the fields that the page reads.
 */
export const outpatientRecordConverter: PayloadConverter = {
  convert({ data }, record) {
    if (matchesCode(record.molevmedical, '1')) {
      data.titleName = '门诊病历';
      return [data];
    }
    // An empty value must not overwrite an existing field, such as the allergies. `withoutEmptyFields` removes the
    // empty values.
    const filledFields = withoutEmptyFields({
      name: data.patientName,
      visitDept: data.deptName,
      cardinalSymptom: data.complaint,
      symptomHistory: data.hpi,
      alergyDrugs: data.allergicHistory,
      preliminaryDiagnosis: diagnosisOf(data.diagnosis),
    });
    Object.assign(data, { titleName: '互联网病历', sex: sexText(data.sex), ...filledFields });
    return [data];
  },
};
