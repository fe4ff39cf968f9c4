import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import type { Answer } from '../../trelliskit/request';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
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
  const { service, launch, call } = useService();
  const open = useOpen();
  const navigation = useNavigation();
  const { hospitalNo } = launch;
  const consent = useRef<Promise<void>>(undefined);
  /** The question of consent has its own way to try again: what fails behind it is asked for anew after it. */
  const behindConsent = async <T,>(load: () => Promise<Answer<T>>) => {
    const answer = await load();
    if (answer.ok || !consent.current) return answer;
    await consent.current;
    return load();
  };
  const categories = useLoad(
    () => behindConsent(() => call(nursing.Querycategorys, { hospitalNo }, { read: readCategories })),
    [],
  );
  const popular = useLoad(
    () => behindConsent(() => call(nursing.Querypopularservices, { hospitalNo }, { read: readServices })),
    [],
  );
  const reload = async () => void (await Promise.all([categories.reload(), popular.reload()]));
  const all = { ...categories, reload };
  /** Where both wait or have failed, it is said once. */
  const others = {
    ...popular,
    loading: popular.loading && !categories.loading,
    failed: categories.failed ? undefined : popular.failed,
  };
  useHeader({ title: '护理服务', right: ['服务记录', () => open('ServiceRecordListPage')] });
  useBackKey(() => navigation.isFocused() && closeService(service, null));
  useMount(() => {
    consent.current = askForNursingConsent(service).then(() => {
      consent.current = undefined;
    });
    return undefined;
  });
  return (
    <ScrollPage load={all}>
      <Banner />
      <Card>
        <Loaded load={all} empty={<EmptyView title="暂无服务" />}>
          {list => (
            <View style={styles.grid}>
              {list.map(item => (
                <Pressable
                  key={item.categoryId}
                  style={styles.category}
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
      <Loaded load={others} empty={<View />}>
        {list => (
          <Card>
            <Heading text="热门服务" />
            {list.map((care, index) => (
              <View key={care.serviceId} style={index > 0 && styles.next}>
                <ServiceRow care={care} />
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
  name: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
