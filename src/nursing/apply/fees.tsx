import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { StyleSheet, View } from 'react-native';
import { FormGroup, FormRow } from '../../trelliskit/form';
import { ListSheet } from '../../trelliskit/overlay/pickers';
import { textOf } from '../../trelliskit/rules/json';
import { amountOf, formatMoney, formatPrice, withCents } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import { Facts } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { basicPackagePriceOf, type NursingServiceInfo } from '../service';
import { calculateTotal, type HomeVisitForm, type OptionalConsumablesChoice } from './order';

const UNKNOWN_AMOUNT = '--';

interface FeesProps {
  nursingService: NursingServiceInfo;
  form: HomeVisitForm;
}

interface FeeRowsProps extends FeesProps {
  onSelectConsumables(selection: OptionalConsumablesChoice): void;
}

/**
 * Shows the form's three fee rows. The rows for basic consumables and for procedures each open a breakdown. The row for
 * optional consumables lets the user choose them.
 */
export function FeeRows({
  nursingService,
  form: { optionalConsumables },
  onSelectConsumables,
}: FeeRowsProps) {
  const navigate = useNavigate();
  return (
    <FormGroup>
      <FormRow
        label="基础护理耗材包"
        kind="amount"
        value={formatMoney(basicPackagePriceOf(nursingService)) || UNKNOWN_AMOUNT}
        onPress={() =>
          navigate('ChooseBasicPackagePage', {
            item: nursingService,
            basicPrice: basicPackagePriceOf(nursingService),
          })
        }
      />
      <FormRow
        label="操作技术费"
        kind="amount"
        value={formatPrice(nursingService.price) || UNKNOWN_AMOUNT}
        onPress={() => navigate('CostConsumablesPackagePage', { item: nursingService })}
      />
      <FormRow
        label="拓展护理耗材包"
        kind="amount"
        value={optionalConsumables && (formatMoney(optionalConsumables.totalPrice) || UNKNOWN_AMOUNT)}
        onPress={() =>
          navigate('ChooseConsumablesPackagePage', {
            item: nursingService,
            consumableArr: optionalConsumables?.consumableArr ?? [],
            callBack: onSelectConsumables,
          })
        }
      />
    </FormGroup>
  );
}

/** Shows the running total next to the submit button. Tapping the total opens a breakdown. */
export function FeesFooter({ nursingService, form, onSubmit }: FeesProps & { onSubmit(): void }) {
  const { showSheet } = useService();
  const totalText = formatMoney(calculateTotal(nursingService, form));
  const showFees = () => {
    showSheet(close => <FeesSheet nursingService={nursingService} form={form} onClose={close} />);
  };
  return (
    <View style={styles.footer}>
      <Pressable
        style={styles.totalButton}
        onPress={showFees}
        accessibilityRole="button"
        accessibilityLabel={`${totalText} 费用明细`}
      >
        <Text style={styles.amount}>{totalText || UNKNOWN_AMOUNT}</Text>
        <View style={styles.detailsLink}>
          <Text style={styles.detailsText}>费用明细</Text>
          <ChevronUp size={14} color={colors.tertiaryText} />
        </View>
      </Pressable>
      <View style={styles.submitButton}>
        <Button text="提交申请" kind="main" wide onPress={onSubmit} />
      </View>
    </View>
  );
}

/** Shows the fees that make up the total. Also lists the nurse's travel fee, which the total excludes. */
function FeesSheet({ nursingService, form, onClose }: FeesProps & { onClose(): void }) {
  const { primary } = usePalette();
  const { optionalConsumables, address } = form;
  const travelFee = textOf(address?.trafficFree);
  return (
    <ListSheet title="·费用明细" onClose={onClose}>
      <View style={styles.fees}>
        <Facts
          kind="rightAligned"
          facts={[
            ['出诊费：', nursingService.visitPrice],
            ['操作技术费：', nursingService.price],
            ['基础护理耗材：', withCents(basicPackagePriceOf(nursingService))],
            ['拓展护理耗材：', withCents(optionalConsumables?.totalPrice)],
            ['护士往返交通费用：', amountOf(travelFee) ? travelFee : ''],
          ]}
        />
        <Text style={styles.note}>·注：护士往返交通费需要与实际为准，与护士进行线下结算</Text>
      </View>
      <View style={styles.total}>
        <Text>总计：</Text>
        <Text style={[styles.amount, { color: primary }]}>
          {formatMoney(calculateTotal(nursingService, form)) || UNKNOWN_AMOUNT}
        </Text>
      </View>
    </ListSheet>
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  totalButton: { flexShrink: 1, minHeight: 44, justifyContent: 'center' },
  amount: { fontSize: 20, lineHeight: 26, fontWeight: 'bold' },
  detailsLink: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  detailsText: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  submitButton: { flexGrow: 1, marginLeft: 'auto', maxWidth: 220 },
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
