import Droplet from 'lucide-react-native/icons/droplet';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import Thermometer from 'lucide-react-native/icons/thermometer';
import { StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../../patients';
import { success } from '../../trelliskit/request';
import { countReadyBlocks } from '../../trelliskit/screens/blocks';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, ErrorView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { type MeasurementKind, type MeasurementKindName, measurementKinds } from '../kinds';
import type { Measurement } from '../measurement';
import { requestsByKind } from '../requests';
import { isKindAvailable } from '../rules';
import { LatestMeasurementsCard } from './LatestMeasurementsCard';

interface CardData {
  kind: MeasurementKind;
  latestMeasurements: Load<Measurement[]>;
}

function useCardData(kindName: MeasurementKindName, pid: string): CardData {
  const service = useService();
  const latestMeasurements = useLoad(
    async () =>
      isKindAvailable(service, kindName)
        ? requestsByKind[kindName].loadLatest(service, pid)
        : success<Measurement[]>([]),
    [pid],
  );
  return { kind: measurementKinds[kindName], latestMeasurements };
}

/**
 * Shows the member's latest measurements, with one card for each kind. A card is hidden if the edition doesn't offer that
 * kind or the member has no values for it.
 */
export function LatestValues({ member }: { member: MemberInfo }) {
  const service = useService();
  const navigate = useNavigate();
  const { pid } = member;
  const cards: Record<MeasurementKindName, CardData> = {
    pressure: useCardData('pressure', pid),
    sugar: useCardData('sugar', pid),
    temperature: useCardData('temperature', pid),
  };
  const availableCards = Object.values(cards).filter(({ kind }) => isKindAvailable(service, kind.name));
  const visibleCards = availableCards.filter(({ latestMeasurements: { data, failure, loading } }) =>
    data ? data.length > 0 : failure || loading,
  );
  const readyCards = availableCards.slice(
    0,
    countReadyBlocks(availableCards.map(({ latestMeasurements }) => latestMeasurements)),
  );
  const haveAllFailed = availableCards.every(
    ({ latestMeasurements }) => latestMeasurements.failure && !latestMeasurements.data,
  );
  const loadFailure = haveAllFailed ? visibleCards[0]?.latestMeasurements.failure : undefined;
  const reloadAll = () => {
    for (const { latestMeasurements } of availableCards) latestMeasurements.reload();
  };
  return (
    <ScrollPage>
      <View style={styles.buttons}>
        {availableCards.map(({ kind }) => (
          <AddRecordButton
            key={kind.name}
            kind={kind}
            onPress={() => navigate(kind.entryPage, { patient: member })}
          />
        ))}
      </View>
      {loadFailure && <ErrorView failure={loadFailure} onRetry={reloadAll} />}
      {!loadFailure &&
        visibleCards.map(card => {
          const { kind, latestMeasurements } = card;
          const openList = () => navigate(kind.listPage, { patient: member });
          return (
            <LatestMeasurementsCard
              key={kind.name}
              kind={kind}
              pid={pid}
              latestMeasurements={latestMeasurements}
              onOpenList={readyCards.includes(card) ? openList : undefined}
            />
          );
        })}
      {!visibleCards.length && <EmptyView />}
    </ScrollPage>
  );
}

const icons = { pressure: HeartPulse, sugar: Droplet, temperature: Thermometer };

function AddRecordButton({ kind: { name, title }, onPress }: { kind: MeasurementKind; onPress(): void }) {
  const themed = useButtonStyles();
  const { primary } = usePalette();
  const Icon = icons[name];
  return (
    <Pressable style={themed.button} onPress={onPress} accessibilityRole="button">
      <Icon size={18} color={primary} strokeWidth={2} />
      <Text style={themed.buttonText}>{`记${title}`}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: 8 } });

const useButtonStyles = themedStyles(({ primary }) => ({
  button: {
    flex: 1,
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: primary,
    backgroundColor: colors.card,
  },
  buttonText: { fontSize: 16, fontWeight: '600', color: primary },
}));
