import { useEffect, useMemo, useState } from 'react';
import { findFocusedRoute, type NavigationState, type PartialState } from '@react-navigation/native';
import { noteOpened } from '@/kit/layout/broughtBack';
import type { AppLinking } from './links';

// A reload leaves only the address, and most pages were opened with more than it holds. So the tab keeps the navigation
// state of each entry in its history, by the id that the navigator gives it, and hands it back in place of what the
// address says.

type Page = PartialState<NavigationState>;

const KEY = '@pages';
/** Browsers keep no more entries of a tab. */
const MOST = 50;

let owner: string | undefined;
let pages = new Map<string, Page>();
try {
  const kept = JSON.parse(sessionStorage.getItem(KEY) ?? '{}');
  owner = kept.owner;
  pages = new Map(kept.pages);
  pages.forEach(({ routes }) => routes.forEach(({ key }) => key && noteOpened(key)));
} catch {
  // The browser forbids storage: a reload goes by the address.
}

/** A page that is hidden may be ended without another word. */
function save() {
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ owner, pages: [...pages] }));
  } catch {
    forget(); // no room: the session's own entries need what there is
  }
}
function forget() {
  pages.clear();
  try {
    sessionStorage.removeItem(KEY);
  } catch {
    // nothing was stored either
  }
}
window.addEventListener('pagehide', save);
document.addEventListener('visibilitychange', () => document.hidden && save());

/** A navigator's state without what only the running one has: its own key. */
const lasting = ({ index, history, routes }: NavigationState): Page => ({
  index,
  history,
  routes: routes.map(({ key, name, params, state }) =>
    // The parameters of the tabs say which of them to open: they would open it again.
    state ? { key, name, state: lasting(state as NavigationState) } : { key, name, params },
  ),
});

/** The navigator asks for a state's address right before it writes the entry. */
let asked: NavigationState | undefined;
/** Entries that the navigator itself remembers: those written since the page was loaded. */
const remembered = new Set<string>();

const { history } = window;
const change = History.prototype.replaceState.bind(history);
for (const write of ['pushState', 'replaceState'] as const) {
  const original = history[write];
  history[write] = (state, title, address) => {
    original(state, title, address);
    if (!state?.id || !asked) return;
    if (write === 'replaceState' && !remembered.has(state.id)) remembered.clear(); // it begins anew, too
    remembered.add(state.id);
    pages.delete(state.id);
    pages.set(state.id, lasting(asked));
    asked = undefined;
    front = history.state;
    if (pages.size > MOST) pages.delete(pages.keys().next().value!);
  };
}

const focusOf = (page: Page) => findFocusedRoute(page)?.key;
/** Whether it is the page that is shown, or one that stood above it and was left. */
const standsOn = (page: Page, shown: Page) =>
  shown.routes.every(({ key }, at) => key === page.routes[at]?.key) &&
  (page.routes.length > shown.routes.length || focusOf(page) === focusOf(shown));

/** The entry in front, and where it stands in the tab's history. */
let front: { id?: string; place?: number } = {};
window.addEventListener('popstate', arrive, { capture: true }); // before the navigator hears of it

function arrive(event: PopStateEvent) {
  const { id, place } = history.state ?? {};
  const page = pages.get(id);
  if (!page || remembered.has(id)) return;
  // The arrow in a header can't go back in the history of a page that was loaded anew: it writes the screen beneath over
  // the entry in front. Those before it show that screen once more, or what was left by the arrow.
  const shown = pages.get(front.id!);
  if (place < front.place! && shown && standsOn(page, shown)) {
    event.stopImmediatePropagation();
    front = { ...front, place };
    return history.back();
  }
  // The navigator looks for the entry among those it remembers, falls back to the first of them, and shows that one's
  // page if both have the same address. With an address of its own for a moment, the entry is asked for instead, through
  // `getStateFromPath`; then the navigator writes the right address again.
  change(history.state, '', `${window.location.pathname}?again`);
}

/**
 * Brings back the pages of one person in one place after a reload, and when they go back and forward. Whoever comes
 * next finds none of them.
 */
export function useKeptPages(linking: AppLinking, newOwner: string): AppLinking {
  // Once, before the navigator asks for its first page.
  useState(() => {
    if (owner !== newOwner) forget();
    owner = newOwner;
  });
  // The navigator stays when only the role changes, and so do its pages.
  useEffect(() => void (owner = newOwner), [newOwner]);
  return useMemo(
    () => ({
      ...linking,
      getStateFromPath: (...args) => pages.get(history.state?.id) ?? linking.getStateFromPath(...args),
      getPathFromState: (state, ...rest) => {
        if ('key' in state) asked = state as NavigationState; // links on the page ask for addresses, too
        return linking.getPathFromState(state, ...rest);
      },
    }),
    [linking],
  );
}
