// The stand-in hospital's medication guides. Each has six parts separated by "|": purpose, timing, precautions, side
// effects, interactions and storage.

const refrigeratedStorage = '冷藏于2–8°C，不可冷冻；正在使用的可在室温下放四周。';
const dryStorage = '遮光、密封，放在25°C以下的干燥处。';
const lowBloodSugarWarning = '吃饭不规律、运动增多时容易低血糖：随身带糖，出现心慌、出汗时立即进食。';
const insulinGuide = (instructions: string) =>
  `降低血糖。|${instructions}|${lowBloodSugarWarning}|注射部位红肿、硬结，请每次换一个位置。|饮酒和某些降压药会影响血糖，请告诉医生。|${refrigeratedStorage}`;

const guides: Readonly<Record<string, string>> = {
  奥美拉唑肠溶胶囊: `抑制胃酸分泌，缓解反酸和上腹痛。|每日早餐前服1粒。整粒吞服，不可嚼碎或打开胶囊。|正在服用抗血小板药物的患者，请先告诉医生。|头痛、腹泻、恶心。|与氯吡格雷同服会减弱后者的作用。|${dryStorage}`,
  铝碳酸镁咀嚼片:
    '中和胃酸，用于胃酸过多、反酸和慢性胃炎。|每日三次，餐后1小时嚼服。|症状持续两周不缓解，请复诊。||与其他药物至少间隔1小时服用。|密封保存。',
  莫沙必利分散片: `促进胃肠蠕动，缓解腹胀和早饱。|每日三次，餐前服用。|服用两周后症状没有改善，请复诊。|腹泻、口干。|与抗胆碱药同服会减弱作用。|${dryStorage}`,
  双歧杆菌三联活菌肠溶胶囊: `调节肠道菌群，用于腹泻和便秘。|每日二次，餐后半小时温水送服。|水温不要超过40°C。||与抗菌药至少间隔2小时服用。|${refrigeratedStorage}`,
  阿司匹林肠溶片: `预防血栓，减少心肌梗死的复发。|每日早餐前服1片，整片吞服。|手术或拔牙前请先告诉医生，不要自行停药。|黑便、牙龈出血或皮肤瘀斑，请尽快就医。|与布洛芬等止痛药同服容易出血。|${dryStorage}`,
  硫酸氢氯吡格雷片: `防止支架内形成血栓。|每日固定时间服1片，与进餐无关。|支架术后不可自行停药。|鼻出血、皮肤瘀斑，请联系医生。|不要与奥美拉唑同服，需要护胃请问医生。|${dryStorage}`,
  阿托伐他汀钙片: `降低血脂，稳定血管斑块。|每晚服1片。|按医生要求复查肝功能和血脂。|肌肉酸痛、乏力或尿色加深，请停药并就医。|不要同时大量饮用西柚汁。|${dryStorage}`,
  硝酸甘油片:
    '缓解心绞痛发作。|胸痛时舌下含服1片，5分钟不缓解立即拨打120。|坐着含服，以免头晕跌倒；药片随身携带，开瓶后六个月更换。|头痛、面部潮红、头晕。|24小时内服过西地那非一类药物的，禁止使用。|放在原装棕色瓶中，避光，不要贴身存放。',
  华法林钠片: `预防和治疗血栓，如深静脉血栓、肺栓塞。|每天固定同一时间服用，如每晚8点|按医生要求定期抽血复查，不要自行加减药量。\n漏服当天想起就补上；第二天才想起，不要加倍。|牙龈或鼻出血、皮肤瘀斑请尽快联系医生；出现黑便、血尿、剧烈头痛，立即就医。|加用任何药物、中成药或保健品前，先问医生或药师。|${dryStorage}`,
  布地奈德福莫特罗吸入粉雾剂: `控制哮喘和慢阻肺，减少发作。|每日早晚各吸入1次。|吸入后用清水漱口并吐出；没有症状也要坚持使用。|声音嘶哑、口腔白斑、心悸。|与某些降压药、滴眼液同用前，先问医生。|旋紧瓶盖，放在干燥处。`,
  阿仑膦酸钠片: `治疗骨质疏松，降低骨折风险。|每周固定一天，清晨空腹用一大杯白水送服。|服后半小时内站立或端坐，不要躺下，也不要进食。|吞咽疼痛、胸骨后灼痛，请停药并就医。|与钙片至少间隔半小时服用。|${dryStorage}`,
  重组甘精胰岛素注射液: insulinGuide('每天固定时间皮下注射一次。'),
  门冬胰岛素30注射液: insulinGuide('早餐和晚餐前即刻皮下注射，注射前轻轻摇匀。'),
  门冬胰岛素注射液: insulinGuide('三餐前即刻皮下注射，注射后10分钟内进餐。'),
  德谷胰岛素注射液: insulinGuide('每天一次皮下注射，尽量在同一时间。'),
  地特胰岛素注射液: insulinGuide('每晚睡前皮下注射一次。'),
  精蛋白重组人胰岛素混合注射液: insulinGuide('早餐和晚餐前半小时皮下注射，注射前轻轻摇匀。'),
  生物合成人胰岛素注射液: insulinGuide('三餐前半小时皮下注射。'),
};

/**
 * Returns a medicine's guide as an object with the platform's field names. Only the start of `drugName` has to match,
 * because the name may end with package details.
 */
export function guideOf(drugName: string) {
  const medicineName = Object.keys(guides).find(name => drugName.startsWith(name)) ?? '';
  const [mainPurpose = '', medicationTime = '', medicationUseNote = '', ...rest] = (
    guides[medicineName] ?? ''
  ).split('|');
  const [typicalAdrPrevention = '', interrelated = '', conditionOfStorage = ''] = rest;
  return {
    drugName,
    ...{ mainPurpose, medicationTime, medicationUseNote },
    ...{ typicalAdrPrevention, interrelated, conditionOfStorage },
    lifeInterrupt: '饮食清淡，规律作息；服药期间感到不适，请及时联系医生。',
  };
}
