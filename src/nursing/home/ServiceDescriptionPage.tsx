import { StyleSheet } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { nursingOperations } from '../operations';
import { parseNursingServiceInfo, pricePerVisitText } from '../service';

const noticeTitles = {
  serviceSummar: '用户须知',
  serviceForPeople: '适用人群',
  serviceRisk: '风险告知',
  serviceTips: '温馨提示',
  serviceNotice: '退费说明',
} as const;

/** Shows a nursing service's description, intended patients and price. */
export function ServiceDescriptionPage({ route }: ScreenProps<'ServiceDescriptionPage'>) {
  const { launch, call } = useService();
  const { serviceId, serviceName } = route.params.listItem;
  const navigate = useNavigate();
  const { primary } = usePalette();
  useHeader({ title: serviceName });
  const { hospitalNo } = launch;
  const serviceInfo = useLoad(() => {
    // The application is submitted with this ID, so don't rely on the response to repeat it.
    const parse = (raw: unknown) => ({ ...parseNursingServiceInfo(raw), serviceId });
    return call(nursingOperations.Queryservicedetail, { hospitalNo, serviceId }, { parse });
  }, [serviceId]);
  return (
    <Loaded load={serviceInfo} emptyView={<EmptyView title="暂未获取到数据，请稍候重试" />}>
      {info => (
        <>
          <ScrollPage load={serviceInfo}>
            <Card style={[styles.header, { backgroundColor: primary }]}>
              <Text style={styles.name}>{info.serviceName}</Text>
              {!!pricePerVisitText(info) && <Text style={styles.price}>{pricePerVisitText(info)}</Text>}
              <Text style={styles.description}>{info.serviceDesc}</Text>
            </Card>
            {Object.entries(noticeTitles).map(([field, title]) => {
              const text = info[field as keyof typeof noticeTitles];
              return (
                !!text && (
                  <Card key={field}>
                    <Heading text={title} />
                    <Text style={styles.text}>{text}</Text>
                  </Card>
                )
              );
            })}
          </ScrollPage>
          <Footer>
            <Button
              text="立即预约"
              kind="main"
              wide
              onPress={() => navigate('ReservationServicePage', { serviceInfo: info })}
            />
          </Footer>
        </>
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  header: { gap: 6 },
  name: { fontSize: 20, lineHeight: 28, fontWeight: '600', color: '#FFFFFF' },
  price: { fontSize: 17, lineHeight: 24, fontWeight: '600', color: '#FFFFFF' },
  description: { fontSize: 15, lineHeight: 23, color: '#FFFFFF' },
  text: { fontSize: 15, lineHeight: 24, color: colors.secondaryText },
});
