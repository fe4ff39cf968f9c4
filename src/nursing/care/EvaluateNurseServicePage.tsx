import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Field, FormGroup, FormPage, SubmitButton, useFormErrors } from '../../trelliskit/form';
import { TextBox } from '../../trelliskit/form/textBox';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { hasEmoji } from '../../trelliskit/rules/text';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Pressable } from '../../trelliskit/views/pressable';
import { Stars } from '../../trelliskit/views/stars';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { nursingOperations } from '../operations';
import { canBeRated, loadOrder } from './order';

const praises = ['态度好', '经验丰富', '沟通耐心', '水平高'];

const EMPTY_REVIEW_ERROR = '评价不能为空';

export function EvaluateNurseServicePage({ route }: ScreenProps<'EvaluateNurseServicePage'>) {
  const { service, launch, send, showError, busy, toast } = useService();
  const { params: order } = route.params;
  const closeScreen = useCloseScreen();
  const { primary, tint } = usePalette();
  const [score, setScore] = useState(0);
  const [selectedPraises, setSelectedPraises] = useState<readonly string[]>([]);
  const [comment, setComment] = useState('');
  const errors = useFormErrors({ score, content: [selectedPraises, comment] });
  const hasInput = !!(score || selectedPraises.length || comment);
  useHeader({ title: '评价', leaveWarning: hasInput && UNSAVED_WARNING });

  const checkIfRated = async () => {
    const result = await busy(loadOrder(service, order.orderId));
    return result.ok && !!result.data && !canBeRated(result.data);
  };
  const submit = useSubmit(async () => {
    const contentAttach = praises.filter(praise => selectedPraises.includes(praise)).join('，');
    const content = [contentAttach, comment].filter(Boolean).join('，');
    const hasErrors = errors.showAny([
      ['score', !score, EMPTY_REVIEW_ERROR],
      ['content', !content, EMPTY_REVIEW_ERROR],
      ['content', hasEmoji(content), '评价内容不能包含表情符'],
    ]);
    if (hasErrors) return;
    const { hospitalNo, userId } = launch;
    const fields = {
      content,
      contentAttach,
      hospitalNo,
      remarkObjId: order.orderId,
      remarkPersonId: userId,
      remarkPersonName: order.patientName,
      remarkPersonType: '1',
      remarkedPersonId: order.nurseId,
      remarkedPersonName: order.nurseName,
      remarkedPersonType: '2',
      score,
      serviceCode: '10054',
      userId,
    };
    const result = await send(nursingOperations.Submitevaluate, fields);
    const isSubmitted = result.ok || (isOutcomeUnknown(result) && (await checkIfRated()));
    if (!isSubmitted) return showError(result);
    toast('评价成功');
    closeScreen();
  });
  return (
    <FormPage footer={<SubmitButton text="提交" onPress={submit} />}>
      <FormGroup>
        <View>
          <View style={styles.rating}>
            <Text style={styles.title}>请你对护士本次服务做出评价吧</Text>
            <Field error={errors.get('score')}>
              <Stars score={score} onSelect={setScore} />
            </Field>
            <View style={styles.praises}>
              {praises.map(praise => {
                const checked = selectedPraises.includes(praise);
                return (
                  <Pressable
                    key={praise}
                    style={[styles.praise, checked && { borderColor: primary, backgroundColor: tint }]}
                    onPress={() =>
                      setSelectedPraises(
                        checked
                          ? selectedPraises.filter(selectedPraise => selectedPraise !== praise)
                          : [...selectedPraises, praise],
                      )
                    }
                    accessibilityRole="checkbox"
                    accessibilityState={{ checked }}
                  >
                    <Text style={checked && { color: primary, fontWeight: '600' }}>{praise}</Text>
                  </Pressable>
                );
              })}
            </View>
          </View>
          <TextBox
            label="评价内容"
            placeholder="更多想对护士说的话…"
            hasGreyBackground
            max={140}
            tooLongMessage="评价内容不能超过140个字符！"
            value={comment}
            onChange={setComment}
            error={errors.get('content')}
          />
        </View>
      </FormGroup>
    </FormPage>
  );
}

const styles = StyleSheet.create({
  rating: { gap: 16, paddingTop: 24, paddingBottom: 4 },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  praises: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  praise: {
    flexGrow: 1,
    flexBasis: '40%',
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: colors.border,
  },
});
