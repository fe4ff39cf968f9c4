import { type ParamListBase, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { hideToast, toast, withdrawSheets } from '../overlay';
import { isSameValue } from '../rules/json';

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
export type Place = { [S in ScreenName]: { name: S; params: Screens[S] } }[ScreenName];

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
  const navigation = useNavigation<Navigation>();
  return <S extends ScreenName>(name: S, ...[params, { instead } = {}]: Given<S>) => {
    const { routeNames, routes } = navigation.getState();
    if (!routeNames.includes(name)) return toast('该服务暂未开放');
    hideToast(); // it was about the screen before
    const given = params as object | undefined;
    const top = routes.at(-1);
    if (!navigation.isFocused() && top?.name === name) {
      // A second row was tapped while the first one's screen came: nothing of the first may stay on it.
      if (!isSameValue(top.params, given)) navigation.dispatch(StackActions.replace(name, given));
    } else if (instead) navigation.replace(name as string, given);
    else navigation.navigate(name as string, given);
  };
}

/**
 * Closes this screen, or the nearest one of a name, with all above it: `leave()`, `leave('CardList')`. A screen
 * that has gone meanwhile, and the service's first, close nothing; the answer tells.
 */
export function useLeave() {
  const navigation = useNavigation<Navigation>();
  const { key } = useRoute();
  return (name?: ScreenName): boolean => {
    const { routes } = navigation.getState();
    const at = routes.map(route => (name ? route.name : route.key)).lastIndexOf(name ?? key);
    if (at < 1) return false;
    withdrawSheets(); // they were about what closes
    navigation.dispatch(StackActions.pop(routes.length - at));
    return true;
  };
}

/** Goes back to the screen that the service has started with, whatever lies between. */
export function useFirst() {
  const navigation = useNavigation<Navigation>();
  return () => navigation.dispatch(StackActions.popToTop());
}
