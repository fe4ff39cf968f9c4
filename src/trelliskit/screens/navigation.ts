import { type ParamListBase, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { type ReactNode, useCallback } from 'react';
import { isSameValue } from '../rules/json';
import { useService } from '../service';

/**
 * The screens that can be opened, each with what it has to be given. Subjects add their own:
 * `declare module '../trelliskit/screens/navigation' { interface Screens { CardList: { patient: MemberInfo } } }`
 */
// biome-ignore lint/suspicious/noEmptyInterface: the subjects fill it
export interface Screens {}

export type ScreenName = keyof Screens;

/** What a screen is drawn with: `function CardList({ route }: ScreenProps<'CardList'>)`. */
export interface ScreenProps<S extends ScreenName> {
  route: { key: string; name: S; params: Screens[S] };
}

export type Routes = { readonly [S in ScreenName]?: (props: ScreenProps<S>) => ReactNode };

/** A screen and what it is given. */
export type RouteTarget = { [S in ScreenName]: { name: S; params: Screens[S] } }[ScreenName];

export type Navigation = NativeStackNavigationProp<ParamListBase>;

interface Opening {
  /** In this screen's place. */
  instead?: boolean;
}

type Given<S extends ScreenName> = undefined extends Screens[S]
  ? [params?: Screens[S], opening?: Opening]
  : [params: Screens[S], opening?: Opening];

/**
 * Opens a screen of the running service: `open('CardList', { patient })`. One that the service doesn't have says so:
 * hosts name some.
 */
export function useOpen() {
  const { toast, hidePassedToast } = useService();
  const navigation = useNavigation<Navigation>();
  const { key: source } = useRoute();
  return useCallback(
    <S extends ScreenName>(name: S, ...[params, { instead } = {}]: Given<S>) => {
      const { key: target, routeNames, routes } = navigation.getState();
      if (!routeNames.includes(name)) return toast('该服务暂未开放');
      hidePassedToast(); // it was about the screen before
      const given = params as object | undefined;
      const top = routes.at(-1);
      if (instead) {
        if (routes.some(({ key }) => key === source))
          navigation.dispatch({ ...StackActions.replace(name, given), source, target });
      } else if (!navigation.isFocused() && top?.name === name) {
        // A second row was tapped while the first one's screen came: nothing of the first may stay on it.
        if (!isSameValue(top.params, given)) navigation.dispatch(StackActions.replace(name, given));
      } else navigation.navigate(name as string, given);
    },
    [toast, hidePassedToast, navigation, source],
  );
}

/**
 * Closes this screen, and only this one; with a name, the nearest screen of that name with all that it has led to:
 * `leave()`, `leave('CardList')`. A screen that has gone meanwhile, and the service's first, close nothing; the answer
 * tells.
 */
export function useLeave() {
  const { withdrawSheets } = useService();
  const navigation = useNavigation<Navigation>();
  const { key } = useRoute();
  return (name?: ScreenName): boolean => {
    const { key: target, routes } = navigation.getState();
    const at = routes.map(route => (name ? route.name : route.key)).lastIndexOf(name ?? key);
    if (at < 1) return false;
    if (name || navigation.isFocused()) withdrawSheets(); // they were about what closes
    if (name) navigation.dispatch(StackActions.pop(routes.length - at));
    else navigation.dispatch({ ...StackActions.pop(), source: key, target });
    return true;
  };
}

/** Goes back to the screen that the service has started with, whatever lies between; not from below another screen. */
export function usePopToTop() {
  const navigation = useNavigation<Navigation>();
  return () => {
    if (navigation.isFocused()) navigation.popToTop();
  };
}
