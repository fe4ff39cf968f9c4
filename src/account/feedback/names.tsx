// Feedback components and helpers under their established names, kept for compatibility. No screen imports this file.
import { useState } from 'react';
import { Dimensions } from 'react-native';
import { FormRow } from '../../trelliskit/form';
import { MemberUtils, Utils } from '../../trelliskit/names/utils';
import { pickOption } from '../../trelliskit/overlay/pickers';
import { scaleDownPhoto } from '../../trelliskit/photos';
import type { Result } from '../../trelliskit/request';
import { dayOf, dayText, twoDigits } from '../../trelliskit/rules/dates';
import { type Service, useService } from '../../trelliskit/service';
import { ProtocolTemplateService } from '../../trelliskit/service/protocolTemplate';
import { digestOf } from '../settings/accountStore';
import { type BoundCard, loadBoundCards } from './boundCards';

export { TigamHelp } from './tigamHelp';

const cardTypes = ['请选择', '就诊卡', '社保卡', '健康卡', '区域就诊卡', '身份证', '体验卡'].map(
  (cardName, index) => ({
    cardName,
    cardId: index ? String(index) : '',
  }),
);

interface CardTypeDropdownProps {
  /** The text shown before a card type is selected. Despite its name, this prop selects no card type. */
  defaultValue?: string;
  dataSource?: typeof cardTypes;
  onSelect(cardName: string, cardId: string): void;
}

export function CardTypeDropdown({
  defaultValue = '卡类型',
  dataSource = cardTypes,
  onSelect,
}: CardTypeDropdownProps) {
  const service = useService();
  const [value, setValue] = useState(defaultValue);
  const openCardTypePicker = async () => {
    const cardTypeOptions = dataSource.map(type => ({ label: type.cardName, value: type }));
    const selected = await pickOption(service, cardTypeOptions, undefined, '卡类型');
    if (!selected) return;
    setValue(selected.cardName);
    onSelect(selected.cardName, selected.cardId);
  };
  return <FormRow label="卡类型" value={value} onPress={openCardTypePicker} kind="dropDown" />;
}

export const MemberCardListService = {
  /** Loads the account's bound cards. Despite its name, this function loads no protocol template. */
  getUserProtocolTemplate: async (service: Service, callback?: (result: Result<BoundCard[]>) => void) =>
    callback?.(await loadBoundCards(service)),
  confirmUserProtocolTemplate: (service: Service, informedTemplateId: string) =>
    void ProtocolTemplateService.confirmUserProtocolTemplate(service, { informedTemplateId, content: '' }),
  _getTemplateCode: ({ launchText }: Service) => `${launchText('serviceCode') || '10049'}_1`,
};

const ALLOWED_CHARACTERS =
  /^[\s!-~\u4E00-\u9FA5。？！，、；：“”‘’（）《》〈〉【】『』「」﹃﹄〔〕…—～﹏￥]+$/;

export const FeedbackUtils = {
  isEmojiCharacterInString: Utils.isEmojiCharacterInString,
  isArray: Utils.isArray,
  time2string: Utils.time2string,
  getSignParamsWithApiParams: Utils.getSignParamsWithApiParams,
  isNull: MemberUtils.isNull,
  isTextEmpty: MemberUtils.isTextEmpty,
  isPoneAvailable: MemberUtils.isPhoneAvailable,
  getMd5: digestOf,
  getBaseParams: scaleDownPhoto,
  getCurrentTimeStr() {
    const now = new Date();
    const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
    return `${dayText(dayOf(now))}  ${time.map(twoDigits).join(':')}`;
  },
  isObjNull: (record: object) => Object.keys(record).length === 0,
  /**
   * Returns true if the text is empty or contains a character that is not allowed. The allowed characters are printable
   * ASCII, white space, Chinese characters and common Chinese punctuation.
   */
  checkSpecialChar: (text: string) => !ALLOWED_CHARACTERS.test(text),
  scale: (size: number) => (size * Dimensions.get('window').width) / 375,
};
