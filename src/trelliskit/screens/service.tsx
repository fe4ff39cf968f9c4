import {
  BaseNavigationContainer,
  DefaultTheme,
  LinkingContext,
  type NavigationState,
  type ParamListBase,
  type PartialState,
  useNavigationContainerRef,
} from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackHeaderProps } from '@react-navigation/native-stack';
import { type ComponentType, type ReactElement, type ReactNode, useCallback, useState } from 'react';
import { markViewChanged } from '../device/doubleTap';
import { useBackKey } from '../overlay/backKey';
import type { LaunchRecord } from '../service';
import { type Service, useService } from '../service';
import type { Endpoints } from '../service/endpoints';
import { installEndpoints } from '../service/endpoints';
import { colors } from '../views/theme';
import { Boundary } from './boundary';
import { closeService } from './closeService';
import { Closing, NavigatorHeader } from './header';
import type { LazyComponent } from './lazy';
import type { Routes, RouteTarget, ScreenName } from './navigation';

export interface Route {
  name: string;
  params?: Record<string, unknown>;
}

interface Definition {
  /** Usage code, sent with every usage report. */
  features?: string;
  endpoints?: readonly Endpoints[];
  /** What else has to stand before the first screen. */
  ready?(service: Service): void;
  routes: Routes;
  /** The first screen, where the launch decides it or gives it something. */
  start?(service: Service): RouteTarget | undefined;
  /** The page name of usage reports; without it the service sends none. */
  report?(route: Route, service: Service): string;
  /** What is reported when the service starts. */
  firstReport?: string | ((service: Service) => string);
  /** How the arrow hands control back to the host, by the screen that the service has started with. */
  close?(service: Service, screen: ScreenName): void;
}

export interface ServiceRoot {
  (props: { Parmas: LaunchRecord }): ReactNode;
  /** Ends when its code has come, or hasn't: then the screen says so. */
  firstScreen?: Promise<void>;
}

/** A service's root: it sets itself up once for each launch, then shows its screens. */
export function defineService(definition: Definition): ServiceRoot {
  const Stack = createNativeStackNavigator<ParamListBase>();
  const {
    features = '',
    endpoints = [],
    routes,
    report,
    firstReport,
    close = service => closeService(service),
  } = definition;

  const setUp = (service: Service) => {
    for (const table of endpoints) installEndpoints(service, table);
    service.features = features;
    if (firstReport)
      service.host.reportUsage(typeof firstReport === 'string' ? firstReport : firstReport(service));
    definition.ready?.(service);
    return definition.start?.(service);
  };
  const [firstScreen] = Object.values(routes) as Partial<LazyComponent<never>>[];

  // biome-ignore lint/correctness/noComponentHookFactories: made once, when the service's code is loaded
  function ServiceRoot() {
    const { service, host, hidePassedToast } = useService();
    const [first] = useState(() => setUp(service));
    const leave = useCallback((screen: ScreenName) => close(service, screen), [service]);
    const navigation = useNavigationContainerRef();
    // React Navigation's own container takes the key from whichever service is in front.
    useBackKey(() => navigation.canGoBack() && navigation.goBack());
    return (
      <Closing value={leave}>
        <LinkingContext value={noLinks}>
          <BaseNavigationContainer
            ref={navigation}
            theme={theme}
            initialState={first && { routes: [first] }}
            onStateChange={state => {
              markViewChanged();
              hidePassedToast();
              const route = focusedRoute(state);
              if (route && report) host.reportUsage(report(route, service));
            }}
          >
            <Stack.Navigator screenOptions={{ header }} screenLayout={withBoundary}>
              {Object.entries(routes).map(([name, screen]) => (
                <Stack.Screen key={name} name={name} component={screen as ComponentType} />
              ))}
            </Stack.Navigator>
          </BaseNavigationContainer>
        </LinkingContext>
      </Closing>
    );
  }
  return Object.assign(ServiceRoot, { firstScreen: firstScreen?.load?.() });
}

/** No screen has an address. */
const noLinks = {};

const header = (props: NativeStackHeaderProps) => <NavigatorHeader {...props} />;

const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: colors.page } };

/** A screen that can't be drawn keeps its header, and with it the way back. */
const withBoundary = ({ children }: { children: ReactElement }) => <Boundary>{children}</Boundary>;

type State = NavigationState | PartialState<NavigationState> | undefined;

function focusedRoute(state: State): Route | undefined {
  const route = state?.routes[state.index ?? state.routes.length - 1];
  return route?.state ? focusedRoute(route.state) : (route as Route | undefined);
}
