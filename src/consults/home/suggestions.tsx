import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { memo } from 'react';
import { View } from 'react-native';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DividedRow } from '../../trelliskit/views/dividedRow';
import { Heading } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import type { Department } from '../doctors/departments';
import type { DoctorProfile } from '../doctors/doctor';

interface DepartmentsProps {
  title: string;
  departments?: readonly Department[];
  /** Text shown when there are no departments. If omitted, the empty card is hidden. */
  emptyText?: string;
}

// The cards below are memoised, so that loading one card's data doesn't re-render the other cards.

/** A card of departments, each linking to its doctor list. */
export const Departments = memo(({ title, departments, emptyText }: DepartmentsProps) => {
  const navigate = useNavigate();
  const themed = useSuggestionStyles();
  if (!departments || (!departments.length && !emptyText)) return null;
  return (
    <Card>
      <SectionHeader title={title} linkText="全部科室" />
      {departments.length ? (
        <View style={themed.tags}>
          {departments.map((item, index) => (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the list may contain duplicate departments
              key={index}
              style={themed.tag}
              onPress={() => navigate('DoctorListPage', { item })}
              accessibilityRole="button"
            >
              <Text style={themed.tagText}>{item.deptName}</Text>
            </Pressable>
          ))}
        </View>
      ) : (
        <Text style={themed.emptyText}>{emptyText}</Text>
      )}
    </Card>
  );
});

type PopularDoctor = Pick<DoctorProfile, 'dUserId' | 'realName' | 'userTitle' | 'deptName' | 'headIcon'>;

export const PopularDoctors = memo(({ doctors }: { doctors?: readonly PopularDoctor[] }) => {
  const navigate = useNavigate();
  const themed = useSuggestionStyles();
  if (!doctors?.length) return null;
  return (
    <Card>
      <SectionHeader title="热门医生" linkText="全部医生" />
      <View style={themed.doctors}>
        {doctors.map(({ dUserId, realName, userTitle, deptName, headIcon }, index) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: the list may contain duplicate doctors
            key={index}
            style={themed.doctor}
            onPress={() => navigate('DoctorDetailPage', { dUserId })}
            accessibilityRole="button"
          >
            <View style={themed.nameRow}>
              <RoundAvatar source={headIcon} height={40} />
              <Text style={themed.name} numberOfLines={1}>
                {realName}
              </Text>
            </View>
            <DividedRow>
              {!!userTitle && <Text style={themed.text}>{userTitle}</Text>}
              {!!deptName && <Text style={themed.text}>{deptName}</Text>}
            </DividedRow>
          </Pressable>
        ))}
      </View>
    </Card>
  );
});

function SectionHeader({ title, linkText }: { title: string; linkText: string }) {
  const navigate = useNavigate();
  const themed = useSuggestionStyles();
  return (
    <Heading text={title}>
      <Pressable
        style={themed.link}
        hitSlop={10}
        onPress={() => navigate('DoctorListPage')}
        accessibilityRole="button"
        accessibilityLabel={`${title} ${linkText}`}
      >
        <Text style={themed.linkText}>{linkText}</Text>
        <ChevronRight size={16} color={colors.arrow} />
      </Pressable>
    </Heading>
  );
}

const useSuggestionStyles = themedStyles(({ primary, tint }) => ({
  link: { flexDirection: 'row', alignItems: 'center' },
  linkText: { fontSize: 14, color: colors.tertiaryText },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tag: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 18,
    backgroundColor: tint,
  },
  tagText: { fontSize: 15, lineHeight: 21, color: primary },
  emptyText: { paddingVertical: 12, textAlign: 'center', color: colors.tertiaryText },
  doctors: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  doctor: { width: '50%', gap: 6, paddingRight: 8 },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1, fontSize: 16, lineHeight: 22, fontWeight: '600' },
  text: { fontSize: 13, lineHeight: 18, color: colors.secondaryText },
}));
