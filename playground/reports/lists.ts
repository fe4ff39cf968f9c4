// The test results, drugs and other entries listed in the sample reports.

// Hospitals mark high and low results with either arrows (↑, ↓) or letters (H, L), so the samples use both.

const testLines = `WBC 白细胞 11.20 10^9/L ↑ 3.50-9.50
RBC 红细胞 4.62 10^12/L - 3.80-5.10
HGB 血红蛋白 108 g/L ↓ 115-150
HCT 红细胞压积 35.2 % - 35.0-45.0
MCV 平均红细胞体积 101.6 fL H 82.0-100.0
MCH 平均红细胞血红蛋白含量 25.4 pg L 27.0-34.0
MCHC 平均红细胞血红蛋白浓度 333 g/L - 316-354
RDW-CV 红细胞分布宽度 12.9 % - 11.5-14.5
PLT 血小板 236 10^9/L - 125-350
MPV 平均血小板体积 10.1 fL - 7.4-12.5
PCT 血小板压积 0.24 % - 0.11-0.28
PDW 血小板分布宽度 12.3 fL - 9.0-17.0
NEUT% 中性粒细胞百分比 71.3 % - 40.0-75.0
LYMPH% 淋巴细胞百分比 22.1 % - 20.0-50.0
MONO% 单核细胞百分比 5.2 % - 3.0-10.0
EO% 嗜酸性粒细胞百分比 1.1 % - 0.4-8.0
BASO% 嗜碱性粒细胞百分比 0.3 % - 0.0-1.0
NEUT# 中性粒细胞绝对值 7.99 10^9/L ↑ 1.80-6.30
LYMPH# 淋巴细胞绝对值 2.48 10^9/L - 1.10-3.20
MONO# 单核细胞绝对值 0.58 10^9/L - 0.10-0.60
CRP C反应蛋白 92.6 mg/L HH 0.0-10.0
U-GLU 尿葡萄糖 3+(28.0mmol/L) mmol/L ↑ 阴性(<2.8)
ALT 丙氨酸氨基转移酶 23 U/L - 7-40
AST 天门冬氨酸氨基转移酶 19 U/L - 13-35
ALP 碱性磷酸酶 61 U/L - 35-100
GGT γ-谷氨酰转移酶 17 U/L - 7-45
TBIL 总胆红素 11.8 μmol/L - 0.0-21.0
DBIL 直接胆红素 3.1 μmol/L - 0.0-8.0
TP 总蛋白 71.2 g/L - 65.0-85.0
ALB 白蛋白 43.5 g/L - 40.0-55.0
BUN 尿素 4.6 mmol/L - 2.6-7.5
CREA 肌酐 58 μmol/L - 41-73
eGFR(CKD-EPI) 估算肾小球滤过率 98.2 mL/min/1.73m² - >90.0
GLU 葡萄糖 5.1 mmol/L - 3.9-6.1
TC 总胆固醇 4.72 mmol/L - 0.00-5.18
TG 甘油三酯 1.08 mmol/L - 0.00-1.70
HDL-C 高密度脂蛋白胆固醇 1.46 mmol/L - 1.04-1.55
LDL-C 低密度脂蛋白胆固醇 2.61 mmol/L - 0.00-3.37
Ca 钙 2.31 mmol/L - 2.11-2.52
FER 铁蛋白 4.1 ng/mL LL 13.0-150.0`;

export const testResults = testLines.split('\n').map(line => {
  const [englishName, projectName, resultValue, unit, tips, rangeValue] = line.split(' ');
  return { englishName, projectName, resultValue, unit, tips: tips === '-' ? '' : tips, rangeValue };
});

const drugLines = `奥美拉唑肠溶胶囊 20mg*14粒 胶囊剂 20 mg 每日一次 14 早餐前口服 1 盒 18.6 甲类
铝碳酸镁咀嚼片 0.5g*20片 咀嚼片 1 g 每日三次 14 餐后嚼服 4 盒 22.35 乙类
莫沙必利分散片 5mg*24片 分散片 5 mg 每日三次 7 餐前口服 1 盒 31.2 乙类
双歧杆菌三联活菌肠溶胶囊 0.21g*36粒 胶囊剂 0.42 g 每日二次 7 温水送服 1 盒 45 乙类
制霉菌素片 50万单位*100片 片剂 1000000 单位 每12小时1次 7 口服 1 瓶 36.8 甲类
维生素C片 0.1g*100片 片剂 0.1 g 每日三次 30 口服 1 瓶 4.5 甲类
复方谷氨酰胺肠溶胶囊 0.2g*24粒 胶囊剂 0.4 g 每日三次 14 口服 2 盒 39.9 自费`;

export const drugs = drugLines.split('\n').map((line, index) => {
  const [
    drugName,
    drugStandard,
    drugDosageForm,
    drugDose,
    unit,
    frequency,
    days,
    drugUsage,
    quantity,
    pack,
    price,
    cost,
  ] = line.split(' ');
  return {
    drugName,
    drugStandard,
    drugSpec: drugStandard,
    drugDosageForm,
    drugDose,
    baseunit: unit,
    drugDoseUnit: unit,
    drugFrequency: frequency,
    drugFrequencyDesc: frequency,
    medicationDays: days,
    drugDays: days,
    drugUsage,
    drugQuantity: quantity,
    drugQuantityBaseunit: pack,
    drugUnitPrice: price,
    totalCost: Number((Number(price) * Number(quantity)).toFixed(2)),
    costType: cost,
    drugHealthCategory: cost,
    drugCode: `D${index + 1}`,
    diagnosis: '',
    remark: '',
  };
});

const herbLines = `黄芪 15 水煎服，每日一剂，分两次温服
党参 12
炒白术 12
茯苓 15
炙甘草 6
桂枝 9
炒白芍 18
制附子 6 先煎60分钟
陈皮 9
姜半夏 9
砂仁 6 后下
木香 6
炒麦芽 15
大枣 10`;

export const herbs = herbLines.split('\n').map((line, index) => {
  const [drugName, amount, drugUsage = '水煎服，每日一剂，分两次温服'] = line.split(' ');
  return {
    drugName,
    drugStandard: '饮片/g',
    drugDose: amount,
    drugQuantity: amount,
    baseunit: 'g',
    drugDoseUnit: 'g',
    drugQuantityBaseunit: 'g',
    drugFrequency: '2',
    medicationDays: '7',
    drugDays: '7',
    drugUsage,
    drugUnitPrice: '0.32',
    totalCost: Number((Number(amount) * 0.32).toFixed(2)),
    drugCode: `H${index + 1}`,
  };
});

/** Tests and examinations ordered by a doctor. */
export const requestedTests = [
  { itemname: '上腹部彩超', amount: 1, sampleitem: '', totalPrice: 120 },
  { itemname: '幽门螺杆菌呼气试验', amount: 1, sampleitem: '呼出气体', totalPrice: 160 },
  { itemname: '血常规', amount: 1, sampleitem: '静脉血', totalPrice: 20 },
];
