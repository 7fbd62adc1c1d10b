import { useEffect } from 'react';
import { useLatest } from '../useLatest';

/** What closes the open layers, the topmost last. */
const layers: { current: () => void }[] = [];

const { history } = window;
const add = history.pushState.bind(history);
const change = history.replaceState.bind(history);
const go = history.go.bind(history);

/**
 * A browser tells that it went back only once it has, and not how far: each entry of the history carries its place.
 * The app was loaded at 0. Below that, a spare entry takes the first step back, or that would leave the app.
 */
let place: number = history.state?.place ?? 0;
const SPARE = -1;

/** The page as it stands in the history, to be found again from the spare entry. */
let page: [state: object, title: string, address: string];
const note = () => void (page = [history.state, '', window.location.href]);
note();

/** Steps that haven't arrived yet: the navigator's own, and ours back to where something holds the page. */
let underway = 0;
let returning = false;
/** On a slow phone somebody presses back again before ours has arrived: once that is quiet, it is tried anew. */
let onceMore: ReturnType<typeof setTimeout> | undefined;
const QUIET = 50;

/** Where the browser's own step came from, while the navigator hears of it. */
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
  // The step of `stayOnPage` serves the navigator as well.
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
window.addEventListener('popstate', arrive, { capture: true }); // before the navigator hears of it

/** Takes back the browser's step away from a form that asks first. The navigator can't, once the page was reloaded. */
export function stayOnPage() {
  if (from === undefined || from === place) return;
  returning = true;
  go(from - place);
  place = from;
}

/** Lets a browser's back close what stands over the screen, in place of the screen beneath. */
export function useBackToClose(isOpen: boolean, close: () => void) {
  const latest = useLatest(close);
  useEffect(() => {
    if (!isOpen) return;
    layers.push(latest);
    keepSpare();
    return () => void layers.splice(layers.indexOf(latest), 1);
  }, [isOpen, latest]);
}
