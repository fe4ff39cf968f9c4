import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Info from 'lucide-react-native/icons/info';
import { Image, StyleSheet, View } from 'react-native';
import { useHostEvent } from '../../../trelliskit/host/useHostEvent';
import { changes } from '../../../trelliskit/request/changes';
import { closeService } from '../../../trelliskit/screens/closeService';
import { useHeader } from '../../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useMount, useSubmit } from '../../../trelliskit/service/hooks';
import { Button, Card, ScrollPage } from '../../../trelliskit/views';
import { Text } from '../../../trelliskit/views/text';
import { colors, usePalette } from '../../../trelliskit/views/theme';
import { cardScreenFor, FIRST_VISIT_PAGE } from '../../rules';
import type { CardOption, HospitalInfo } from '../cardHospitals';
import { checkFirstVisitService } from './firstVisit';
import { hospitalStore } from './hospitalStore';
import { useCardBindingNotice } from './useCardBindingNotice';

/** The card catalogue: lists a hospital's card types, so that the user can pick one to bind to a member. */
export function CardList({ route }: ScreenProps<'CardList'>) {
  const service = useService();
  const { patient, hospitalNo } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const { hospitals, failure, loading } = hospitalStore.use();
  const hospital = hospitals?.find(item => item.hospitalNo === hospitalNo) ?? hospitals?.[0];
  useHeader({ title: '选择医院和绑卡方式', subtitle: patient.name });

  useMount(() => {
    hospitalStore.actionsFor(service).reload();
  });
  useHostEvent('finishCurrentH5Pages', () => {
    // Tell the open screens to reload their data, because the user may have added a card on the host's pages.
    changes.notify();
    closeScreen();
  });
  useCardBindingNotice(hospital?.hospitalNo);

  const selectCardOption = useSubmit(async (cardOption: CardOption) => {
    const screen = cardScreenFor(service, cardOption);
    if (!screen) return;
    if (screen !== FIRST_VISIT_PAGE) return navigate(screen, { otherParam: cardOption, patient });
    const { hospitalNo } = cardOption;
    if (await checkFirstVisitService(service, hospitalNo))
      navigate(screen, { originalPage: '3', hospitalNo, patient });
  });
  const openHospitalPicker = () => navigate('SeleHos', { hospitalNo: hospital?.hospitalNo });

  return (
    <Loaded
      load={{
        data: hospitals,
        failure,
        loading,
        reload: hospitalStore.actionsFor(service).reload,
      }}
    >
      {({ length: hospitalCount }) => (
        <HospitalCardOptions
          hospital={hospital}
          onSelect={selectCardOption}
          onChangeHospital={hospitalCount > 1 ? openHospitalPicker : undefined}
        />
      )}
    </Loaded>
  );
}

interface HospitalCardOptionsProps {
  hospital?: HospitalInfo;
  onSelect(cardOption: CardOption): void;
  /** Opens the hospital picker. Set only if there are several hospitals to choose from. */
  onChangeHospital?(): void;
}

function HospitalCardOptions({ hospital, onSelect, onChangeHospital }: HospitalCardOptionsProps) {
  const service = useService();
  return (
    <ScrollPage>
      {hospital && (
        <Card style={styles.hospital} onPress={onChangeHospital}>
          <Text style={styles.label}>医院</Text>
          <Text style={styles.name}>{hospital.hospitalName}</Text>
          {onChangeHospital && <Text style={styles.changeLabel}>更换</Text>}
          {onChangeHospital && <ChevronRight size={18} color={colors.arrow} />}
        </Card>
      )}
      {hospital?.suportCardTypes.length ? (
        <>
          <Text style={styles.caption}>卡类型 (请选择您在就医挂号时使用的卡)</Text>
          {hospital.suportCardTypes.map((cardOption, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a hospital may have several cards of one type
            <CardOptionRow key={index} cardOption={cardOption} onPress={() => onSelect(cardOption)} />
          ))}
          <View style={styles.tip}>
            <Info size={16} color={colors.tertiaryText} />
            <Text style={styles.tipText}>
              请选择您在医院挂号就诊时使用的卡；门急诊患者，就诊结束后第二日可绑卡；住院患者出院后第二日可绑卡。
            </Text>
          </View>
        </>
      ) : (
        <EmptyView
          icon={CreditCard}
          title="目前暂时无法进行绑卡操作，请等待后续版本更新"
          action={
            onChangeHospital ? (
              <Button text="更换医院" kind="main" onPress={onChangeHospital} />
            ) : (
              <Button text="好的" kind="main" onPress={() => closeService(service)} />
            )
          }
        />
      )}
    </ScrollPage>
  );
}

function CardOptionRow({
  cardOption: { cardName, cardIcon },
  onPress,
}: {
  cardOption: CardOption;
  onPress(): void;
}) {
  const { primary, tint } = usePalette();
  return (
    <Card style={styles.card} onPress={onPress}>
      {cardIcon ? (
        <Image source={{ uri: cardIcon }} style={styles.icon} resizeMode="contain" />
      ) : (
        <View style={[styles.icon, { backgroundColor: tint }]}>
          <CreditCard size={22} color={primary} strokeWidth={1.8} />
        </View>
      )}
      <Text style={styles.name}>{cardName}</Text>
      <ChevronRight size={18} color={colors.arrow} />
    </Card>
  );
}

const styles = StyleSheet.create({
  hospital: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 12 },
  label: { width: 48, color: colors.secondaryText },
  name: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '500' },
  changeLabel: { color: colors.tertiaryText },
  caption: { marginTop: 4, paddingHorizontal: 4, fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  icon: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  tip: { flexDirection: 'row', gap: 6, padding: 4 },
  tipText: { flex: 1, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
});
