import { type Ref, useImperativeHandle, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View, type ViewProps } from 'react-native';
import { FormRow, YesNoRow } from '../form';
import { pickOption } from '../overlay/pickers';
import { useService } from '../service';
import { useTimer } from '../service/hooks';
import { formatTimeLeft } from '../views/countdown';
import { Text } from '../views/text';

// Each component in this file has a simpler alternative in the kit: `Countdown` for `CountdownText`, `YesNoRow` for
// `YesNoSelector`, and `pickOption` for `PayModeModal`.

interface CountdownTextProps extends Pick<ViewProps, 'style'> {
  /** The number of seconds to count down from. Changes after mounting are ignored. */
  Second: number;
  /** Called every second with the number of seconds left. */
  callBack?(secondsLeft: number): void;
  startContent?: string;
  endContent?: string;
  textColor?: string;
  otherTextColor?: string;
  fontSize?: number;
  imgSource?: ImageSourcePropType;
}

export function CountdownText({
  Second,
  callBack,
  startContent,
  endContent,
  textColor = '#333333',
  otherTextColor = '#FFFFFF',
  fontSize = 14,
  imgSource,
  style,
}: CountdownTextProps) {
  const [{ initialSeconds, secondsLeft }, setCountdown] = useState({
    initialSeconds: Second,
    secondsLeft: Second,
  });
  const tick = () => {
    setCountdown({ initialSeconds, secondsLeft: secondsLeft - 1 });
    callBack?.(secondsLeft - 1);
  };
  // `secondsLeft === initialSeconds` makes the timer tick at least once. A countdown that starts at zero therefore
  // calls `callBack` once, with -1.
  useTimer(tick, secondsLeft > 0 || secondsLeft === initialSeconds ? 1000 : undefined, secondsLeft);
  return (
    <View style={[styles.row, style]}>
      {imgSource && <Image source={imgSource} style={styles.picture} />}
      <Text style={{ fontSize, color: otherTextColor }} numberOfLines={1}>
        {startContent || '视频问诊将在'}
        <Text style={{ fontSize, color: textColor }}>{formatTimeLeft(secondsLeft)}</Text>
        {endContent || '后自动结束'}
      </Text>
    </View>
  );
}

interface YesNoSelectorProps {
  /** The question, which is shown as the row's label. Despite its name, this prop is not a default answer. */
  defaultValue?: string;
  /** The initial answer: "1" for yes, anything else for no. */
  typeNum?: string;
  /** "1" makes the row read-only. */
  isChoosed?: string;
  typeSelectedAction?(index: number, answer: string): void;
}

const answers = ['是', '否'];

export function YesNoSelector({
  defaultValue = '',
  typeNum,
  isChoosed,
  typeSelectedAction,
}: YesNoSelectorProps) {
  const [selected, setSelected] = useState(typeNum === '1' ? '1' : '0');
  const indexOfAnswer = (answer: string) => (answer === '1' ? 0 : 1);
  if (isChoosed === '1') return <FormRow label={defaultValue} value={answers[indexOfAnswer(selected)]} />;
  const selectAnswer = (answer: string) => {
    setSelected(answer);
    typeSelectedAction?.(indexOfAnswer(answer), answers[indexOfAnswer(answer)] ?? '');
  };
  return <YesNoRow label={defaultValue} selected={selected} onSelect={selectAnswer} />;
}

export interface PayModeHandle {
  show(isAliPay?: boolean): void;
  hide(): void;
}

interface PayModeModalProps {
  alertTitle?: string;
  isAliPay?: boolean;
  defaultValue?: string;
  /**
   * Called when the user picks a payment method. `index` is 0 for Alipay or 1 for WeChat Pay. `value` is always the
   * `defaultValue` prop.
   */
  onSelect?(index: number, value: string): void;
  ref?: Ref<PayModeHandle>;
}

const paymentOptions = ['支付宝', '微信支付'].map((label, value) => ({ label, value }));

/**
 * Offers the payment methods in a bottom sheet. The component renders nothing itself: call `show` on its ref to open
 * the sheet.
 */
export function PayModeModal({ alertTitle, isAliPay, defaultValue = '', onSelect, ref }: PayModeModalProps) {
  const { service, dismissModals } = useService();
  useImperativeHandle(ref, () => ({
    async show(isAliPaySelected = isAliPay) {
      const selected = await pickOption(service, paymentOptions, isAliPaySelected ? 0 : 1, alertTitle);
      if (selected !== undefined) onSelect?.(selected, defaultValue);
    },
    hide: dismissModals,
  }));
  return null;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  picture: { width: 14, height: 18 },
});
