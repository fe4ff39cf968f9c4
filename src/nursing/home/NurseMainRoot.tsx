import { Pressable, StyleSheet, View } from 'react-native';
import { call } from '../../trelliskit/request';
import { eachOf, fieldsOf, readJson, recordOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { variables } from '../../trelliskit/session';
import { useMount } from '../../trelliskit/session/hooks';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { nursing } from '../operations';
import { readServices } from '../service';
import { Banner } from './Banner';
import { askForNursingConsent } from './consent';
import { ServicePicture, ServiceRow } from './ServiceRow';

const readCategories = eachOf(recordOf({ categoryId: textOf, categoryName: textOf, icon: textOf }));

/** What nurses do at home: by kind, and what many ask for. */
export function NurseMainRoot() {
  const open = useOpen();
  const { hospitalNo } = variables;
  const categories = useLoad(
    () => call(nursing.Querycategorys, { hospitalNo }, { read: readCategories }),
    [],
  );
  const popular = useLoad(
    () => call(nursing.Querypopularservices, { hospitalNo }, { read: readServices }),
    [],
  );
  useHeader({ title: '护理服务', right: ['服务记录', () => open('ServiceRecordListPage')] });
  useMount(() => {
    const { targetPage, orderId } = fieldsOf(readJson(variables.targetPageParams));
    if (targetPage)
      open(textOf(targetPage) as 'ServiceDetailPage', { orderId: textOf(orderId) }, { instead: true });
    askForNursingConsent();
    return undefined;
  });
  return (
    <ScrollPage load={categories}>
      <Banner />
      <Card>
        <Loaded load={categories} empty={<EmptyView title="暂无服务" />}>
          {list => (
            <View style={styles.grid}>
              {list.map(item => (
                <Pressable
                  key={item.categoryId}
                  style={({ pressed }) => [styles.category, pressed && styles.pressed]}
                  onPress={() => open('NurServiceListPage', { item })}
                  accessibilityRole="button"
                >
                  <ServicePicture source={item.icon} size={52} />
                  <Text style={styles.name}>{item.categoryName}</Text>
                </Pressable>
              ))}
            </View>
          )}
        </Loaded>
      </Card>
      <Loaded load={popular} empty={<View />}>
        {list => (
          <Card>
            <Heading text="热门服务" />
            {list.map((service, index) => (
              <View key={service.serviceId} style={index > 0 && styles.next}>
                <ServiceRow service={service} />
              </View>
            ))}
          </Card>
        )}
      </Loaded>
    </ScrollPage>
  );
}

const styles = StyleSheet.create({
  next: { borderTopWidth: 1, borderColor: colors.line },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  category: { width: '25%', alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.6 },
  name: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
