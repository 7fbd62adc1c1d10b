/*
 * Plays touches, moves and releases against the gesture state without rendering anything, and
 * checks the view it reports. The helpers pass their own clock values to `release`, so double taps
 * don't depend on the test's speed.
 */
import { createGestures } from './gestures';
import { buildDownloadUrl, FITTED, type View } from './zoom';

const fingers = (apart: number) => [
  { pageX: 0, pageY: 0 },
  { pageX: apart, pageY: 0 },
];
const finger = fingers(0).slice(1);

/**
 * Each call starts afresh with a frame of 300 by 400; `now` reads the latest view reported.
 */
function open() {
  let view: View = FITTED;
  const picture = createGestures((next) => (view = next));
  picture.resize({ width: 300, height: 400 });
  // The first move only sets the starting distance of 100; the second one scales by the ratio to
  // it.
  const pinch = (scale: number) => {
    picture.touch();
    [100, 100 * scale].forEach((apart) => picture.move(fingers(apart), 0, 0));
    picture.release(0);
  };
  const drag = (dx: number, dy: number) => {
    picture.touch();
    picture.move(finger, dx, dy);
    picture.release(0);
  };
  const tap = (now: number) => {
    picture.touch();
    picture.release(now);
  };
  return { picture, pinch, drag, tap, now: () => view };
}

// The fourth step would be 1.5 to the fourth, about 5.06, and is held at 5.
test('buttons zoom in steps between one and five times', () => {
  const { picture, now } = open();
  const steps = [1.5, 1.5, 1.5, 1.5, 1.5].map((factor) => {
    picture.zoom(factor);
    return Math.round(now().scale * 100);
  });
  expect(steps).toEqual([150, 225, 338, 500, 500]);
  picture.zoom(0.01);
  expect(now()).toEqual(FITTED);
});

test('a pinch that ends near the start snaps back', () => {
  const { pinch, now } = open();
  pinch(1.04);
  expect(now()).toEqual(FITTED);
  pinch(1.06);
  expect(now().scale).toBeCloseTo(1.06);
});

// At double size, 300 wide leaves (600 - 300) / 2 = 150 to each side, so 1000 ends there.
test('a zoomed picture moves up to its edge; a fitted one stays', () => {
  const { pinch, drag, now } = open();
  drag(50, 50);
  expect(now()).toEqual(FITTED);
  pinch(2);
  drag(1000, -30);
  expect(now()).toEqual({ scale: 2, x: 150, y: -30 });
});

// 0 and 300 are too far apart, but 300 and 550 are a pair.
test('two quick taps zoom, two more fit; slow ones and slips do nothing', () => {
  const { tap, drag, now } = open();
  [0, 300].forEach(tap);
  expect(now().scale).toBe(1);
  tap(550);
  expect(now().scale).toBe(2.5);
  drag(5, 0);
  [1000, 1100].forEach(tap);
  expect(now()).toEqual(FITTED);
});

test('the download keeps the address and names the file', () => {
  expect(buildDownloadUrl('/a.jpg')).toBe('/a.jpg?download=1');
  expect(buildDownloadUrl('/a.jpg?v=2', 'mi foto&1.jpg')).toBe('/a.jpg?v=2&download=1&name=mi%20foto%261.jpg');
});
