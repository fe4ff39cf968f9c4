import { useFocusEffect } from '@react-navigation/native';
import ClipboardPen from 'lucide-react-native/icons/clipboard-pen';
import { useCallback, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_NAME } from '../patients';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { useHeader } from '../trelliskit/screens/header';
import { useLoad } from '../trelliskit/screens/load';
import { useNavigate } from '../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../trelliskit/screens/states';
import { launchValueOf, useService, wasOpenedByPush } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Button, ButtonRow, Card, ScrollPage } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';
import type { StepProps } from '.';
import { useHistoryButton } from './hooks';
import {
  checkRegistrationLimit,
  commonFieldsFor,
  Origin,
  PatientType,
  parseConfig,
  type Registration,
  registrationOperations,
  requiresPhotos,
  showTerms,
  stepTitleFor,
} from './registration';

/**
 * The entry screen of first-visit registration. It loads the hospital's configuration, then opens the first registration
 * step if the user came from card binding or a consultation, and otherwise shows the start page. If a push message about
 * a registration opened the service, that registration is shown on top.
 */
export function FirstVisitRegistrationRootPage({ route }: StepProps<'FirstVisitRegistrationRootPage_VEKOR'>) {
  const { service, call } = useService();
  const { originalPage: origin, hospitalNo, patient } = route.params;
  const navigate = useNavigate();
  const isStartPage = origin === Origin.FirstVisitRegistration;
  const configLoad = useLoad(async () => {
    const configResult = await call(
      registrationOperations.queryfirstvisitconfig,
      { hospitalNo },
      { parse: parseConfig },
    );
    if (!configResult.ok || origin !== Origin.BreastConsult) return configResult;
    // The registration continues only if this request succeeds. The response's data isn't needed.
    const lookupResult = await call(registrationOperations.GetfirstvisitByIdcard, {
      ...commonFieldsFor(service, { hospitalNo }),
      identityCard: patient?.patientSn,
    });
    return lookupResult.ok ? configResult : lookupResult;
  }, [hospitalNo]);
  const config = configLoad.data;
  const registration: Registration | undefined = config && {
    hospitalNo,
    patient: patient?.name === DEFAULT_NAME ? { ...patient, name: '' } : patient,
    origin,
    config,
    patientType: PatientType.Adult,
  };
  useHeader({
    title: stepTitleFor(origin, '首诊建档'),
    rightButton: useHistoryButton(registration, isStartPage),
  });

  const openFirstStep = (newRegistration: Registration, replace = false) => {
    if (requiresPhotos(newRegistration))
      navigate('UploadingCertificate_VEKOR', { registration: newRegistration }, { replace });
    else navigate('FirstVisitRegistration_VEKOR', { registration: newRegistration, photos: [] }, { replace });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the configuration has loaded
  useEffect(() => {
    if (!registration) return;
    if (!isStartPage) openFirstStep(registration, true);
    const firstVisitId = launchValueOf(service, 'firstVisitId');
    if (wasOpenedByPush(service) && firstVisitId)
      navigate('RegistrationInfomation_VEKOR', { registration, firstVisitId, isFromHistory: true });
  }, [!!config]);

  const selectPatientType = useSubmit(async (patientType: string) => {
    const newRegistration = registration && { ...registration, patientType };
    if (newRegistration && (await checkRegistrationLimit(service, newRegistration)))
      openFirstStep(newRegistration);
  });
  return (
    <Loaded load={configLoad} emptyView={<EmptyView />}>
      {() =>
        isStartPage && registration ? (
          <StartPage registration={registration} onSelect={selectPatientType} />
        ) : (
          <View />
        )
      }
    </Loaded>
  );
}

interface StartPageProps {
  registration: Registration;
  onSelect(type: string): void;
}

function StartPage({ registration, onSelect }: StartPageProps) {
  const service = useService();
  const { primary, tint } = usePalette();
  const hasAgreed = useRef(false);
  // Show the terms each time this page gains focus, until the user accepts them.
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: runs each time the screen gains focus
    useCallback(() => {
      let isCancelled = false;
      const requestConsent = async () => {
        const agreed = await showTerms(service, registration, { isCancelled: () => isCancelled });
        if (agreed) hasAgreed.current = true;
        else if (agreed === undefined && !isCancelled) closeOrReturnToPush(service);
      };
      if (!hasAgreed.current) requestConsent();
      return () => {
        isCancelled = true;
      };
    }, []),
  );
  const { homepageShow, firstVisitConfigTwoLevelCommonVos: typeConfigs } = registration.config;
  const adultConfig = typeConfigs
    .filter(({ recordPatternType }) => recordPatternType === PatientType.Adult)
    .at(-1);
  const otherConfigs = typeConfigs.filter(({ recordPatternType }) => recordPatternType !== PatientType.Adult);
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
      {adultConfig && (
        <Button
          text={adultConfig.homepageButton}
          kind="main"
          wide
          onPress={() => onSelect(PatientType.Adult)}
        />
      )}
      <ButtonRow>
        {otherConfigs.map(({ recordPatternType, homepageButton }) => (
          <Button
            key={recordPatternType}
            text={homepageButton}
            wide
            onPress={() => onSelect(recordPatternType)}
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
