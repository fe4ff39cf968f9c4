import CircleCheck from 'lucide-react-native/icons/circle-check';
import Copy from 'lucide-react-native/icons/copy';
import Truck from 'lucide-react-native/icons/truck';
import { StyleSheet, View } from 'react-native';
import { copyText } from '../../trelliskit/device/clipboard';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { orderOperations } from '../operations';

const parseParcel = recordParser({
  deliveryName: textOf,
  mailNo: textOf,
  rotes: listParser(recordParser({ remark: textOf, acceptTime: textOf })),
});

/** Shows the tracking history of a medicine delivery. */
export function ExpressDetailPage({ route }: ScreenProps<'ExpressDetailPage'>) {
  const { launch, call, toast } = useService();
  const { recipeOrderId } = route.params;
  const { primary } = usePalette();
  useHeader({ title: '物流详情' });
  const parcel = useLoad(
    () => call(orderOperations.Queryrote, { pUserId: launch.userId, recipeOrderId }, { parse: parseParcel }),
    [recipeOrderId],
  );
  const emptyView = (
    <EmptyView
      icon={Truck}
      title="暂无物流信息，请稍候重试"
      action={<Button text="立即刷新" kind="outlined" onPress={parcel.reload} />}
    />
  );
  return (
    <Loaded load={parcel} emptyView={emptyView}>
      {({ deliveryName, mailNo, rotes }) => (
        <ScrollPage load={parcel}>
          {!!mailNo && (
            <Card
              style={styles.trackingNumber}
              onPress={() => {
                copyText(mailNo);
                toast('复制成功！');
              }}
            >
              <Text style={styles.trackingNumberText}>{`${deliveryName} ${mailNo}`}</Text>
              <Copy size={18} color={colors.tertiaryText} />
            </Card>
          )}
          {rotes.length ? (
            <Card>
              {rotes.map(({ remark, acceptTime }, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: tracking steps have no ID
                <View key={index} style={styles.step}>
                  <View style={styles.timeline}>
                    {index === 0 ? (
                      <CircleCheck size={18} color={primary} />
                    ) : (
                      <View style={[styles.dot, { backgroundColor: primary }]} />
                    )}
                    {index < rotes.length - 1 && <View style={[styles.line, { backgroundColor: primary }]} />}
                  </View>
                  <View style={styles.texts}>
                    <Text style={styles.remark}>{remark}</Text>
                    <Text style={styles.time}>{withoutSeconds(acceptTime)}</Text>
                  </View>
                </View>
              ))}
            </Card>
          ) : (
            emptyView
          )}
        </ScrollPage>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  trackingNumber: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  trackingNumberText: { flex: 1, fontSize: 16 },
  step: { flexDirection: 'row', gap: 12 },
  timeline: { width: 18, alignItems: 'center' },
  dot: { width: 8, height: 8, marginVertical: 7, borderRadius: 4 },
  line: { flex: 1, width: 1, opacity: 0.4 },
  texts: { flex: 1, gap: 2, paddingBottom: 20 },
  remark: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  time: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
});
