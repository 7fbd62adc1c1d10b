/*
 * Renders small parts of the kit and checks what a person or a screen reader gets from them:
 * roles, names, states and presses. Pure helpers for counts, times, offsets and search are checked
 * by their results alone. The expected texts are Spanish, so the language is set once before the
 * first test. The tests share one mock as press handler, cleared before each of them so that its
 * calls start at zero.
 */
import type { ComponentProps } from 'react';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { initI18n } from '@/i18n/i18n';
import * as season from '@/session/season';
import { Avatar } from './Avatar';
import BrandLogo from './BrandLogo';
import { Button } from './Button';
import { Collapsible } from './Collapsible';
import { formatBadgeCount } from './CountBadge';
import { Facts } from './Facts';
import { Input } from './fields/Input';
import { getFormBottomOffset } from './layout/contentWidth';
import { TabTitle } from './layout/TabTitle';
import { FilterChips } from './lists/FilterChips';
import { ListRow } from './lists/ListRow';
import { matchesSearch } from './lists/search';
import { formatLastUpdated } from './loading/lastUpdated';
import { Notice } from './Notice';
import { ProgressBar } from './ProgressBar';

const pressed = jest.fn();
beforeAll(() => initI18n('es'));
beforeEach(() => pressed.mockClear());

test('a button that is loading does not react', async () => {
  await render(<Button title="Guardar" loading onPress={pressed} />);
  const button = screen.getByRole('button', { name: 'Guardar', busy: true, disabled: true });
  await fireEvent.press(button);
  expect(pressed).not.toHaveBeenCalled();
  // The title isn't drawn while loading, yet the button was found by it: its accessible name can't
  // come from the visible text.
  expect(screen.queryByText('Guardar')).toBeNull();
});

test('a field says that it is required and what is wrong, and hides a password again on mounting', async () => {
  const field = <Input label="Clave" required secureTextEntry error="Muy corta" accessibilityHint="Ocho letras" />;
  await render(field);
  // A function, because the field is mounted twice and an element kept from the first time would
  // be stale.
  const input = () => screen.getByLabelText('Clave, obligatorio');
  // The error takes the place of the hint, so it is what gets read out.
  expect(input().props).toMatchObject({ secureTextEntry: true, accessibilityHint: 'Muy corta' });
  await fireEvent.press(screen.getByText('Ver'));
  expect(input().props.secureTextEntry).toBe(false);
  // A rerender would keep the state of the field; only a new mount shows that the password starts
  // hidden.
  await screen.unmount();
  await render(field);
  expect(input().props.secureTextEntry).toBe(true);
  // An empty error counts as none, so the hint comes back.
  await screen.rerender(<Input label="Clave" error="" accessibilityHint="Ocho letras" />);
  expect(screen.getByLabelText('Clave').props.accessibilityHint).toBe('Ocho letras');
});

test('phones speak a notice when it appears: what they listen to is there before', async () => {
  await render(<Notice alert title={false} />);
  const heard = screen.root;
  expect(heard?.props).toMatchObject({ 'aria-live': 'assertive', collapsable: false });
  await screen.rerender(<Notice alert title="Ingreso registrado" />);
  // It has to be the very same element: a live region announces changes to its content, and one
  // that arrives together with its text may stay silent.
  expect(screen.root).toBe(heard);
  screen.getByText('Ingreso registrado');
});

test('a row tells screen readers how many items are pending', async () => {
  await render(<ListRow title="Avisos" subtitle="Hoy" badgeCount={3} onPress={pressed} />);
  await fireEvent.press(screen.getByRole('button', { name: 'Avisos, Hoy, 3 pendientes' }));
  expect(pressed).toHaveBeenCalledTimes(1);
  await screen.rerender(<ListRow title="Avisos" disabled onPress={pressed} />);
  await fireEvent.press(screen.getByRole('button', { name: 'Avisos', disabled: true }));
  // Still one call, the one from before: the disabled row added none.
  expect(pressed).toHaveBeenCalledTimes(1);
});

// A given season wins over `decorate: false`, and null turns the decoration off. `toString` exists
// on every plain object, so a lookup that accepts inherited keys would take it for a drawing.
test.each<[string, Partial<ComponentProps<typeof BrandLogo>>, number]>([
  ['the current season’s decoration', {}, 1],
  ['none', { decorate: false }, 0],
  ['none', { season: null }, 0],
  ['that of a given season', { decorate: false, season: 'patrias' }, 1],
  ['none for a season that has no drawing', { season: 'toString' as never }, 0],
])('the logo wears %s: %p', async (_, props, drawings) => {
  // Fixes the current season, so that only the props decide the outcome of a row.
  jest.spyOn(season, 'useSeason').mockReturnValue({ season: 'navidad' } as ReturnType<typeof season.useSeason>);
  await render(<BrandLogo size={48} {...props} />);
  expect(screen.container.queryAll(({ type }) => type === 'RNSVGSvgViewAndroid')).toHaveLength(drawings);
});

test('a closed part says what is inside, and opens', async () => {
  const part = (open: boolean) => (
    <Collapsible title="Reservas" summary="7 días antes" open={open} onChange={pressed}>
      <ProgressBar value={130} label="Ocupado" />
    </Collapsible>
  );
  await render(part(false));
  // Closed content isn't rendered at all, rather than just hidden.
  expect(screen.queryByRole('progressbar')).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'Reservas. 7 días antes', expanded: false }));
  // The press only reports the wish to open. The part stays closed until its owner passes `open`
  // as true, as the next rerender does.
  expect(pressed).toHaveBeenCalledWith(true);
  await screen.rerender(part(true));
  screen.getByRole('button', { name: 'Reservas', expanded: true });
  // The summary has left the name now that the content shows, and 130 is capped at 100.
  screen.getByRole('progressbar', { name: 'Ocupado', value: { min: 0, max: 100, now: 100 } });
});

test('facts show their icons only if none of them lacks one', async () => {
  const icons = () => screen.container.queryAll(({ type }) => type === 'RNSVGSvgViewAndroid');
  const phone = { icon: 'phone', label: 'Teléfono', value: '6123-4567' } as const;
  // A fact with an empty value is left out, so the phone is the only one and keeps its icon. With
  // 'Hoy' the note appears without an icon, and the phone loses its own.
  await render(<Facts facts={[phone, { label: 'Nota', value: '' }]} />);
  expect(icons()).toHaveLength(1);
  await screen.rerender(<Facts facts={[phone, { label: 'Nota', value: 'Hoy' }]} />);
  expect(icons()).toHaveLength(0);
});

test.each([
  ['a tab', createBottomTabNavigator, 1],
  ['a screen with a header bar', createNativeStackNavigator, 0],
] as const)('a list has a title of its own only in a tab: %s', async (_, createNavigator, titles) => {
  const { Navigator, Screen } = createNavigator() as ReturnType<typeof createNativeStackNavigator>;
  await render(
    <NavigationContainer>
      <Navigator screenOptions={{ headerShown: false }}>
        <Screen name="List">{() => <TabTitle title="Paquetes" badge="3 nuevos" />}</Screen>
      </Navigator>
    </NavigationContainer>,
  );
  screen.getByText('3 nuevos');
  expect(screen.queryAllByText('Paquetes')).toHaveLength(titles);
});

test('a press on the selected filter still calls `onChange`', async () => {
  const options = [null, 'OPEN'].map((value) => ({ value, label: value ?? 'Todas' }));
  await render(<FilterChips options={options} value="OPEN" onChange={pressed} />);
  await fireEvent.press(screen.getByRole('tab', { selected: true }));
  expect(pressed).toHaveBeenCalledWith('OPEN');
});

test('a photo that can’t be shown gives way to the initials', async () => {
  await render(<Avatar name="Ana Díaz" photo="/uploads/gone.jpg" />);
  // Hidden elements are included because the initials may be hidden from screen readers: null then
  // means that they aren't drawn.
  expect(screen.queryByText('AD', { includeHiddenElements: true })).toBeNull();
  // No image is really loaded in a test, so the failure is sent by hand.
  await fireEvent(screen.container.queryAll(({ type }) => type === 'Image')[0], 'error');
  screen.getByText('AD', { includeHiddenElements: true });
});

// Fractions are cut, not rounded: 7.8 gives 7. 99 is the last count shown exactly.
test.each([
  [undefined, undefined],
  [0, undefined],
  [-2, undefined],
  [NaN, undefined],
  [7.8, '7'],
  [99, '99'],
  [100, '99+'],
])('a count of %p shows %p', (count, text) => expect(formatBadgeCount(count)).toBe(text));

test('the time of the last load has its day when that is not today', () => {
  const now = new Date(2026, 4, 3, 23, 30);
  // The calendar day decides, not the hours passed: 23:50 the day before is less than 24 hours ago
  // and still gets its day. `\s` also accepts the narrow no-break space that some formatters put
  // before AM and PM.
  expect(formatLastUpdated(new Date(2026, 4, 3, 0, 5), 'en', now)).toMatch(/^12:05\sAM$/);
  expect(formatLastUpdated(new Date(2026, 4, 2, 23, 50), 'en-GB', now)).toMatch(/^May 2, 11:50\sPM$/);
});

// The larger of the two counts, not their sum: 80 over 24 gives 80, not 104.
test.each([
  [80, 24, 80],
  [20, 24, 24],
])('a bar of %i over an inset of %i keeps a field %i clear', (bar, inset, room) =>
  expect(getFormBottomOffset(24, bar, inset)).toBe(room),
);

// Every word must be found, in any order and in any of the fields, without regard to case or
// accents. 'anaperez' fails because no field holds it without the space.
test.each([
  ['perez ana', true],
  ['  ÁNA ', true],
  ['12b ana', true],
  ['anaperez', false],
  ['ana gomez', false],
])('searching "%s" for Ana Pérez in 12B: %p', (query, found) =>
  expect(matchesSearch(['Ana Pérez', null, '12B'], query)).toBe(found),
);
