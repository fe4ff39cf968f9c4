import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { StyleSheet, View } from 'react-native';
import { FormGroup, FormRow } from '../../trelliskit/form';
import { ListSheet } from '../../trelliskit/overlay/pickers';
import { textOf } from '../../trelliskit/rules/json';
import { amountOf, formatMoney, formatPrice, priceText, withCents } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import { Facts } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { basicsPrice, type NursingServiceInfo } from '../service';
import { formTotal, type HomeVisitForm, type OptionalConsumablesChoice } from './order';

interface FeesProps {
  care: NursingServiceInfo;
  form: HomeVisitForm;
}

interface FeeRowsProps extends FeesProps {
  choose(options: OptionalConsumablesChoice): void;
}

/**
 * Shows the form's three fee rows. The rows for basic consumables and for procedures each open a breakdown. The row for
 * optional consumables lets the user choose them.
 */
export function FeeRows({ care, form: { options }, choose }: FeeRowsProps) {
  const navigate = useNavigate();
  return (
    <FormGroup>
      <FormRow
        label="基础护理耗材包"
        kind="amount"
        value={formatMoney(basicsPrice(care) || undefined)}
        onPress={() => navigate('ChooseBasicPackagePage', { item: care, basicPrice: basicsPrice(care) })}
      />
      <FormRow
        label="操作技术费"
        kind="amount"
        value={formatPrice(care.price)}
        onPress={() => navigate('CostConsumablesPackagePage', { item: care })}
      />
      <FormRow
        label="拓展护理耗材包"
        kind="amount"
        value={options && formatMoney(options.totalPrice)}
        onPress={() =>
          navigate('ChooseConsumablesPackagePage', {
            item: care,
            consumableArr: options?.consumableArr ?? [],
            callBack: choose,
          })
        }
      />
    </FormGroup>
  );
}

/** Shows the running total next to the submit button. Tapping the total opens a breakdown. */
export function FeesFoot({ care, form, submit }: FeesProps & { submit(): void }) {
  const { showSheet } = useService();
  const sum = formatMoney(formTotal(care, form));
  const showFees = () => showSheet(close => <FeesSheet care={care} form={form} close={close} />);
  return (
    <View style={styles.foot}>
      <Pressable
        style={styles.sum}
        onPress={() => void showFees()}
        accessibilityRole="button"
        accessibilityLabel={`${sum} 费用明细`}
      >
        <Text style={styles.amount}>{sum || '--'}</Text>
        <View style={styles.explain}>
          <Text style={styles.explainText}>费用明细</Text>
          <ChevronUp size={14} color={colors.tertiaryText} />
        </View>
      </Pressable>
      <View style={styles.next}>
        <Button text="提交申请" kind="main" wide onPress={submit} />
      </View>
    </View>
  );
}

/** Shows the fees that make up the total. Also lists the nurse's travel fee, which the total excludes. */
function FeesSheet({ care, form, close }: FeesProps & { close(): void }) {
  const { primary } = usePalette();
  const { options, address } = form;
  const traffic = textOf(address?.trafficFree);
  return (
    <ListSheet title="·费用明细" onClose={close}>
      <View style={styles.fees}>
        <Facts
          kind="ends"
          facts={[
            ['出诊费：', priceText(care.visitPrice)],
            ['操作技术费：', priceText(care.price)],
            ['基础护理耗材：', withCents(basicsPrice(care))],
            ['拓展护理耗材：', withCents(options?.totalPrice)],
            ['护士往返交通费用：', amountOf(traffic) ? priceText(traffic) : ''],
          ]}
        />
        <Text style={styles.note}>·注：护士往返交通费需要与实际为准，与护士进行线下结算</Text>
      </View>
      <View style={styles.total}>
        <Text>总计：</Text>
        <Text style={[styles.amount, { color: primary }]}>{formatMoney(formTotal(care, form)) || '--'}</Text>
      </View>
    </ListSheet>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  sum: { flexShrink: 1, minHeight: 44, justifyContent: 'center' },
  amount: { fontSize: 20, lineHeight: 26, fontWeight: 'bold' },
  explain: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  explainText: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  next: { flexGrow: 1, marginLeft: 'auto', maxWidth: 220 },
  fees: { padding: 16, paddingTop: 4, gap: 4 },
  note: { fontSize: 13, lineHeight: 20, color: colors.warning },
  total: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 16,
    backgroundColor: colors.page,
  },
});
