import Heart from 'lucide-react-native/icons/heart';
import { StyleSheet, View } from 'react-native';
import { datePart } from '../../trelliskit/rules/dates';
import { withCents } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type BookingKind, type DoctorSummary, FAMOUS, REVISIT_SERVICE_CODE, useFavourite } from './doctor';
import { FullHeart } from './FullHeart';

interface DoctorRowProps {
  doctor: DoctorSummary;
  /**
   * Set only in a list for booking appointments. Specifies whether the appointments are with regular doctors or with
   * famous doctors.
   */
  kind?: BookingKind;
}

/**
 * A card with a doctor's profile and prices. If `kind` is set, the card also shows the next date that can be booked.
 */
export function DoctorRow({ doctor, kind }: DoctorRowProps) {
  const navigate = useNavigate();
  const {
    dUserId,
    realName,
    userTitle,
    deptName,
    hospitalName,
    headIcon,
    visitFlag,
    receptionCount = 0,
  } = doctor;
  const hasAvailableSlots = kind === FAMOUS ? doctor.famousHasNumber : doctor.hosHasNumber;
  const [isFavourite, toggleFavourite] = useFavourite(doctor);
  return (
    <Card style={styles.card}>
      <Pressable
        style={styles.doctor}
        onPress={() => navigate('DoctorDetailPage', { dUserId, isFamousDoctors: kind })}
        accessibilityRole="button"
      >
        <View style={styles.header}>
          <RoundAvatar source={headIcon} height={52} />
          <View style={styles.texts}>
            <View style={styles.row}>
              <Text style={styles.name}>{realName}</Text>
              {hasAvailableSlots && <Tag text="有号" color="green" />}
            </View>
            <Text style={styles.text}>{[userTitle, deptName].filter(Boolean).join('  ')}</Text>
            <View style={styles.row}>
              <Text style={styles.text}>{hospitalName}</Text>
              {visitFlag && <Tag text="就诊过" color="theme" />}
            </View>
          </View>
        </View>
        {!!doctor.goodField && (
          <Text style={styles.text} numberOfLines={2}>{`擅长：${doctor.goodField}`}</Text>
        )}
        <Text style={styles.text}>
          接诊量：
          <Text style={[styles.text, receptionCount > 0 && styles.strong]}>
            {receptionCount > 0 ? Math.floor(receptionCount) : '暂无'}
          </Text>
        </Text>
        <ConsultationPrices doctor={doctor} kind={kind} />
      </Pressable>
      <Pressable
        style={styles.favouriteButton}
        onPress={toggleFavourite}
        accessibilityRole="button"
        accessibilityLabel={`${isFavourite ? '取消收藏' : '收藏'}${realName}`}
      >
        {isFavourite ? (
          <FullHeart size={22} color={colors.error} />
        ) : (
          <Heart size={22} color={colors.tertiaryText} strokeWidth={1.8} />
        )}
      </Pressable>
    </Card>
  );
}

/** Returns the price label for one type of consultation, or a placeholder if it is not offered or has no price. */
function priceText({ serviceOpen, price }: DoctorSummary['services'][number]) {
  if (serviceOpen !== '1') return '暂未开通';
  const amount = withCents(price);
  return amount ? `${amount}元` : '暂无';
}

function ConsultationPrices({ doctor, kind }: Pick<DoctorRowProps, 'doctor' | 'kind'>) {
  const { primary, tint } = usePalette();
  const { services, famousPrice, recentlyScheduleTime } = doctor;
  const nextAvailableDate = datePart(recentlyScheduleTime.trim());
  // `kind` is set in a list for booking appointments. The second entry of `services` can't be booked there, so hide it.
  const shownConsultationTypes = kind ? services.filter((_, index) => index !== 1) : services;
  return (
    <View style={styles.prices}>
      {shownConsultationTypes.map((consultationType, index) => {
        const isRevisit = consultationType.serviceCode === REVISIT_SERVICE_CODE;
        const price = kind === FAMOUS && isRevisit ? famousPrice : consultationType.price;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: these rows hold no state, so the index is a safe key
          <View key={index} style={styles.row}>
            <Tag text={isRevisit ? '复诊' : '咨询'} />
            <Text style={styles.strong}>{priceText({ ...consultationType, price })}</Text>
          </View>
        );
      })}
      {kind &&
        (nextAvailableDate ? (
          <View style={styles.row}>
            <Text style={styles.dateLabel}>最近可预约日期</Text>
            <Text style={[styles.date, { color: primary, backgroundColor: tint }]}>{nextAvailableDate}</Text>
          </View>
        ) : (
          <Tag text="暂无服务时间" />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: 0 },
  doctor: { padding: 16, gap: 8 },
  header: { flexDirection: 'row', gap: 12, paddingRight: 36 },
  texts: { flex: 1, gap: 2 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 25, fontWeight: '600' },
  text: { flexShrink: 1, fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  strong: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text },
  dateLabel: { fontSize: 13, color: colors.tertiaryText },
  date: {
    paddingHorizontal: 6,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 14,
    lineHeight: 22,
    fontWeight: '600',
  },
  prices: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: 8,
    paddingTop: 10,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  favouriteButton: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
