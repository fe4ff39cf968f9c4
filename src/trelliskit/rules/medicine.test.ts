import { decoctionInstructionsOf, parseMedicines, usageOf, withUnit } from './medicine';

test.each([
  ['0.5', 'g', '0.5g'],
  [21, '粒', '21粒'],
  ['1-2', '片', '1-2片'],
  ['半', '片', '半片'],
  ['½', '片', '½片'],
  ['80万', '单位', '80万单位'],
  ['80万', '万单位', '80万单位'],
  ['0.5（首剂加倍）', 'g', '0.5g（首剂加倍）'],
  ['0.5片', '片', '0.5片'],
  ['0.25g×2', 'g', '0.25g×2'],
  ['适量', 'g', '适量'],
  ['', 'g', ''],
  ['1', '', '1'],
  [null, 'g', ''],
  ['0.00', 'g', ''],
])('formats the amount %s with the unit "%s" as "%s"', (amount, unit, expected) =>
  expect(withUnit(amount, unit)).toBe(expected),
);

test("lists a medicine's usage from the order, omitting missing values and items that have no usage", () => {
  const rawMedicine = {
    drugUsage: '口服',
    drugFrequencyDesc: '每日三次',
    drugDose: '1',
    drugDoseUnit: '片',
    drugDays: 7,
    remark: '早饭后',
  };
  const [medicine, medicineWithoutDose, device] = parseMedicines([
    rawMedicine,
    { drugUsage: '外用', drugDose: 0, drugDays: 0 },
    { ...rawMedicine, itemTypeCode: 5 },
  ]);
  expect(medicine && usageOf(medicine)).toEqual(['口服', '每日三次', '每次1片', '服用7天', '早饭后']);
  expect(medicineWithoutDose && usageOf(medicineWithoutDose)).toEqual(['外用']);
  expect(device && usageOf(device)).toEqual([]);
});

test.each([
  [
    { medicineNum: 7, decoctionNum: 2, decoctionCapacity: 200, isFried: 1 },
    '共7剂，煎2次，每次200ml，代煎，水煎服',
  ],
  [{ medicineNum: 7, decoctionNum: 2, dosageForm: 2, particleUsage: '每日两次' }, '共7剂，每日两次，水煎服'],
  [{ adoptDosage: '水煎', medicationMethod: '内服' }, '服用7天，内服，水煎服'],
])('describes the herbal order %j as "%s"', (order, expected) => {
  const herbs = parseMedicines([
    { drugUsage: '水煎服', drugDays: 7 },
    { drugUsage: '水煎服', drugDays: 7 },
  ]);
  expect(decoctionInstructionsOf(order, herbs).join('，')).toBe(expected);
});

test('does not apply "boil first" to the whole prescription or to a herb without instructions', () => {
  const herbs = parseMedicines([
    // `drugFrequency` is set to check that it is left out of the herb's instructions (`ownUsage`). A patient would
    // mistake a bare '7' for the herb's amount.
    { remark: '先煎', medicationDays: 7, drugFrequency: '7' },
    { remark: '先煎' },
    {},
  ]);
  expect(decoctionInstructionsOf({}, herbs)).toEqual(['共 7 付']);
  expect(herbs.map(({ ownUsage }) => ownUsage)).toEqual(['先煎', '先煎', '']);
});
