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
import type { LaunchParameters } from '../service';
import { type Service, useService } from '../service';
import type { Endpoints } from '../service/endpoints';
import { installEndpoints } from '../service/endpoints';
import { colors } from '../views/theme';
import { ErrorBoundary } from './boundary';
import { closeService } from './closeService';
import { CloseServiceContext, NavigatorHeader } from './header';
import type { LazyComponent } from './lazy';
import type { Routes, RouteTarget, ScreenName } from './navigation';

export interface Route {
  name: string;
  params?: Record<string, unknown>;
}

interface ServiceDefinition {
  /** The code that identifies the service in usage reports (analytics events sent to the host). */
  features?: string;
  /**
   * The endpoint tables to install. If several contain an operation, the last one applies. If none does, the operation
   * uses the table that defines it.
   */
  endpoints?: readonly Endpoints[];
  /** Runs any further setup before the first screen renders. */
  prepare?(service: Service): void;
  routes: Routes;
  /** Chooses the first screen and its parameters. By default, the service starts at the first entry in `routes`. */
  initialRoute?(service: Service): RouteTarget | undefined;
  /** Returns a route's page name for usage reports. If omitted, navigation isn't reported. */
  usagePage?(route: Route, service: Service): string;
  /** The page name sent in a usage report when the service starts. */
  firstUsagePage?: string | ((service: Service) => string);
  /**
   * Closes the service and returns control to the host. Called when the user goes back from the service's first screen.
   * `screen` is the name of that screen.
   */
  close?(service: Service, screen: ScreenName): void;
}

export interface ServiceRoot {
  (props: { Parmas: LaunchParameters }): ReactNode;
  /**
   * Resolves once the code of the first screen in `routes` has been preloaded. If preloading fails, the promise still
   * resolves, and the screen tries to load its code again when it renders.
   */
  firstScreenPreload?: Promise<void>;
}

/** Creates a service's root component, which sets up the service once per launch and then renders its screens. */
export function defineService(definition: ServiceDefinition): ServiceRoot {
  const Stack = createNativeStackNavigator<ParamListBase>();
  const {
    features = '',
    endpoints = [],
    routes,
    usagePage,
    firstUsagePage,
    close = service => closeService(service),
  } = definition;

  const setUp = (service: Service) => {
    for (const endpointTable of endpoints) installEndpoints(service, endpointTable);
    service.features = features;
    if (firstUsagePage)
      service.host.reportUsage(typeof firstUsagePage === 'string' ? firstUsagePage : firstUsagePage(service));
    definition.prepare?.(service);
    return definition.initialRoute?.(service);
  };
  const [firstScreen] = Object.values(routes) as Partial<LazyComponent<never>>[];

  // biome-ignore lint/correctness/noComponentHookFactories: `defineService` runs only once for each service
  function ServiceRoot() {
    const { service, host, hideOldToast } = useService();
    const [initialRoute] = useState(() => setUp(service));
    const closeFromScreen = useCallback((screen: ScreenName) => close(service, screen), [service]);
    const navigation = useNavigationContainerRef();
    // Only the topmost service should respond to the Android back key. The standard `NavigationContainer` would respond
    // in every open service, so this component uses `BaseNavigationContainer` with `useBackKey`.
    useBackKey(() => navigation.canGoBack() && navigation.goBack());
    return (
      <CloseServiceContext value={closeFromScreen}>
        <LinkingContext value={emptyLinkingContext}>
          <BaseNavigationContainer
            ref={navigation}
            theme={navigationTheme}
            initialState={initialRoute && { routes: [initialRoute] }}
            onStateChange={state => {
              markViewChanged();
              hideOldToast();
              const route = focusedRouteOf(state);
              if (route && usagePage) host.reportUsage(usagePage(route, service));
            }}
          >
            <Stack.Navigator screenOptions={screenOptions} screenLayout={renderInErrorBoundary}>
              {Object.entries(routes).map(([name, screen]) => (
                <Stack.Screen key={name} name={name} component={screen as ComponentType} />
              ))}
            </Stack.Navigator>
          </BaseNavigationContainer>
        </LinkingContext>
      </CloseServiceContext>
    );
  }
  return Object.assign(ServiceRoot, { firstScreenPreload: firstScreen?.preload?.() });
}

/** An empty linking context: no screen can be opened by URL. */
const emptyLinkingContext = {};

const screenOptions = {
  header: (props: NativeStackHeaderProps) => <NavigatorHeader {...props} />,
  // Only a swipe from the screen's edge goes back. By default, iOS 26 would also go back when the user swipes across a
  // chart or between photos.
  fullScreenGestureEnabled: false,
};

const navigationTheme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: colors.page } };

/** Wraps a screen in an error boundary, so that the header and back button remain if the screen fails to render. */
const renderInErrorBoundary = ({ children }: { children: ReactElement }) => (
  <ErrorBoundary>{children}</ErrorBoundary>
);

type NavigatorState = NavigationState | PartialState<NavigationState> | undefined;

function focusedRouteOf(state: NavigatorState): Route | undefined {
  const route = state?.routes[state.index ?? state.routes.length - 1];
  return route?.state ? focusedRouteOf(route.state) : (route as Route | undefined);
}
