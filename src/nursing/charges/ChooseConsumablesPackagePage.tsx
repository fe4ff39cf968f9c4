import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectableRow } from '../../trelliskit/form';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { formatMoney, sumAmounts } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, type Icon, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { nursingOperations } from '../operations';
import { type NursingConsumable, parseConsumables, priceForQuantity } from '../service';

const OPTIONAL_CONSUMABLES_TYPE = '2';

/** Lets the user choose optional consumables and their quantities, in addition to the basic package. */
export function ChooseConsumablesPackagePage({ route }: ScreenProps<'ChooseConsumablesPackagePage'>) {
  const { launch, call, toast } = useService();
  const { item: nursingService, consumableArr, callBack } = route.params;
  const { serviceId, serviceName } = nursingService;
  const closeScreen = useCloseScreen();
  const { primary } = usePalette();
  const { hospitalNo } = launch;
  const consumables = useLoad(
    () =>
      call(
        nursingOperations.Queryconsumbyservice,
        { hospitalNo, counsumType: OPTIONAL_CONSUMABLES_TYPE, serviceId },
        { parse: parseConsumables },
      ),
    [],
  );
  const [selectedIds, setSelectedIds] = useState<readonly string[]>(() =>
    consumableArr.map(({ consumId }) => consumId),
  );
  const [counts, setCounts] = useState<Readonly<Record<string, number>>>(() =>
    Object.fromEntries(consumableArr.map(({ consumId, num }) => [consumId, num])),
  );
  const countOf = ({ consumId, baseNum }: NursingConsumable) => counts[consumId] ?? (baseNum || 1);
  const selectedConsumables = (consumables.data ?? []).filter(({ consumId }) =>
    selectedIds.includes(consumId),
  );
  const totalPrice = sumAmounts(
    selectedConsumables.map(consumable => priceForQuantity(consumable, countOf(consumable))),
  );

  const confirm = () => {
    // Pass the selection to the previous screen only if the consumables have loaded. The total price cannot be
    // calculated without them.
    if (consumables.data)
      callBack({
        totalPrice,
        consumableArr: selectedConsumables.map(consumable => ({
          consumId: consumable.consumId,
          num: countOf(consumable),
        })),
      });
    closeScreen();
  };
  useHeader({ title: `${serviceName}耗材拓展包`, onBack: confirm });
  useBackKey(closeScreen); // unlike the header's back button, the Android back key discards the changes

  const toggleConsumable = (id: string) =>
    setSelectedIds(
      selectedIds.includes(id) ? selectedIds.filter(selectedId => selectedId !== id) : [...selectedIds, id],
    );
  const changeCount = (consumable: NursingConsumable, difference: number) => {
    const count = countOf(consumable) + difference;
    if (count < 1) toast('药品数量不能少于1');
    else setCounts({ ...counts, [consumable.consumId]: count });
  };
  return (
    <Loaded load={consumables} emptyView={<EmptyView />}>
      {loadedConsumables => (
        <>
          <ScrollPage>
            {loadedConsumables.map(consumable => (
              <Card key={consumable.consumId}>
                <SelectableRow
                  isCheckbox
                  text={consumable.counsumName}
                  description={[consumable.sonsumCompany, consumable.consumSpecs, consumable.consumModel]
                    .filter(Boolean)
                    .join('  ')}
                  selected={selectedIds.includes(consumable.consumId)}
                  onSelect={() => toggleConsumable(consumable.consumId)}
                />
                <View style={styles.row}>
                  <Text style={[styles.price, { color: primary }]}>
                    {formatMoney(consumable.consumPrice)}
                  </Text>
                  <CountButton
                    icon={Minus}
                    label={`减少${consumable.counsumName}`}
                    onPress={() => changeCount(consumable, -1)}
                  />
                  <Text style={styles.count}>{`${countOf(consumable)}${consumable.consumUnit}`}</Text>
                  <CountButton
                    icon={Plus}
                    label={`增加${consumable.counsumName}`}
                    onPress={() => changeCount(consumable, 1)}
                  />
                </View>
              </Card>
            ))}
          </ScrollPage>
          {loadedConsumables.length > 0 && (
            <Footer>
              <Button
                text={totalPrice ? `确定（合计：${formatMoney(totalPrice)}）` : '确定'}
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

const CountButton = ({ icon: SignIcon, label, onPress }: { icon: Icon; label: string; onPress(): void }) => (
  <Pressable
    style={styles.button}
    hitSlop={4}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityLabel={label}
  >
    <SignIcon size={18} color={colors.secondaryText} />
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
