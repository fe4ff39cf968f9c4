import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Choice } from '../../trelliskit/form';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { formatMoney, total } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, type Icon, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { nursing } from '../operations';
import { type NursingConsumable, priceOfPieces, readConsumables } from '../service';

const OPTIONAL = '2';

/** Lets the user choose optional consumables and their quantities, in addition to the basic package. */
export function ChooseConsumablesPackagePage({ route }: ScreenProps<'ChooseConsumablesPackagePage'>) {
  const { launch, call, toast } = useService();
  const { item, consumableArr, callBack } = route.params;
  const { serviceId, serviceName } = item;
  const closeScreen = useCloseScreen();
  const { primary } = usePalette();
  const { hospitalNo } = launch;
  const offered = useLoad(
    () =>
      call(
        nursing.Queryconsumbyservice,
        { hospitalNo, counsumType: OPTIONAL, serviceId },
        { parse: readConsumables },
      ),
    [],
  );
  const [selected, setSelected] = useState<readonly string[]>(() =>
    consumableArr.map(({ consumId }) => consumId),
  );
  const [counts, setCounts] = useState<Readonly<Record<string, number>>>(() =>
    Object.fromEntries(consumableArr.map(({ consumId, num }) => [consumId, num])),
  );
  const countOf = ({ consumId, baseNum }: NursingConsumable) => counts[consumId] ?? (baseNum || 1);
  const taken = (offered.data ?? []).filter(({ consumId }) => selected.includes(consumId));
  const price = total(taken.map(row => priceOfPieces(row, countOf(row))));

  const confirm = () => {
    // Pass the selection to the previous screen only if the consumables have loaded. The total price cannot be
    // calculated without them.
    if (offered.data)
      callBack({
        totalPrice: price,
        consumableArr: taken.map(row => ({ consumId: row.consumId, num: countOf(row) })),
      });
    closeScreen();
  };
  useHeader({ title: `${serviceName}耗材拓展包`, onBack: confirm });
  useBackKey(closeScreen); // unlike the header's back button, the Android back key discards the changes

  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter(other => other !== id) : [...selected, id]);
  const change = (row: NursingConsumable, by: number) => {
    const count = countOf(row) + by;
    if (count < 1) toast('药品数量不能少于1');
    else setCounts({ ...counts, [row.consumId]: count });
  };
  return (
    <Loaded load={offered} empty={<EmptyView />}>
      {list => (
        <>
          <ScrollPage>
            {list.map(row => (
              <Card key={row.consumId}>
                <Choice
                  isCheckbox
                  text={row.counsumName}
                  description={[row.sonsumCompany, row.consumSpecs, row.consumModel]
                    .filter(Boolean)
                    .join('  ')}
                  selected={selected.includes(row.consumId)}
                  onSelect={() => toggle(row.consumId)}
                />
                <View style={styles.row}>
                  <Text style={[styles.price, { color: primary }]}>{formatMoney(row.consumPrice)}</Text>
                  <CountButton
                    icon={Minus}
                    label={`减少${row.counsumName}`}
                    onPress={() => change(row, -1)}
                  />
                  <Text style={styles.count}>{`${countOf(row)}${row.consumUnit}`}</Text>
                  <CountButton icon={Plus} label={`增加${row.counsumName}`} onPress={() => change(row, 1)} />
                </View>
              </Card>
            ))}
          </ScrollPage>
          {list.length > 0 && (
            <Footer>
              <Button
                text={price ? `确定（合计：${formatMoney(price)}）` : '确定'}
                kind="main"
                wide
                onPress={confirm}
              />
            </Footer>
          )}
        </>
      )}
    </Loaded>
  );
}

const CountButton = ({ icon: Sign, label, onPress }: { icon: Icon; label: string; onPress(): void }) => (
  <Pressable
    style={styles.button}
    hitSlop={4}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={label}
  >
    <Sign size={18} color={colors.secondaryText} />
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  price: { flex: 1, fontSize: 16, fontWeight: '600' },
  count: { minWidth: 48, textAlign: 'center' },
  button: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    borderWidth: 1,
    borderColor: colors.border,
  },
});
