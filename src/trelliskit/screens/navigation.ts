import { type ParamListBase, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { type ReactNode, useCallback, useEffect } from 'react';
import { isSameValue } from '../rules/json';
import { useService } from '../service';

/**
 * The screens that can be opened, each with its route parameters. Feature modules add their own:
 * `declare module '../trelliskit/screens/navigation' { interface Screens { CardList: { patient: MemberInfo } } }`
 */
// biome-ignore lint/suspicious/noEmptyInterface: feature modules extend this interface
export interface Screens {}

export type ScreenName = keyof Screens;

/** The props of a screen component: `function CardList({ route }: ScreenProps<'CardList'>)`. */
export interface ScreenProps<S extends ScreenName> {
  route: { key: string; name: S; params: Screens[S] };
}

export type Routes = { readonly [S in ScreenName]?: (props: ScreenProps<S>) => ReactNode };

/** A screen name with its route parameters. */
export type RouteTarget = { [S in ScreenName]: { name: S; params: Screens[S] } }[ScreenName];

export type Navigation = NativeStackNavigationProp<ParamListBase>;

interface NavigateOptions {
  /** Replaces the calling screen instead of opening on top of it. */
  replace?: boolean;
}

type NavigateArguments<S extends ScreenName> = undefined extends Screens[S]
  ? [params?: Screens[S], options?: NavigateOptions]
  : [params: Screens[S], options?: NavigateOptions];

/**
 * Returns a function that opens a screen of the current service: `navigate('CardList', { patient })`. If the service
 * has no such screen, the function shows a "not available" toast. This can happen when the host supplies the name.
 */
export function useNavigate() {
  const { toast, hideOldToast } = useService();
  const navigation = useNavigation<Navigation>();
  const { key: source } = useRoute();
  return useCallback(
    <S extends ScreenName>(name: S, ...[params, { replace } = {}]: NavigateArguments<S>) => {
      const { key: target, routeNames, routes } = navigation.getState();
      if (!routeNames.includes(name)) return toast('该服务暂未开放');
      hideOldToast(); // an old toast must not linger on the next screen
      const newParams = params as object | undefined;
      const topRoute = routes.at(-1);
      if (replace) {
        if (routes.some(({ key }) => key === source))
          navigation.dispatch({ ...StackActions.replace(name, newParams), source, target });
      } else if (!navigation.isFocused() && topRoute?.name === name) {
        // The requested screen is already on top, e.g. because the user tapped two list rows in quick succession. If
        // the new parameters differ, replace the top screen so that it starts with fresh state.
        if (!isSameValue(topRoute.params, newParams))
          navigation.dispatch(StackActions.replace(name, newParams));
      } else navigation.navigate(name as string, newParams);
    },
    [toast, hideOldToast, navigation, source],
  );
}

/**
 * Returns a function that closes screens. `closeScreen()` closes the calling screen. `closeScreen('CardList')` closes
 * the topmost `CardList` screen and all screens above it. The function does nothing and returns false if the screen to
 * close is not open or is the service's first screen.
 */
export function useCloseScreen() {
  const { dismissModals } = useService();
  const navigation = useNavigation<Navigation>();
  const { key } = useRoute();
  return (name?: ScreenName): boolean => {
    const { key: target, routes } = navigation.getState();
    const index = routes.map(route => (name ? route.name : route.key)).lastIndexOf(name ?? key);
    if (index < 1) return false;
    if (name || navigation.isFocused()) dismissModals(); // dismisses the closing screen's dialogs and sheets
    if (name) navigation.dispatch(StackActions.pop(routes.length - index));
    else navigation.dispatch({ ...StackActions.pop(), source: key, target });
    return true;
  };
}

/**
 * Returns a function that goes back to the service's first screen. The function does nothing while the calling screen
 * is unfocused.
 */
export function usePopToTop() {
  const navigation = useNavigation<Navigation>();
  return () => {
    if (navigation.isFocused()) navigation.popToTop();
  };
}

/**
 * Reports the use of the calling screen to the host on mount and whenever `reportKey` changes, in addition to the usage
 * report for the navigation to the screen.
 */
export function useRepeatedUsageReport(reportKey?: number) {
  const navigation = useNavigation<Navigation>();
  // The service reports each change of the navigation state, and setting the screen's parameters is such a change.
  // biome-ignore lint/correctness/useExhaustiveDependencies: also runs when `reportKey` changes
  useEffect(() => navigation.setParams({}), [navigation, reportKey]);
}
