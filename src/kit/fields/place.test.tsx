/*
 * Checks how typed coordinates become a point, how one pasted text fills both fields, and how the
 * rendered map pin and those texts follow each other. The first two tests call the pure functions
 * of `place` directly. The last renders the component with its map and watches what reaches
 * `onChange`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { readPoint, withTyped } from './place';
import type { PlaceField as Field } from './PlaceField';

test.each([
  ['9.0107', '-79,4661', { latitude: 9.0107, longitude: -79.4661 }],
  ['0', '-79', { latitude: 0, longitude: -79 }],
  ['', '-79', null],
  ['norte', '-79', null],
])('%s and %s are read as a point, whatever the decimal point', (latitude, longitude, point) => {
  expect(readPoint({ latitude, longitude })).toEqual(point);
});

test('both coordinates can be pasted into one field, and a comma typed there stays in it', () => {
  const was = { latitude: '', longitude: '' };
  const both = { latitude: '8.9786', longitude: '-79.5208' };
  // Each text is over one character longer than the empty field, so it counts as pasted. The
  // separator may be a comma, spaces or both, and brackets around the pair are dropped.
  for (const text of ['8.9786, -79.5208', '8.9786,-79.5208', ' (8.9786 -79.5208)']) {
    expect(withTyped(was, 'latitude', text)).toEqual(both);
    expect(withTyped(was, 'longitude', text)).toEqual(both);
  }
  // The second number of a pair needs decimals of its own. "9786" has none, so this comma stays a
  // decimal point.
  expect(withTyped(was, 'latitude', '8,9786')).toEqual({ latitude: '8,9786', longitude: '' });
  // One more character is typing, not pasting, so the text isn't split although it already reads
  // as a pair.
  const typing = { latitude: '8.9786, -79.', longitude: '' };
  expect(withTyped(typing, 'latitude', '8.9786, -79.5')).toEqual({ latitude: '8.9786, -79.5', longitude: '' });
});

test('a pin is where the coordinates say, and dragging it changes them', async () => {
  initI18n('es');
  process.env.EXPO_PUBLIC_MAPS_KEY = 'a key';
  // Loaded only after the key is set: an import at the top would run before that assignment.
  const { PlaceField } = require('./PlaceField') as { PlaceField: typeof Field };
  const onChange = jest.fn();
  await render(
    <PlaceField value={{ latitude: '9,01', longitude: '-79.4' }} onChange={onChange} latitude={{}} longitude={{}} />,
  );
  const pin = screen.root!.queryAll(({ type }) => type === 'Marker')[0];
  expect(pin.props.coordinate).toEqual({ latitude: 9.01, longitude: -79.4 });
  await fireEvent(pin, 'dragEnd', { nativeEvent: { coordinate: { latitude: 9.0107, longitude: -79.46614142 } } });
  // Six decimals are kept: -79.46614142 becomes "-79.466141", and 9.0107 is filled up with zeros.
  expect(onChange).toHaveBeenCalledWith({ latitude: '9.010700', longitude: '-79.466141' });
});
