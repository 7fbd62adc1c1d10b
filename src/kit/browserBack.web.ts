import { useEffect } from 'react';
import { useLatest } from './useLatest';

/** What closes the open layers, the topmost last. */
const layers: { current: () => void }[] = [];

/**
 * A browser's back only ever takes away a page. While a layer is open, the history therefore holds the page twice:
 * back takes the copy, and the layer with it. The copy stays when a layer closes in another way; then the page's next
 * step replaces it or goes back over it.
 */
let isCopy = false;
/** Steps through the history that the navigator has begun. Until they arrive, nothing can be added to it. */
let underway = 0;

const { history } = window;
const [add, go] = [history.pushState.bind(history), history.go.bind(history)];

function copyPage() {
  if (!layers.length || isCopy || underway) return;
  add(history.state, '');
  isCopy = true;
}

history.pushState = (...page) => {
  if (isCopy) history.replaceState(...page);
  else add(...page);
  isCopy = false;
  copyPage();
};

history.go = (steps = 0) => {
  underway += 1;
  go(isCopy && steps < 0 ? steps - 1 : steps);
  isCopy = false;
};

// Before the navigator hears of it.
window.addEventListener(
  'popstate',
  (event) => {
    if (underway) underway -= 1;
    else if (isCopy) {
      isCopy = false;
      event.stopImmediatePropagation();
      if (layers.length) layers.at(-1)!.current();
      else go(-1);
    }
    setTimeout(copyPage); // once the closed layer has gone: others may stand beneath it
  },
  { capture: true },
);

/** Lets a browser's back close what stands over the screen, in place of the screen beneath. */
export function useBackToClose(isOpen: boolean, close: () => void) {
  const latest = useLatest(close);
  useEffect(() => {
    if (!isOpen) return;
    layers.push(latest);
    copyPage();
    return () => void layers.splice(layers.indexOf(latest), 1);
  }, [isOpen, latest]);
}
