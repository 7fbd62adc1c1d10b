import { useEffect, useMemo, useState } from 'react';
import { findFocusedRoute, type NavigationState, type PartialState } from '@react-navigation/native';
import { noteOpened } from '@/kit/layout/broughtBack';
import type { AppLinking } from './links';

// A reload leaves only the address, and most pages were opened with more than it holds. So the tab keeps the navigation
// state of each entry in its history, by the id that the navigator gives it, and hands it back in place of what the
// address says.

type Page = PartialState<NavigationState>;

const KEY = '@pages';
/** A browser's history holds no more entries of a tab. */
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

/** Whenever the page is hidden: the browser may end it then without a further event. */
function save() {
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ owner, pages: [...pages] }));
  } catch {
    forget(); // no room: the session's token and profile need what there is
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

/** A navigator's state without its own key, which another navigator wouldn't accept. */
const lasting = ({ index, history, routes }: NavigationState): Page => ({
  index,
  history,
  routes: routes.map(({ key, name, params, state }) =>
    // Without the tabs' own parameters: those name a tab to open, and would open it again.
    state ? { key, name, state: lasting(state as NavigationState) } : { key, name, params },
  ),
});

/** The state whose address the navigator asked for last: it does so right before it writes the entry. */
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
    if (write === 'replaceState' && !remembered.has(state.id)) remembered.clear(); // as the navigator does
    remembered.add(state.id);
    pages.delete(state.id);
    pages.set(state.id, lasting(asked));
    asked = undefined;
    front = history.state;
    if (pages.size > MOST) pages.delete(pages.keys().next().value!);
  };
}

const focusOf = (page: Page) => findFocusedRoute(page)?.key;
/** Whether `page` is the one shown, or was opened from it and left. */
const isShownOrAbove = (page: Page, shown: Page) =>
  shown.routes.every(({ key }, at) => key === page.routes[at]?.key) &&
  (page.routes.length > shown.routes.length || focusOf(page) === focusOf(shown));

/** The current entry, and its place in the tab's history. */
let front: { id?: string; place?: number } = {};
window.addEventListener('popstate', arrive, { capture: true }); // before the navigator hears of it

function arrive(event: PopStateEvent) {
  const { id, place } = history.state ?? {};
  const page = pages.get(id);
  if (!page || remembered.has(id)) return;
  // After a reload, the arrow in a header can't go back in the history: it writes the screen beneath over the current
  // entry. The entries before it would show that screen once more, or the one that was left by the arrow: skip them.
  const shown = pages.get(front.id!);
  if (place < front.place! && shown && isShownOrAbove(page, shown)) {
    event.stopImmediatePropagation();
    front = { ...front, place };
    return history.back();
  }
  // The navigator looks for this entry among those it remembers, falls back to the first of them, and shows that one's
  // screen if both have the same address. With another address for a moment, it calls `getStateFromPath` instead, and
  // then writes the right address again.
  change(history.state, '', `${window.location.pathname}?again`);
}

/**
 * After a reload, restores the screens that somebody had open, also when they go back and forward. They belong to one
 * person, role, building and unit: for any other `newOwner` they are forgotten.
 */
export function useKeptPages(linking: AppLinking, newOwner: string): AppLinking {
  // Once, before the navigator asks for its first page.
  useState(() => {
    if (owner !== newOwner) forget();
    owner = newOwner;
  });
  // When only the role changes, the navigator stays mounted and its pages stay valid.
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
