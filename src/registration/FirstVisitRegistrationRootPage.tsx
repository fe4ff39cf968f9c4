import { useFocusEffect } from '@react-navigation/native';
import ClipboardPen from 'lucide-react-native/icons/clipboard-pen';
import { useCallback, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../patients';
import { success } from '../trelliskit/request';
import { holderOf } from '../trelliskit/rules/validate';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { useNavigate } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../trelliskit/screens/states';
import { type Service, useService } from '../trelliskit/service';
import { pause, useSubmit } from '../trelliskit/service/hooks';
import { Button, ButtonRow, Card, ScrollPage } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';
import type { StepProps } from '.';
import { useHistoryLink } from './hooks';
import {
  mayRegister,
  OriginalPage,
  publicFields,
  type Registration,
  RegistrationPeopleType,
  readConfig,
  registrations,
  residentNumber,
  showTerms,
  stepTitle,
  wantsPhotos,
} from './registration';
import { findUnderWay } from './stored';

/**
 * The timeout of `isRegistered`, in milliseconds. After a timeout, the member is treated as not registered. This is
 * safe because `BaseInformationPage` checks for duplicate registrations later.
 */
const LONGEST_LOOK = 3000;

/**
 * Returns whether the member has a pending, approved or completed registration at this hospital. Searches the account's
 * registrations by name and, if known, by birthday. Returns false if the search fails or times out.
 */
async function isRegistered(service: Service, hospitalNo: string, patient: MemberInfo): Promise<boolean> {
  const birthday = patient.birthday || holderOf(residentNumber(patient))?.birthday;
  const found = findUnderWay(service, { hospitalNo }, patient.name, birthday);
  const answer = await Promise.race([found, pause(LONGEST_LOOK)]);
  return !!answer?.ok && !!answer.data;
}

/**
 * The entry screen of first-visit registration. It loads the hospital's configuration, then follows the first rule that
 * matches:
 * - If `firstVisitId` is set, it opens that registration.
 * - If the user came from card binding and the member is already registered, it opens the registration history.
 * - If the user came from card binding or a consultation, it opens the first registration step.
 * - Otherwise it shows the start page.
 */
export function FirstVisitRegistrationRootPage({ route }: StepProps<'FirstVisitRegistrationRootPage_VEKOR'>) {
  const { service, call } = useService();
  const { originalPage: origin, hospitalNo, patient, firstVisitId } = route.params;
  const navigate = useNavigate();
  const isStart = origin === OriginalPage.FirstVisitRegistration;
  const load = useLoad(async () => {
    const [config, isKnown] = await Promise.all([
      call(registrations.queryfirstvisitconfig, { hospitalNo }, { parse: readConfig }),
      origin === OriginalPage.BindCard && !!patient && isRegistered(service, hospitalNo, patient),
    ]);
    if (!config.ok) return config;
    const result = success(config.data && { config: config.data, isKnown });
    if (origin !== OriginalPage.BreastConsult) return result;
    const known = await call(registrations.GetfirstvisitByIdcard, {
      ...publicFields(service, { hospitalNo }),
      identityCard: patient?.patientSn,
    });
    return known.ok ? result : known;
  }, [hospitalNo]);
  const { config, isKnown } = load.data ?? {};
  const registration = config && {
    ...{ hospitalNo, patient, origin, config },
    type: RegistrationPeopleType.Adult as string,
  };
  useHeader({ title: stepTitle(origin, '首诊建档'), rightButton: useHistoryLink(registration, isStart) });

  const begin = (whose: Registration, replace = false) =>
    wantsPhotos(whose)
      ? navigate('UploadingCertificate_VEKOR', { registration: whose }, { replace })
      : navigate('FirstVisitRegistration_VEKOR', { registration: whose, photos: [] }, { replace });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the configuration has loaded
  useEffect(() => {
    if (!registration) return;
    if (firstVisitId) {
      const message = { registration, firstVisitId, isFromHistory: true };
      navigate('RegistrationInfomation_VEKOR', message, { replace: true });
    } else if (isKnown) navigate('RegistrationHistory', { registration }, { replace: true });
    else if (!isStart) begin(registration, true);
  }, [!!config]);

  const choose = useSubmit(async (type: string) => {
    const whose = registration && { ...registration, type };
    if (whose && (await mayRegister(service, whose))) begin(whose);
  });
  return (
    <Loaded load={load} empty={<EmptyView />}>
      {() => (isStart && registration ? <Start registration={registration} choose={choose} /> : <View />)}
    </Loaded>
  );
}

interface StartProps {
  registration: Registration;
  choose(type: string): void;
}

function Start({ registration, choose }: StartProps) {
  const service = useService();
  const { primary, tint } = usePalette();
  const hasAgreed = useRef(false);
  // Show the terms each time this page gains focus, until the user accepts them.
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: runs each time the screen gains focus
    useCallback(() => {
      let isCancelled = false;
      const ask = async () => {
        const agreed = await showTerms(service, registration, { isGone: () => isCancelled });
        if (agreed) hasAgreed.current = true;
        else if (agreed === undefined && !isCancelled) closeOrReturnToPush(service);
      };
      if (!hasAgreed.current) ask();
      return () => {
        isCancelled = true;
      };
    }, []),
  );
  const { homepageShow, firstVisitConfigTwoLevelCommonVos: types } = registration.config;
  const adult = types
    .filter(({ recordPatternType }) => recordPatternType === RegistrationPeopleType.Adult)
    .at(-1);
  const others = types.filter(({ recordPatternType }) => recordPatternType !== RegistrationPeopleType.Adult);
  return (
    <ScrollPage>
      <Card style={styles.notice}>
        <View style={[styles.icon, { backgroundColor: tint }]}>
          <ClipboardPen size={36} color={primary} strokeWidth={1.6} />
        </View>
        <Text style={styles.title} accessibilityRole="header">
          首诊建档登记须知
        </Text>
        <AutoHeightHtmlView htmlString={homepageShow} style={styles.text} />
      </Card>
      {adult && (
        <Button
          text={adult.homepageButton}
          kind="main"
          wide
          onPress={() => choose(RegistrationPeopleType.Adult)}
        />
      )}
      <ButtonRow>
        {others.map(({ recordPatternType, homepageButton }) => (
          <Button
            key={recordPatternType}
            text={homepageButton}
            wide
            onPress={() => choose(recordPatternType)}
          />
        ))}
      </ButtonRow>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', gap: 12 },
  icon: { width: 72, height: 72, borderRadius: 36, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
  text: { alignSelf: 'stretch' },
});
