/*
 * Turns raw touches into a zoom and position. A gesture runs from `touch` through `move` to
 * `release`, and moves are measured from the view saved at its start. Each change passes through
 * `apply`, which fits it to the frame before showing it.
 */
import { FITTED, fitView, zoomBy, type Frame, type View } from './zoom';

const DOUBLE_TAP = 280;
const DOUBLE_TAP_ZOOM = 2.5;
const SLIP = 4;

interface Touch {
  pageX: number;
  pageY: number;
}
const distance = ([a, b]: readonly Touch[]) => Math.hypot(a.pageX - b.pageX, a.pageY - b.pageY);

/** Keeps a picture's zoom and position while fingers, mouse and buttons change them. `show` gets each new state. */
export function createGestures(show: (view: View) => void) {
  let frame: Frame = { width: 0, height: 0 };
  let view = FITTED;
  // Drags add their whole distance to this, not to the last view, so steps don't pile up.
  let start = FITTED;
  /** The distance between the fingers when a pinch began; 0 while there is none. */
  let span = 0;
  let moved = false;
  // No first tap can pair with this; a completed double tap restores it, so a third tap starts
  // over.
  let lastTap = -Infinity;

  const apply = (next: View) => {
    view = fitView(next, frame);
    show(view);
  };

  return {
    resize(next: Frame) {
      frame = next;
      apply(view);
    },
    zoom: (factor: number) => apply(zoomBy(view, factor, frame)),
    fit: () => apply(FITTED),

    touch() {
      start = view;
      span = 0;
      moved = false;
    },
    move(touches: readonly Touch[], dx: number, dy: number) {
      if (touches.length > 1) {
        if (!span) {
          start = view;
          span = distance(touches);
        }
        if (span) apply({ ...start, scale: (start.scale * distance(touches)) / span });
      } else if (!span && view.scale > 1) {
        apply({ ...view, x: start.x + dx, y: start.y + dy });
      }
      moved ||= touches.length > 1 || Math.abs(dx) > SLIP || Math.abs(dy) > SLIP;
    },
    release(now = Date.now()) {
      // A pinch ending at 1.04 snaps back; one at 1.06 stays.
      if (span && view.scale < 1.05) apply(FITTED);
      if (span || moved) return;
      const twice = now - lastTap < DOUBLE_TAP;
      lastTap = twice ? -Infinity : now;
      if (twice) apply(view.scale > 1 ? FITTED : { ...FITTED, scale: DOUBLE_TAP_ZOOM });
    },
  };
}
