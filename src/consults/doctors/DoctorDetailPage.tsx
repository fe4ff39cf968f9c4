import Heart from 'lucide-react-native/icons/heart';
import IdCard from 'lucide-react-native/icons/id-card';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import StethoscopeIcon from 'lucide-react-native/icons/stethoscope';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { datePart } from '../../trelliskit/rules/dates';
import { numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, useLoad, usePages } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage, Tag } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { Stars } from '../../trelliskit/views/stars';
import { HeaderTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { consultOperations } from '../operations';
import { DoctorSchedule } from './DoctorSchedule';
import {
  type DoctorProfile,
  FAMOUS,
  kindOrRegular,
  loadProfile,
  REVISIT_SERVICE_CODE,
  useFavourite,
} from './doctor';
import { FullHeart } from './FullHeart';

/** Shows a doctor's schedule, introduction and patient reviews. */
export function DoctorDetailPage({ route }: ScreenProps<'DoctorDetailPage'>) {
  const service = useService();
  const { dUserId, isFamousDoctors } = route.params;
  const kind = kindOrRegular(isFamousDoctors);
  const { primary } = usePalette();
  const [tabIndex, setTabIndex] = useState(0);
  const profile = useLoad(() => loadProfile(service, dUserId), [dUserId]);
  const [isFavourite, toggleFavourite] = useFavourite(profile.data);
  useHeader({
    title: '医生主页',
    background: primary,
    rightButton:
      profile.data &&
      (isFavourite ? ['取消收藏', toggleFavourite, FullHeart] : ['收藏', toggleFavourite, Heart]),
  });
  return (
    <Loaded load={profile}>
      {loadedDoctor => {
        const doctorWithPrice =
          kind === FAMOUS ? { ...loadedDoctor, price: loadedDoctor.famousPrice } : loadedDoctor;
        return (
          <View style={styles.page}>
            <HeaderTabs labels={['出诊信息', '介绍评价']} selectedIndex={tabIndex} onSelect={setTabIndex} />
            {tabIndex === 0 ? (
              <DoctorSchedule doctor={doctorWithPrice} kind={kind} />
            ) : (
              <IntroductionAndReviews doctor={loadedDoctor} dUserId={dUserId} />
            )}
          </View>
        );
      }}
    </Loaded>
  );
}

/** Shows a doctor's specialities and biography, omitting either section if it is empty. */
function Introduction({ doctor: { goodField, instruction } }: { doctor: DoctorProfile }) {
  return (
    <>
      {!!goodField && (
        <Card>
          <Heading icon={StethoscopeIcon} tinted text="擅长领域" />
          <Text style={styles.text}>{goodField}</Text>
        </Card>
      )}
      {!!instruction && (
        <Card>
          <Heading icon={IdCard} tinted text="医生简介" />
          <Text style={styles.text}>{instruction}</Text>
        </Card>
      )}
    </>
  );
}

const parseReview = recordParser({
  score: numberOf,
  remarkPersonName: textOf,
  createTime: textOf,
  contentAttach: textOf,
  content: textOf,
});
type Review = ReturnType<typeof parseReview>;

function IntroductionAndReviews({ doctor, dUserId }: { doctor: DoctorProfile; dUserId: string }) {
  const { launch, call } = useService();
  const reviews = usePages(
    pageNo => {
      const { hospitalNo } = launch;
      const fields = {
        hospitalNo,
        pageNo,
        pageSize: '20',
        remarkedPersonId: dUserId,
        serviceCode: REVISIT_SERVICE_CODE,
      };
      return call(consultOperations.Getdoctorremarkpage, fields, { parse: pageParser(parseReview) });
    },
    [dUserId],
    { firstPageNumber: 0, minRowsForNextPage: 19 },
  );
  const isIntroductionEmpty = !doctor.goodField && !doctor.instruction;
  return (
    <PageList
      pages={reviews}
      surface="card"
      header={
        <>
          <Introduction doctor={doctor} />
          {!isIntroductionEmpty && reviews.rows?.length === 0 && (
            <Card>
              <ReviewCount total={0} />
            </Card>
          )}
        </>
      }
      renderRow={(review, index) => (
        <>
          {index === 0 && (
            <View style={styles.reviewHeader}>
              <ReviewCount total={reviews.total ?? 0} />
            </View>
          )}
          <ReviewRow review={review} />
        </>
      )}
      emptyView={<EmptyView title={isIntroductionEmpty ? '暂无评价及医生介绍' : '医生暂时还没有评价记录'} />}
    />
  );
}

const ReviewCount = ({ total }: { total: number }) => (
  <Heading icon={MessageSquareText} tinted text="评价">
    <Text style={styles.reviewCount}>{`共${total}条`}</Text>
  </Heading>
);

function ReviewRow({ review }: { review: Review }) {
  const { remarkPersonName, score = 0, createTime, contentAttach, content } = review;
  const tags = contentAttach.split('，').filter(tag => tag.trim());
  return (
    <View style={styles.review}>
      <View style={styles.row}>
        <Tag text={`${[...remarkPersonName][0] ?? ''}**`} />
        <Stars score={score} />
        <Text style={styles.date}>{datePart(createTime)}</Text>
      </View>
      {tags.length > 0 && (
        <View style={styles.tags}>
          {tags.map(tag => (
            <Tag key={tag} text={tag} />
          ))}
        </View>
      )}
      {!!content && <Text style={styles.text}>{content}</Text>}
    </View>
  );
}

/** Shows the specialities and biography of the doctor who handles a consultation. */
export function DoctorIntroducePage({ route }: ScreenProps<'DoctorIntroducePage'>) {
  const service = useService();
  useHeader({ title: '医生介绍' });
  const { dUserId } = route.params;
  const profile = useLoad(() => loadProfile(service, dUserId), [dUserId]);
  return (
    <Loaded load={profile}>
      {doctor =>
        doctor.goodField || doctor.instruction ? (
          <ScrollPage>
            <Introduction doctor={doctor} />
          </ScrollPage>
        ) : (
          <EmptyView title="暂无医生介绍" />
        )
      }
    </Loaded>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  text: { fontSize: 15, lineHeight: 23 },
  reviewHeader: { marginBottom: 14, paddingBottom: 4, borderBottomWidth: 1, borderColor: colors.line },
  reviewCount: { fontSize: 14, color: colors.tertiaryText },
  review: { gap: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  date: { flex: 1, fontSize: 13, textAlign: 'right', color: colors.tertiaryText },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
