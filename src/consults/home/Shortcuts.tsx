import Award from 'lucide-react-native/icons/award';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import UserRoundCheck from 'lucide-react-native/icons/user-round-check';
import { memo } from 'react';
import { View } from 'react-native';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card, type Icon } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { FAMOUS, REGULAR } from '../doctors/doctor';

/** Shortcuts to regular booking, famous doctors and the user's own doctors. */
export const Shortcuts = memo(() => {
  const navigate = useNavigate();
  const themed = useShortcutStyles();
  return (
    <Card style={themed.card}>
      <Shortcut
        isPrimary
        text="预约复诊"
        icon={CalendarClock}
        onPress={() => navigate('DepartmentListPage', { isFamousDoctors: REGULAR, titleName: '预约复诊' })}
      />
      <Shortcut
        text="名医名家"
        icon={Award}
        onPress={() => navigate('DepartmentListPage', { isFamousDoctors: FAMOUS, titleName: '名医名家' })}
      />
      <Shortcut text="我的医生" icon={UserRoundCheck} onPress={() => navigate('MyDoctorListPage')} />
    </Card>
  );
});

interface ShortcutProps {
  text: string;
  icon: Icon;
  onPress(): void;
  isPrimary?: boolean;
}

function Shortcut({ text, icon: Icon, onPress, isPrimary }: ShortcutProps) {
  const themed = useShortcutStyles();
  const { primary } = usePalette();
  return (
    <Pressable style={themed.shortcut} onPress={onPress} accessibilityRole="button">
      <View style={[themed.iconCircle, isPrimary && themed.primaryIconCircle]}>
        <Icon size={26} color={isPrimary ? colors.card : primary} strokeWidth={1.8} />
      </View>
      <Text style={[themed.text, isPrimary && themed.primaryText]}>{text}</Text>
    </Pressable>
  );
}

const useShortcutStyles = themedStyles(({ primary, tint }) => ({
  card: { flexDirection: 'row', paddingHorizontal: 4 },
  shortcut: { flex: 1, alignItems: 'center', gap: 8 },
  iconCircle: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tint,
  },
  primaryIconCircle: { backgroundColor: primary },
  text: { fontSize: 15, lineHeight: 21, fontWeight: '500' },
  primaryText: { fontWeight: '600' },
}));
