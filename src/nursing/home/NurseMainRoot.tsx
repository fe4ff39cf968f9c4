import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { success } from '../../trelliskit/request';
import { listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { Blocks } from '../../trelliskit/screens/blocks';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import type { ProtocolTemplate } from '../../trelliskit/service/protocolTemplate';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { nursing } from '../operations';
import { type NursingServiceItem, parseServices } from '../service';
import { Banner } from './Banner';
import { askForNursingConsent, loadNursingNotice } from './consent';
import { ServicePicture, ServiceRow } from './ServiceRow';

const parseCategories = listParser(recordParser({ categoryId: textOf, categoryName: textOf, icon: textOf }));

/** Shows the main screen of home nursing: the categories and the popular nursing services. */
export function NurseMainRoot() {
  const { service, launch, call } = useService();
  const navigate = useNavigate();
  const navigation = useNavigation();
  const { hospitalNo } = launch;
  // Load the consent notice only once. Loading it again would make the effect below ask for consent a second time.
  const notice: Load<ProtocolTemplate> = useLoad(
    async () => (notice.data ? success(notice.data) : loadNursingNotice(service)),
    [],
  );
  const categories = useLoad(
    () => call(nursing.Querycategorys, { hospitalNo }, { parse: parseCategories }),
    [],
  );
  const popular = useLoad(
    () => call(nursing.Querypopularservices, { hospitalNo }, { parse: parseServices }),
    [],
  );
  const loads = [notice, categories, popular];
  const reload = async () => {
    await Promise.all(loads.map(load => load.reload()));
  };
  useHeader({ title: '护理服务', rightButton: ['服务记录', () => navigate('ServiceRecordListPage')] });
  useBackKey(() => {
    if (!navigation.isFocused()) return false;
    closeService(service, null);
    return true;
  });
  const { data: template } = notice;
  useEffect(() => {
    if (template) askForNursingConsent(service, template);
  }, [service, template]);
  return (
    <ScrollPage load={{ reload }}>
      <Banner />
      <Loaded load={{ ...notice, reload }}>
        {() => (
          <Blocks loads={[categories, popular]}>
            <Categories list={categories.data} />
            <PopularServices list={popular.data} />
          </Blocks>
        )}
      </Loaded>
    </ScrollPage>
  );
}

function Categories({ list = [] }: { list?: ReturnType<typeof parseCategories> }) {
  const navigate = useNavigate();
  if (!list.length) return <EmptyView title="暂无服务" />;
  return (
    <Card style={styles.grid}>
      {list.map(item => (
        <Pressable
          key={item.categoryId}
          style={styles.category}
          onPress={() => navigate('NurServiceListPage', { item })}
          accessibilityRole="button"
        >
          <ServicePicture source={item.icon} size={52} />
          <Text style={styles.name}>{item.categoryName}</Text>
        </Pressable>
      ))}
    </Card>
  );
}

const PopularServices = ({ list = [] }: { list?: readonly NursingServiceItem[] }) =>
  list.length > 0 && (
    <Card>
      <Heading text="热门服务" />
      {list.map((nursingService, index) => (
        <View key={nursingService.serviceId} style={index > 0 && styles.withDivider}>
          <ServiceRow nursingService={nursingService} />
        </View>
      ))}
    </Card>
  );

const styles = StyleSheet.create({
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  category: { width: '25%', alignItems: 'center', gap: 6 },
  name: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
