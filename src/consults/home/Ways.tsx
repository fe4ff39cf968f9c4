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
import { FAMOUS, USUAL } from '../doctors/doctor';

/** Shortcuts to regular booking, famous doctors and the user's own doctors. */
export const Ways = memo(() => {
  const open = useNavigate();
  const themed = useWayStyles();
  return (
    <Card style={themed.ways}>
      <Way
        main
        text="预约复诊"
        icon={CalendarClock}
        press={() => open('DepartmentListPage', { isFamousDoctors: USUAL, titleName: '预约复诊' })}
      />
      <Way
        text="名医名家"
        icon={Award}
        press={() => open('DepartmentListPage', { isFamousDoctors: FAMOUS, titleName: '名医名家' })}
      />
      <Way text="我的医生" icon={UserRoundCheck} press={() => open('MyDoctorListPage')} />
    </Card>
  );
});

interface WayProps {
  text: string;
  icon: Icon;
  press(): void;
  /** Whether to highlight this shortcut as the primary action. */
  main?: boolean;
}

function Way({ text, icon: Icon, press, main }: WayProps) {
  const themed = useWayStyles();
  const { primary } = usePalette();
  return (
    <Pressable style={themed.way} onPress={press} accessibilityRole="button">
      <View style={[themed.sign, main && themed.mainSign]}>
        <Icon size={26} color={main ? colors.card : primary} strokeWidth={1.8} />
      </View>
      <Text style={[themed.wayText, main && themed.mainText]}>{text}</Text>
    </Pressable>
  );
}

const useWayStyles = themedStyles(({ primary, tint }) => ({
  ways: { flexDirection: 'row', paddingHorizontal: 4 },
  way: { flex: 1, alignItems: 'center', gap: 8 },
  sign: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tint,
  },
  mainSign: { backgroundColor: primary },
  wayText: { fontSize: 15, lineHeight: 21, fontWeight: '500' },
  mainText: { fontWeight: '600' },
}));
