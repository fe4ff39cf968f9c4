import { useNavigation } from '@react-navigation/native';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import UserRound from 'lucide-react-native/icons/user-round';
import Video from 'lucide-react-native/icons/video';
import { memo, useEffect, useState } from 'react';
import { StatusBar, View } from 'react-native';
import { deviceOS } from '../../trelliskit/device/platform';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { changes } from '../../trelliskit/request/changes';
import { numberOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { lazyScreens } from '../../trelliskit/screens/lazy';
import type { Navigation } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { useBottomInset } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { AppointmentRevisitPage } from './AppointmentRevisitPage';
import { homeTabStore, tabPageNameOf, VISITS_TAB_INDEX } from './homeTabStore';

const NetworkConsultRoomPage = lazyScreens(() => import('../rooms/NetworkConsultRoomPage'))(
  'NetworkConsultRoomPage',
);
const VisitsTab = lazyScreens(() => import('../rooms/MyRevisitPage'))('VisitsTab');
const MinePage = lazyScreens(() => import('./MinePage'))('MinePage');

/** The home tabs. The pages are memoised so that they do not re-render with the tab bar. */
const tabs = [
  { label: '预约复诊', title: '互联网医院', icon: CalendarClock, Page: memo(AppointmentRevisitPage) },
  { label: '网络诊室', title: '网络诊室', icon: Video, Page: memo(NetworkConsultRoomPage) },
  { label: '我的就诊', title: '我的就诊', icon: ClipboardList, Page: memo(VisitsTab) },
  { label: '我的', title: '我的', icon: UserRound, Page: memo(MinePage) },
];
const ROOMS_TAB_INDEX = 1;

/**
 * Returns a function that closes all screens above the tabs and selects the visits tab. The function does nothing if
 * the calling screen is not focused.
 */
export function useShowVisits() {
  const service = useService();
  const navigation = useNavigation<Navigation>();
  return () => {
    if (!navigation.isFocused()) return;
    homeTabStore.actionsFor(service).select(VISITS_TAB_INDEX);
    navigation.reset({ index: 0, routes: [{ name: 'MyTabNavigator' }] });
  };
}

/** The internet hospital's four home tabs. Each tab mounts when first shown and then keeps its state. */
export function MyTabNavigator() {
  const { service, host, launch } = useService();
  const { tabIndex, unreadCount = numberOf(launch.msgCount) ?? 0 } = homeTabStore.use();
  const [mountedTabs, setMountedTabs] = useState<readonly number[]>([tabIndex]);
  const { primary } = usePalette();
  const themed = useTabStyles();
  const bottomInset = useBottomInset();
  useHostEvent('changeUnreadMsgCount', homeTabStore.actionsFor(service).setUnreadCount);
  // The host sends these three events from its chat room and rating screens when a consultation may have changed.
  // `changes.notify` makes the screens reload their data.
  useHostEvent('nativeRefreshConsultList', changes.notify);
  useHostEvent('evaluateRefreshConsultList', changes.notify);
  useHostEvent('popToChatList', changes.notify);
  useHeader({ title: tabs[tabIndex]?.title });
  useMount(() => {
    // React Native restores this style when the scanner closes. The default, white text, is invisible on white headers.
    if (deviceOS === 'android') StatusBar.setBarStyle('dark-content', true);
    return undefined;
  });
  useEffect(() => {
    setMountedTabs(previous => (previous.includes(tabIndex) ? previous : [...previous, tabIndex]));
  }, [tabIndex]);

  const selectTab = (index: number) => {
    if (index !== tabIndex) host.reportUsage(tabPageNameOf(service, index));
    homeTabStore.actionsFor(service).select(index);
    if ([ROOMS_TAB_INDEX, VISITS_TAB_INDEX].includes(index)) homeTabStore.actionsFor(service).countPress();
  };
  return (
    <View style={themed.page}>
      {tabs.map(({ label, Page }, index) => (
        <View
          key={label}
          style={index === tabIndex ? themed.page : themed.hidden}
          aria-hidden={index !== tabIndex}
        >
          {(index === tabIndex || mountedTabs.includes(index)) && <Page />}
        </View>
      ))}
      <View style={[themed.bar, { paddingBottom: bottomInset }]} accessibilityRole="tablist">
        {tabs.map(({ label, icon: Icon }, index) => {
          const color = index === tabIndex ? primary : colors.tertiaryText;
          return (
            <Pressable
              key={label}
              style={themed.tab}
              onPress={() => selectTab(index)}
              accessibilityRole="tab"
              accessibilityState={{ selected: index === tabIndex }}
            >
              <Icon size={24} color={color} strokeWidth={1.8} />
              <Text style={[themed.label, { color }, index === tabIndex && themed.selectedLabel]}>
                {label}
              </Text>
              {index === VISITS_TAB_INDEX && unreadCount > 0 && (
                <Text style={themed.badge}>{unreadCount}</Text>
              )}
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useTabStyles = themedStyles(() => ({
  page: { flex: 1 },
  hidden: { display: 'none' },
  bar: { flexDirection: 'row', borderTopWidth: 1, borderColor: colors.line, backgroundColor: colors.card },
  tab: { flex: 1, height: 56, alignItems: 'center', justifyContent: 'center', gap: 3 },
  label: { fontSize: 13, lineHeight: 17 },
  selectedLabel: { fontWeight: '600' },
  badge: {
    position: 'absolute',
    top: 4,
    left: '55%',
    minWidth: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 18,
    textAlign: 'center',
    color: '#FFFFFF',
    backgroundColor: colors.error,
  },
}));
