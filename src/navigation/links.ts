import { useEffect, useRef } from 'react';
import { Linking } from 'react-native';
import {
  findFocusedRoute,
  getPathFromState,
  getStateFromPath,
  type LinkingOptions,
  type PathConfigMap,
} from '@react-navigation/native';
import { WEB_ORIGIN } from '@/config';
import { logFailure } from '@/config/log';
import { LINKS } from '@/kit/routing/entrances';
import { openRoute } from '@/kit/routing/openRoute';
import type { Screen } from '@/kit/routing/screens';
import { navigationRef, pollNavReady } from './ref';

const SCHEME = /^telqahome:\/\//i;

interface IrLink {
  target?: string;
  id?: string;
  vote?: string;
}

/** The screen's address that a shared link carries: "eventos/AB12" in "/abrir.html?to=eventos/AB12". */
function sharedPath(address: string): string | null {
  const [page, query] = address.split('?');
  return page.endsWith('abrir.html') ? new URLSearchParams(query).get('to') : null;
}

function addressOf(url: string): URL {
  const path = sharedPath(url);
  return new URL(path ? `https://app/${path}` : url.replace(SCHEME, 'https://app/'), 'https://app');
}

/**
 * Hears the path of the link that the app was started with, "/" without one, and then that of each link tapped while it
 * is open. Returns how to unsubscribe.
 */
export function watchPaths(hear: (path: string) => void): () => void {
  let heard = false;
  const tell = (url: string) => {
    try {
      const { pathname, search } = addressOf(url);
      hear(pathname + search);
    } catch {
      // not a valid address
    }
  };
  const subscription = Linking.addEventListener('url', ({ url }) => {
    heard = true;
    tell(url);
  });
  Linking.getInitialURL().then(
    (url) => heard || tell(url ?? '/'),
    () => undefined,
  );
  return () => subscription.remove();
}

/** "telqahome://ir/tema/123?vote=4", or the same path on the web; null for any other link. */
export function parseIrUrl(url?: string | null): IrLink | null {
  if (!url) return null;
  try {
    const { pathname, searchParams } = addressOf(url);
    const [first, target, id] = pathname.split('/').filter(Boolean);
    if (first !== 'ir') return null;
    return {
      target: target && decodeURIComponent(target),
      id: searchParams.get('id') || id,
      vote: searchParams.get('vote') || undefined,
    };
  } catch {
    return null;
  }
}

export function routeToTarget(target?: string, id?: string, { vote }: { vote?: string } = {}) {
  if (!navigationRef.isReady() || !target || !Object.hasOwn(LINKS, target)) return;
  const { screen, params } = LINKS[target](id, vote);
  try {
    openRoute(navigationRef, screen, params, { pop: screen === 'MainTabs' }); // or there would be a second set of tabs
  } catch (error) {
    logFailure('Error navegando desde deep link:', error);
  }
}

/**
 * Opens "/ir/…" links as they are tapped. The first is `path`, which waited for the sign-in, or else the link that the
 * app was started with.
 */
export function useIrLinks(path?: string) {
  const first = useRef(path);
  useEffect(() => {
    let ended = false;
    const waits: (() => void)[] = [];
    const open = (url?: string | null) => {
      const link = parseIrUrl(url);
      if (link && !ended) waits.push(pollNavReady(() => routeToTarget(link.target, link.id, link)));
    };
    if (first.current) open(first.current);
    else Linking.getInitialURL().then(open, () => undefined);
    const subscription = Linking.addEventListener('url', ({ url }) => open(url));
    return () => {
      ended = true;
      subscription.remove();
      waits.forEach((stop) => stop());
    };
  }, []);
}

export type AppLinking = ReturnType<typeof linkingFor>;

type Addressed = Record<string, Pick<Screen, 'path' | 'alias'>>;
const pathsOf = (screens: Addressed): PathConfigMap<object> =>
  Object.fromEntries(
    Object.entries(screens)
      .filter(([, { path }]) => path)
      .map(([name, { path, alias }]) => [name, alias ? { path, alias: [alias] } : path]),
  );

/** Addresses are their path only: a query would become parameters of the screen, and parameters a query. */
const withoutQuery = (path: string) => path.split(/[?#]/)[0];

/** The names of the parameters that an address can't do without. */
const needs = (path: string) => path.match(/:\w+\b(?!\?)/g)?.map((part) => part.slice(1)) ?? [];

/** The alias's address, where a parameter of the first one is missing: an event opened by its id has no code. */
function aliasFor(state: Parameters<typeof findFocusedRoute>[0], screens: Addressed): string | undefined {
  const { name = '', params = {} } = findFocusedRoute(state) ?? {};
  const { path = '', alias = '' } = screens[name] ?? {};
  const known = params as Record<string, string | undefined>;
  const isWhole = (address: string) => needs(address).every((param) => known[param]);
  if (!alias || isWhole(path) || !isWhole(alias)) return undefined;
  return `/${alias.replace(/:(\w+)/g, (_, param: string) => encodeURIComponent(known[param]!))}`;
}

/**
 * The link table, for what this person has: the same address can be a tab for one and a screen for another. `all` are
 * the screens of everybody: the address of one that this person lacks opens nothing, or "reportes/nuevo" would be taken
 * for a report.
 */
export function linkingFor(screens: Addressed, tabs?: Addressed, all: Addressed = {}) {
  const own = Object.values({ ...screens, ...tabs }).map(({ path }) => path);
  const foreign = Object.values(all).flatMap(({ path }) => (path && !own.includes(path) ? `/${path}` : []));
  const config = {
    initialRouteName: tabs && 'MainTabs', // or a page opened by its address has nothing to go back to
    screens: { ...(tabs && { MainTabs: { screens: pathsOf(tabs) } }), ...pathsOf(screens) },
  } as NonNullable<LinkingOptions<ReactNavigation.RootParamList>['config']>;
  return {
    prefixes: ['telqahome://', WEB_ORIGIN],
    filter: (url) => !parseIrUrl(url),
    config,
    // The bare origin is no screen's address: no need to look through all of them.
    getStateFromPath: (path) => {
      const address = withoutQuery(sharedPath(path) ?? path);
      const state = ['/', ...foreign].includes(address) ? undefined : getStateFromPath(address, config);
      const focused = state && findFocusedRoute(state);
      // Or the navigator would write this one again, without asking which address the page has.
      if (focused) delete focused.path;
      return state;
    },
    getPathFromState: (state) => aliasFor(state, screens) ?? withoutQuery(getPathFromState(state, config)),
  } satisfies LinkingOptions<ReactNavigation.RootParamList>;
}
