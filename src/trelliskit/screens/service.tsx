import {
  DefaultTheme,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  type PartialState,
} from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackHeaderProps } from '@react-navigation/native-stack';
import { type ComponentType, type ReactElement, type ReactNode, useState } from 'react';
import { sightChanged } from '../device/doubleTap';
import { host } from '../host';
import { hidePassedToast } from '../overlay';
import { installEndpoints, type LaunchRecord, session, variables } from '../session';
import type { Endpoints } from '../session/endpoints';
import { colors } from '../views/theme';
import { Boundary } from './boundary';
import { closeService } from './closeService';
import { Closing, NavigatorHeader } from './header';
import type { LazyComponent } from './lazy';
import type { Place, Routes, ScreenName } from './navigation';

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
  routes: Routes;
  /** The first screen, where the launch decides it or gives it something. */
  start?(launch: LaunchRecord): Place | undefined;
  /** The page name of usage reports; without it the service sends none. */
  report?(route: Route): string;
  /** What is reported when the service starts. */
  firstReport?: string | ((launch: LaunchRecord) => string);
  /** How the arrow hands control back to the host, by the screen that the service has started with. */
  close?(screen: ScreenName): void;
}

export interface ServiceRoot {
  (props: { Parmas: LaunchRecord }): ReactNode;
  /** Ends when its code has come, or hasn't: then the screen says so. */
  firstScreen?: Promise<void>;
}

/** A service's root: it sets itself up once for each launch, then shows its screens. */
export function defineService(service: Service): ServiceRoot {
  const Stack = createNativeStackNavigator<ParamListBase>();
  const {
    features = '',
    endpoints = [],
    routes,
    report,
    firstReport,
    close = () => closeService(),
  } = service;

  const setUp = () => {
    for (const table of endpoints) installEndpoints(table);
    session.features = features;
    if (firstReport) host.reportUsage(typeof firstReport === 'string' ? firstReport : firstReport(variables));
    service.ready?.(variables);
    return service.start?.(variables);
  };
  const [firstScreen] = Object.values(routes) as Partial<LazyComponent<never>>[];

  // biome-ignore lint/correctness/noComponentHookFactories: made once, when the service's code is loaded
  function ServiceRoot() {
    const [first] = useState(setUp);
    return (
      <Closing value={close}>
        <NavigationContainer
          theme={theme}
          documentTitle={{ enabled: false }}
          initialState={first && { routes: [first] }}
          onStateChange={state => {
            sightChanged();
            hidePassedToast('failure');
            const route = focusedRoute(state);
            if (route && report) host.reportUsage(report(route));
          }}
        >
          <Stack.Navigator screenOptions={{ header }} screenLayout={withBoundary}>
            {Object.entries(routes).map(([name, screen]) => (
              <Stack.Screen key={name} name={name} component={screen as ComponentType} />
            ))}
          </Stack.Navigator>
        </NavigationContainer>
      </Closing>
    );
  }
  return Object.assign(ServiceRoot, { firstScreen: firstScreen?.load?.() });
}

const header = (props: NativeStackHeaderProps) => <NavigatorHeader {...props} />;

const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: colors.page } };

/** A screen that can't be drawn keeps its header, and with it the way back. */
const withBoundary = ({ children }: { children: ReactElement }) => <Boundary>{children}</Boundary>;

type State = NavigationState | PartialState<NavigationState> | undefined;

function focusedRoute(state: State): Route | undefined {
  const route = state?.routes[state.index ?? state.routes.length - 1];
  return route?.state ? focusedRoute(route.state) : (route as Route | undefined);
}
