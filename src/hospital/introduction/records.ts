import type { ImageSourcePropType } from 'react-native';
import type { Edition } from '../../trelliskit/service/editions';
import type { MapCoordinates } from '../../trelliskit/with-host/places';

/*
 * The content of each hospital's introduction screen. The current entries are examples: each hospital must supply its
 * own data before its edition is published.
 *
 * To add a hospital:
 * - Copy an entry of `introductions`, use the edition's name as the key, and fill in the texts.
 * - Omit optional fields that don't apply. The screen hides the headings of omitted fields.
 * - Enter each map provider's coordinates in decimal degrees. Without coordinates, the user can't open a map app.
 */

export interface PhoneLine {
  label?: string;
  numbers: readonly string[];
  /** A note shown after each number. The note is not dialled. */
  remark?: string;
}

export interface HospitalIntroduction {
  hospitalName: string;
  introduce: string;
  address: string;
  /** The destination name passed to the map app. Defaults to `hospitalName`. */
  destination?: string;
  coordinates?: Required<MapCoordinates>;
  phone?: readonly PhoneLine[];
  email?: readonly string[];
  website?: string;
  /** A picture of the building. Defaults to a generic illustration. */
  hospitalImage?: ImageSourcePropType;
  /** A map of the area. Defaults to a generic illustration if `coordinates` is set. */
  mapImage?: ImageSourcePropType;
}

const introductionText = (name: string) =>
  [
    '本页为示例内容，非医院真实信息。',
    `${name}是一所集医疗、教学、科研、预防和康复于一体的综合医院，设有门诊、急诊和住院部。`,
    '医院设有胸痛中心、卒中中心和创伤中心，急诊24小时开放。',
    '门诊大楼一层设综合服务台，为老年人和行动不便的患者提供轮椅、陪诊和代办手续。',
    '医院开展日间手术、多学科会诊和出院后随访，让患者少跑路、看好病。',
  ]
    .map(paragraph => `　　${paragraph}`)
    .join('\n\n');

/**
 * An example location, with separate coordinates for each map provider. The providers' coordinates for one place can
 * differ by hundreds of metres.
 */
const exampleCoordinates: Required<MapCoordinates> = {
  baiduLatitude: '30.279995',
  baiduLongitude: '120.161613',
  amapLatitude: '30.274085',
  amapLongitude: '120.155070',
  tencentLatitude: '30.274102',
  tencentLongitude: '120.155093',
};

const createExampleRecord = (hospitalName: string): HospitalIntroduction => ({
  hospitalName,
  introduce: introductionText(hospitalName),
  address: '东岭省云溪市城东区春和街道云栖路66号',
  coordinates: exampleCoordinates,
});

/** A placeholder phone number. Its area code is unassigned, so dialling it reaches nobody. */
const UNASSIGNED_NUMBER = '0000-0000000';
const examplePhoneLines: readonly PhoneLine[] = [{ numbers: [UNASSIGNED_NUMBER] }];

export const introductions: { [E in Edition]?: HospitalIntroduction } = {
  RUVEM: createExampleRecord('RUVEM医院'),
  TIGAM: {
    ...createExampleRecord('TIGAM医院'),
    phone: [{ numbers: [UNASSIGNED_NUMBER], remark: '(查号)' }],
    website: 'https://www.tigam.example',
  },
  PELOV: createExampleRecord('PELOV医院'),
  SAVIK: {
    ...createExampleRecord('SAVIK医院'),
    address: '本部：东岭省云溪市城东区春和街道云栖路66号\n东院区：东岭省云溪市城东区松风路8号',
    website: 'https://www.savik.example',
  },
  LOPAN: createExampleRecord('LOPAN医院'),
  VEKOR: createExampleRecord('VEKOR医院'),
  OLVEN: {
    ...createExampleRecord('OLVEN医院'),
    coordinates: undefined,
    phone: [...examplePhoneLines, { numbers: ['0000-0000001'], remark: '(投诉服务热线)' }],
    website: 'https://www.olven.example',
  },
  QUNOR: {
    ...createExampleRecord('QUNOR医院'),
    phone: [
      { label: '咨询电话：', numbers: ['58302719', '57283046', '52947318'] },
      { label: 'QUNOR120分中心电话：', numbers: ['53819062', '54726391'] },
      { label: '预约挂号电话：', numbers: ['114'] },
    ],
    website: 'https://www.qunor.example',
  },
  DORAV: {
    ...createExampleRecord('DORAV医院'),
    phone: [
      { label: '西院急诊室：', numbers: ['36192058'] },
      { label: '东院急诊室：', numbers: ['34718265'] },
      { label: 'DORAV急诊室：', numbers: ['32956481'] },
      { label: 'DORAV医疗点：', numbers: ['39025873'] },
      { label: '大学生医保办：', numbers: ['35610427'] },
    ],
    website: 'https://www.dorav.example',
  },
  KOVIL: { ...createExampleRecord('KOVIL医院'), phone: examplePhoneLines },
  KILEP: createExampleRecord('KILEP互联网医院'),
  VOMAR: {
    ...createExampleRecord('VOMAR医院'),
    phone: examplePhoneLines,
    website: 'https://www.vomar.example',
  },
  PAVEK: {
    ...createExampleRecord('PAVEK医院'),
    phone: examplePhoneLines,
    email: ['fuwu@pavek.example'],
    website: 'https://www.pavek.example',
  },
};
