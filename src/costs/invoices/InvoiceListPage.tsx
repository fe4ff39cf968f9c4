import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { StyleSheet, View } from 'react-native';
import { datePart } from '../../trelliskit/rules/dates';
import { listParser } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { invoiceOperations } from '../operations';
import { type ElectronicInvoice, parseInvoice } from './invoice';

const parseInvoices = (raw: unknown) => ({ rows: listParser(parseInvoice)(raw) });

export function InvoiceListPage() {
  const { launch, call } = useService();
  const navigate = useNavigate();
  useHeader({ title: '我的发票' });
  const invoicePages = usePages(() => {
    const { hospitalNo, userId: pUserId } = launch;
    return call(invoiceOperations.electronicinvoicelist, { hospitalNo, pUserId }, { parse: parseInvoices });
  }, []);
  return (
    <PageList
      pages={invoicePages}
      surface="card"
      renderRow={invoice => (
        <InvoiceRow invoice={invoice} onPress={() => navigate('MyInvoiceDetail', { item: invoice })} />
      )}
      emptyView={<EmptyView icon={ReceiptText} title="暂无发票" />}
    />
  );
}

const InvoiceRow = ({ invoice, onPress }: { invoice: ElectronicInvoice; onPress(): void }) => (
  <View style={styles.row}>
    <View style={styles.spacedRow}>
      <Text style={styles.date}>{datePart(invoice.payTime)}</Text>
      {!!invoice.payAmount && <Text style={styles.amount}>{`¥${invoice.payAmount}`}</Text>}
    </View>
    <View style={styles.spacedRow}>
      <Text style={styles.kind}>电子发票</Text>
      <Button text="获取二维码" kind="outlined" onPress={onPress} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { gap: 6 },
  spacedRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  date: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  amount: { fontSize: 18, lineHeight: 24, fontWeight: '600' },
  kind: { fontSize: 16, lineHeight: 22 },
});
