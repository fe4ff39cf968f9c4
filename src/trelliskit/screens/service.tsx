import {
  DefaultTheme,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  type PartialState,
  StackActions,
  useIsFocused,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackHeaderProps,
  type NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { type ComponentType, useLayoutEffect, useRef, useState } from 'react';
import { host } from '../host';
import { hideToast, toast, useBackKey } from '../overlay';
import { installEndpoints, type LaunchRecord, session, variables } from '../session';
import type { Endpoints } from '../session/endpoints';
import { colors } from '../views/theme';
import { Header, type HeaderContent } from './header';

export interface Route {
  name: string;
  params?: Record<string, unknown>;
}

interface Service {
  /** Usage code, sent with every usage report. */
  features?: string;
  endpoints?: readonly Endpoints[];
  /** What else has to stand before the first screen. */
  ready?(launch: LaunchRecord): void;
  // biome-ignore lint/suspicious/noExplicitAny: each screen names its own parameters
  routes: Record<string, ComponentType<any>>;
  /** The first route, where the launch decides it. */
  start?(launch: LaunchRecord): string | undefined;
  /** The page name of usage reports; without it the service sends none. */
  report?(route: Route): string;
  /** What is reported when the service starts. */
  firstReport?: string | ((launch: LaunchRecord) => string);
}

/** A service's root: it sets itself up once for each launch, then shows its screens. */
export function defineService(service: Service): ComponentType<{ Parmas: LaunchRecord }> {
  const Stack = createNativeStackNavigator<ParamListBase>();
  const { features = '', endpoints = [], routes, report, firstReport } = service;

  const setUp = () => {
    for (const table of endpoints) installEndpoints(table);
    session.features = features;
    if (firstReport) host.reportUsage(typeof firstReport === 'string' ? firstReport : firstReport(variables));
    service.ready?.(variables);
    return service.start?.(variables);
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once, when the service's code is loaded
  return function ServiceRoot() {
    const [first] = useState(setUp);
    return (
      <NavigationContainer
        theme={theme}
        documentTitle={{ enabled: false }}
        onStateChange={state => {
          const route = focusedRoute(state);
          if (route && report) host.reportUsage(report(route));
        }}
      >
        <Stack.Navigator initialRouteName={first} screenOptions={screenOptions}>
          {Object.entries(routes).map(([name, screen]) => (
            <Stack.Screen key={name} name={name} component={screen} />
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    );
  };
}

const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: colors.page } };
const headerOf = (content: HeaderContent) => (props: NativeStackHeaderProps) => (
  <Header {...content} back={content.back ?? (props.back ? props.navigation.goBack : closeService)} />
);
const screenOptions = { header: headerOf({}) };

export const closeService = () => host.send('popView', '');

type State = NavigationState | PartialState<NavigationState> | undefined;

function focusedRoute(state: State): Route | undefined {
  const route = state?.routes[state.index ?? state.routes.length - 1];
  return route?.state ? focusedRoute(route.state) : (route as Route | undefined);
}

export type Navigation = NativeStackNavigationProp<ParamListBase>;

interface ScreenHeader extends HeaderContent {
  /** The screen brings its own controls. */
  hidden?: boolean;
}

/** The header of a screen. A `back` of its own also takes the place of the swipe and the back key. */
export function useHeader({ title, subtitle, ground, right, back, hidden = false }: ScreenHeader) {
  const navigation = useNavigation<Navigation>();
  const latest = useRef({ right, back });
  latest.current = { right, back };
  const [action, hasBack] = [right?.[0], !!back];
  // Options redraw the whole navigator, so they change only when something to be seen does.
  useLayoutEffect(() => {
    const content: HeaderContent = {
      title,
      subtitle,
      ground,
      right: action === undefined ? undefined : [action, () => latest.current.right?.[1]()],
      back: hasBack ? () => latest.current.back?.() : undefined,
    };
    navigation.setOptions({ header: headerOf(content), headerShown: !hidden, gestureEnabled: !hasBack });
  }, [navigation, title, subtitle, ground, action, hasBack, hidden]);
  // A screen below another one keeps its header, but the back key is no longer for it.
  useBackKey(useIsFocused() ? back : undefined);
}

/** Opens a screen of the running service, or puts it in this one's place; one that isn't there yet says so. */
export function useOpen() {
  const navigation = useNavigation<Navigation>();
  return (name: string, params?: object, { instead = false } = {}) => {
    if (!navigation.getState().routeNames.includes(name)) return toast('该服务暂未开放');
    hideToast(); // it was about the screen before
    if (instead) navigation.replace(name, params);
    else navigation.navigate(name, params);
  };
}

/**
 * Closes this screen, or the nearest one of a name, with all above it: `leave()`, `leave('CardList')`. A screen
 * that has gone meanwhile, and the service's first, close nothing; the answer tells.
 */
export function useLeave() {
  const navigation = useNavigation<Navigation>();
  const { key } = useRoute();
  return (name?: string): boolean => {
    const { routes } = navigation.getState();
    const at = routes.map(route => (name ? route.name : route.key)).lastIndexOf(name ?? key);
    if (at < 1) return false;
    navigation.dispatch(StackActions.pop(routes.length - at));
    return true;
  };
}
