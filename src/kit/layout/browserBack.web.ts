import { useEffect } from 'react';
import { useLatest } from '../useLatest';

/** The functions that close the open layers, the topmost last. */
const layers: { current: () => void }[] = [];

const { history } = window;
const add = history.pushState.bind(history);
const change = history.replaceState.bind(history);
const go = history.go.bind(history);

/**
 * Browsers report "back" only afterwards, and not how far they went: so each history entry stores its position. The app
 * was loaded at 0. While a layer is open there, a spare entry below catches "back", which would leave the app.
 */
let place: number = history.state?.place ?? 0;
const SPARE = -1;

/** The current history entry, to restore it from the spare one. */
let page: [state: object, title: string, address: string];
const note = () => void (page = [history.state, '', window.location.href]);
note();

/** Steps whose `popstate` is still to come: the navigator's own, and ours back to a page that mustn't be left. */
let underway = 0;
let returning = false;
/** If the person presses "back" again before our own step has arrived, that is repeated once there is quiet. */
let onceMore: ReturnType<typeof setTimeout> | undefined;
const QUIET = 50;

/** The position before the person's own step, while the navigator handles that. */
let from: number | undefined;

history.pushState = (state, title, address) => {
  add({ ...state, place: ++place }, title, address);
  note();
};
history.replaceState = (state, title, address) => {
  change({ ...state, place }, title, address);
  note();
};
history.go = (steps) => {
  underway += 1;
  // The navigator wants to take the same step back as `stayOnPage`, which has taken it already.
  if (returning && from === place) returning = false;
  else go(steps);
};

let hasSpare = false;
function keepSpare() {
  if (!layers.length || place > 0 || hasSpare || underway || returning) return;
  hasSpare = true;
  change({ ...history.state, place: SPARE }, '');
  add({ ...history.state, place }, '');
  note();
}

function arrive(event: PopStateEvent) {
  const to: number = event.state?.place ?? place;
  if (returning) {
    event.stopImmediatePropagation();
    clearTimeout(onceMore);
    returning = to !== place;
    if (returning) onceMore = setTimeout(() => go(place - to), QUIET);
    else note();
  } else if (!underway && layers.length && to !== place) {
    event.stopImmediatePropagation();
    returning = true;
    go(place - to);
    layers.at(-1)!.current();
  } else if (to === SPARE) {
    event.stopImmediatePropagation();
    hasSpare = false;
    change(...page); // in a tab with nothing else to go back to, the page stays
    go(-1);
  } else {
    if (underway) underway -= 1;
    else {
      from = place;
      setTimeout(() => (from = undefined));
    }
    place = to;
    note();
  }
  keepSpare();
}
window.addEventListener('popstate', arrive, { capture: true }); // before the navigator's own listener

/** Undoes a browser's step away from a form that asks first. After a reload, the navigator itself can't. */
export function stayOnPage() {
  if (from === undefined || from === place) return;
  returning = true;
  go(from - place);
  place = from;
}

/** Makes a browser's "back" close the open layer instead of the screen beneath. */
export function useBackToClose(isOpen: boolean, close: () => void) {
  const latest = useLatest(close);
  useEffect(() => {
    if (!isOpen) return;
    layers.push(latest);
    keepSpare();
    return () => void layers.splice(layers.indexOf(latest), 1);
  }, [isOpen, latest]);
}
