import { StyleSheet, View } from 'react-native';
import { FormGroup, FormPage } from '../../trelliskit/form';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { EditableFormParams } from '..';
import { OriginalPage } from '../registration';
import { type FormItem, type FormName, forms } from './items';
import { PatientCard } from './PatientCard';
import { Question } from './questions';
import { StoredForm } from './StoredForm';
import { InsertType } from './send';
import { useRegistrationForm } from './useRegistrationForm';

/**
 * The registration step that asks for additional patient details, such as the phone number. If the route has a
 * `firstVisitId`, the screen shows that stored registration read-only.
 */
export function RegistrationForm({ route: { name, params } }: ScreenProps<FormName>) {
  return 'firstVisitId' in params ? (
    <StoredForm form={name} firstVisitId={params.firstVisitId} />
  ) : (
    <EditableForm form={name} {...params} />
  );
}

function EditableForm({ form, ...formParams }: EditableFormParams & { form: FormName }) {
  const { registration, info, draft } = formParams;
  const { config, origin } = registration;
  const formState = useRegistrationForm(form, formParams);
  const { submit, deleteDraft } = formState;
  const { remarks, isGeneric } = forms[form];
  const canSaveDraft =
    origin === OriginalPage.FirstVisitRegistration && (isGeneric || config.saveTemporarilyFlag);
  return (
    <FormPage
      footer={
        <ButtonRow>
          {canSaveDraft && <Button text="暂存" wide onPress={() => submit(InsertType.Store)} />}
          <Button text="提交" kind="main" wide onPress={() => submit(InsertType.Commit)} />
        </ButtonRow>
      }
    >
      <PatientCard
        name={info.patientName}
        sex={info.sex}
        number={info.identityCard}
        address={info.familyAddress}
      />
      {groupIntoCards(formState.items).map(cardItems => (
        <FormGroup key={cardItems[0]}>
          {cardItems.map(item => (
            <Question key={item} form={form} item={item} formState={formState} />
          ))}
        </FormGroup>
      ))}
      {remarks && (
        <View style={styles.remarks}>
          <Text style={styles.heading}>注意事项</Text>
          {remarks.map((remark, index) => (
            <Text key={remark} style={styles.remark}>{`${index + 1}. ${remark}`}</Text>
          ))}
        </View>
      )}
      {draft && <Button text="删除此次填报" kind="danger" onPress={deleteDraft} />}
    </FormPage>
  );
}

const singleLineItems: readonly FormItem[] = ['nation', 'profession', 'marriage'];
/** Groups the questions into cards. Consecutive single-line questions share a card. */
function groupIntoCards(items: readonly FormItem[]): FormItem[][] {
  const cards: FormItem[][] = [];
  for (const item of items) {
    const lastCard = cards.at(-1);
    const canShareCard = lastCard && [...lastCard, item].every(other => singleLineItems.includes(other));
    if (canShareCard) lastCard.push(item);
    else cards.push([item]);
  }
  return cards;
}

const styles = StyleSheet.create({
  remark: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  remarks: { gap: 12, paddingHorizontal: 4 },
  heading: { fontSize: 15, lineHeight: 22, fontWeight: '600' },
});
