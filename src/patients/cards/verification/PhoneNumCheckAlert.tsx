import { useState } from 'react';
import { Keyboard, KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { extractMobile } from '../../../trelliskit/rules/text';
import { Button, ButtonRow } from '../../../trelliskit/views';
import { Text, TextInput } from '../../../trelliskit/views/text';
import { colors, themedStyles } from '../../../trelliskit/views/theme';

const WRONG_NUMBER_MESSAGE =
  '手机号错误，请检查后重试。若原预留手机号已停用，请携带证件到挂号室变更预留手机号后绑定。';

/**
 * Checks that the user knows the phone number `mobile`, which the screen shows with some digits hidden. Calls
 * `onClose(true)` when the user submits the correct full number.
 */
export function PhoneNumCheckAlert({
  mobile,
  onClose,
}: {
  mobile: string;
  onClose(isConfirmed?: boolean): void;
}) {
  const [input, setInput] = useState('');
  const [error, setError] = useState('');
  const themed = useAlertStyles();
  const checkNumber = () => {
    if (!input) return setError('请输入手机号');
    if (input !== mobile) return setError(WRONG_NUMBER_MESSAGE);
    Keyboard.dismiss();
    onClose(true);
  };
  return (
    <KeyboardAvoidingView behavior="padding" style={themed.frame} pointerEvents="box-none">
      <View style={themed.card}>
        <Text style={themed.title}>院内预留手机号校验</Text>
        <Text style={themed.text}>请补充所选手机号完整号码</Text>
        <View style={themed.row}>
          <Text style={themed.label}>手机号</Text>
          <TextInput
            style={themed.input}
            accessibilityLabel="手机号"
            placeholder="请输入手机号"
            keyboardType="phone-pad"
            autoFocus
            value={input}
            onChangeText={text => {
              setInput(extractMobile(text));
              setError('');
            }}
          />
        </View>
        {!!error && (
          <Text style={themed.error} accessibilityRole="alert">
            {error}
          </Text>
        )}
        <ButtonRow>
          <Button text="取消" onPress={() => onClose()} />
          <Button text="确定" kind="main" onPress={checkNumber} />
        </ButtonRow>
      </View>
    </KeyboardAvoidingView>
  );
}

const useAlertStyles = themedStyles(() => ({
  frame: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  card: { width: 295, padding: 20, gap: 12, borderRadius: 14, backgroundColor: colors.card },
  title: { fontSize: 18, fontWeight: 'bold', textAlign: 'center' },
  text: { color: colors.secondaryText, textAlign: 'center' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.page,
  },
  label: { color: colors.secondaryText },
  error: { fontSize: 14, lineHeight: 20, color: colors.error },
  input: { flex: 1, minWidth: 0, height: 44 },
}));
