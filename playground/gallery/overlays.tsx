import { pickArea } from '../../src/trelliskit/form/areaPicker';
import { pickAction } from '../../src/trelliskit/overlay/actions';
import { pickOption } from '../../src/trelliskit/overlay/pickers';
import { pickDate, pickDateTime, pickWheelValues } from '../../src/trelliskit/overlay/wheels';
import type { GalleryExample } from './example';

const idTypes = [
  '居民身份证',
  '护照',
  '港澳居民来往内地通行证',
  '台湾居民来往内地通行证',
  '外国人永久居留证',
];
const options = idTypes.map(label => ({ label, value: label }));
const degrees = Array.from({ length: 15 }, (_, i) => String(30 + i));
const tenths = Array.from({ length: 10 }, (_, i) => `.${i}`);
const terms = '您提交的资料仅用于本次就诊建档，医院会按照隐私政策保存和使用。'.repeat(30);

export const overlayExamples: Record<string, GalleryExample> = {
  ask: {
    title: '询问',
    open: ({ showDialog }) =>
      showDialog({ title: '提示', text: '您还未绑卡，请先绑卡', buttons: ['取消', '立即绑卡'] }),
  },
  tell: {
    title: '告知',
    open: ({ showDialog }) => showDialog({ text: '该服务暂未开放', buttons: ['确定'] }),
  },
  choices: {
    title: '三个选择',
    open: ({ showDialog }) =>
      showDialog({ title: '选择图片', text: '请选择图片的来源', buttons: ['取消', '从相册选择', '拍照'] }),
  },
  terms: {
    title: '很长的说明',
    open: ({ showDialog }) => showDialog({ title: '知情同意书', text: terms, buttons: ['不同意', '同意'] }),
  },
  toast: { title: '短消息', open: ({ toast }) => toast('绑卡成功!', { duration: 600000 }) },
  longToast: {
    title: '较长的短消息',
    open: ({ toast }) =>
      toast('该成员已有 5 张医疗卡，如需绑定新卡，请先解绑一张旧卡。', { duration: 600000 }),
  },
  busy: { title: '正在处理', open: ({ showBusy }) => showBusy() },
  busyText: {
    title: '正在处理，带文字',
    open: ({ showBusy }) => showBusy('正在生成彩色PDF，请稍候'),
  },
  actions: {
    title: '选一件事',
    open: service => pickAction(service, ['拍照', '相册图片'], { title: '请选择图片来源' }),
  },
  one: { title: '单选', open: service => pickOption(service, options, idTypes[2], '证件类型') },
  date: { title: '日期', open: service => pickDate(service, '1992-03-14', '出生日期') },
  time: {
    title: '日期与时间',
    open: service => pickDateTime(service, '2026-12-20 07:40', '测量时间'),
  },
  timeSteps: {
    title: '明天起的时间',
    open: service =>
      pickDateTime(service, undefined, '服务时间', {
        earliest: '2026-12-31 21:58',
        latest: '2027-12-31',
        step: 5,
      }),
  },
  wheels: {
    title: '几列数值',
    open: service => pickWheelValues(service, [degrees, tenths], ['36', '.5'], '体温'),
  },
  area: { title: '地区', open: service => pickArea(service) },
  areaAgain: {
    title: '地区，已选过',
    open: service =>
      pickArea(service, {
        province: { areaCode: '14', areaName: '新疆维吾尔自治区' },
        city: { areaCode: '1411', areaName: '巴音郭楞蒙古自治州' },
        district: { areaCode: '141110', areaName: '库尔勒市' },
      }),
  },
};
