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
import { nursingOperations } from '../operations';
import { type NursingServiceItem, parseNursingServices } from '../service';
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
    () => call(nursingOperations.Querycategorys, { hospitalNo }, { parse: parseCategories }),
    [],
  );
  const popularServices = useLoad(
    () => call(nursingOperations.Querypopularservices, { hospitalNo }, { parse: parseNursingServices }),
    [],
  );
  const loads = [notice, categories, popularServices];
  const reload = async () => {
    await Promise.all(loads.map(load => load.reload()));
  };
  useHeader({ title: '护理服务', rightButton: ['服务记录', () => navigate('ServiceRecordListPage')] });
  useBackKey(() => {
    if (!navigation.isFocused()) return false;
    closeService(service, null);
    return true;
  });
  const { data: loadedNotice } = notice;
  useEffect(() => {
    if (loadedNotice) askForNursingConsent(service, loadedNotice);
  }, [service, loadedNotice]);
  return (
    <ScrollPage load={{ reload }}>
      <Banner />
      <Loaded load={{ ...notice, reload }}>
        {() => (
          <Blocks loads={[categories, popularServices]}>
            <Categories categories={categories.data} />
            <PopularServices nursingServices={popularServices.data} />
          </Blocks>
        )}
      </Loaded>
    </ScrollPage>
  );
}

function Categories({ categories = [] }: { categories?: ReturnType<typeof parseCategories> }) {
  const navigate = useNavigate();
  if (!categories.length) return <EmptyView title="暂无服务" />;
  return (
    <Card style={styles.grid}>
      {categories.map(category => (
        <Pressable
          key={category.categoryId}
          style={styles.category}
          onPress={() => navigate('NurServiceListPage', { item: category })}
          accessibilityRole="button"
        >
          <ServicePicture source={category.icon} size={52} />
          <Text style={styles.name}>{category.categoryName}</Text>
        </Pressable>
      ))}
    </Card>
  );
}

const PopularServices = ({ nursingServices = [] }: { nursingServices?: readonly NursingServiceItem[] }) =>
  nursingServices.length > 0 && (
    <Card>
      <Heading text="热门服务" />
      {nursingServices.map((nursingService, index) => (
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
