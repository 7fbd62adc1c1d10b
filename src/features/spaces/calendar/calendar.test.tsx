/*
 * Tests adding and editing calendar entries by pressing and typing on the screens, then checks
 * what reached the API, the server's table or the screen. Rows taken from `server.store` before a
 * save are read again after it, so these tests count on the row object itself showing the update.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { entryTable } from '../../../../server/domains/calendar';
import { openScreen, press, type } from '../../../../tests/openScreen';
import { calendarAPI, type CalendarItem } from '@/api/calendar';
import { propertiesAPI } from '@/api/properties';
import { navigationRef } from '@/navigation/ref';

/**
 * Reads the state from the accessibility props, so the chips have to keep their checkbox role and
 * their label as the name.
 */
const checked = (name: string) => screen.getByRole('checkbox', { name }).props.accessibilityState.checked;

test('a corrected typo leaves an entry on its day, also where that comes as a bare day', async () => {
  const server = await openScreen('Calendar', { as: 'admin' });
  const [stored] = server.store.table(entryTable).all();
  const update = jest.spyOn(calendarAPI, 'update');
  // Only the id comes from the stored row. Read as midnight UTC, this bare day would be 19:00 on 2
  // May in Panama, five hours behind, and the entry would slip by a day.
  const entry: CalendarItem = { id: stored._id, kind: 'EVENTO', title: 'Simulacroo', date: '2030-05-03' };

  await act(() => navigationRef.navigate('CalendarEdit', { entry }));
  await fireEvent.changeText(await screen.findByDisplayValue('Simulacroo'), 'Simulacro');
  await press('Guardar cambios');
  await waitFor(() => expect(stored.title).toBe('Simulacro'));
  // The whole form is sent, not just the title: a missing time and description go out as empty
  // strings, and missing reminders as null.
  expect(update.mock.lastCall![1]).toEqual({
    type: 'EVENTO',
    title: 'Simulacro',
    date: '2030-05-03',
    time: '',
    description: '',
    reminderOffsetsHours: null,
  });
});

test('nothing new is written for a past day, and works that began earlier keep theirs', async () => {
  const server = await openScreen('Calendar', { as: 'admin' });
  const works = server.store.table(entryTable).find(({ title }) => title === 'Pintura de la torre B')!;
  // Taken before the save, to compare with the row afterwards.
  const began = works.date;
  await fireEvent.press(await screen.findByRole('button', { name: /Pintura de la torre B$/ }));
  await press('Editar');
  await type(/^Título/, 'Pintura de la fachada');
  // Answers in place of Android's native dialog: the handler comes from the latest `open` call,
  // and `choose` receives the date that the dialog was opened with.
  const pick = async (choose: (shown: Date) => Date) => {
    await press(/^Fecha/);
    const { value, onValueChange } = jest.mocked(DateTimePickerAndroid.open).mock.lastCall![0];
    await act(() => onValueChange!({} as never, choose(value)));
  };
  await pick((shown) => shown); // looked at, and confirmed as it was
  await press('Guardar cambios');
  await waitFor(() => expect(works.title).toBe('Pintura de la fachada'));
  expect(works.date).toBe(began);

  await press('Agregar entrada al calendario');
  await type(/^Título/, 'Poda');
  // 48 hours back is an earlier day at whatever hour the test runs.
  await pick(() => new Date(Date.now() - 48 * 3_600_000)); // midnight has passed since
  await press('Agregar al calendario');
  await screen.findByText(/^Elige una fecha desde el/);
});

test('the building’s reminders, arriving late, leave alone what was chosen; a lost answer makes no second entry', async () => {
  // Replaced by the promise's `resolve` once the mocked request starts; calling it lets the held
  // answer through.
  let arrive = () => {};
  const original = propertiesAPI.getMy;
  const late = jest.spyOn(propertiesAPI, 'getMy').mockImplementation(async () => {
    await new Promise<void>((resolve) => (arrive = resolve));
    const { property } = await original();
    return { property: { ...property, settings: { calendar: { reminderOffsetsHours: [] } } } };
  });
  const server = await openScreen('CalendarEdit', { as: 'admin' });
  await screen.findByText('Por defecto: 24h antes, 2h antes');
  await fireEvent(screen.getByLabelText(/^Usar los recordatorios/), 'valueChange', false);
  // No hours are stored yet, so this tap adds 0 to the default and the form keeps [24, 2, 0]. The
  // building's empty list, arriving next, then changes the hint but not the chips.
  await fireEvent.press(screen.getByRole('checkbox', { name: 'A la hora' }));
  await act(async () => arrive());
  await screen.findByText('Por defecto: ninguno');
  expect(['48h antes', '24h antes', '2h antes', 'A la hora'].map(checked)).toEqual([false, true, true, true]);
  late.mockRestore();

  const { create } = calendarAPI;
  // The first call saves the entry and then throws, as when the connection breaks before the
  // answer is back. The success message must still appear, without a second call.
  const send = jest.spyOn(calendarAPI, 'create').mockImplementationOnce(async (fields) => {
    await create(fields);
    throw new Error('Network Error');
  });
  await fireEvent.changeText(screen.getByPlaceholderText('Ej: Asamblea ordinaria'), 'Feria');
  await press('Agregar al calendario');
  await screen.findByText('Entrada agregada al calendario');
  expect(send).toHaveBeenCalledTimes(1);
  const made = server.store.table(entryTable).where(({ title }) => title === 'Feria');
  expect(made.map(({ reminderOffsetsHours }) => reminderOffsetsHours)).toEqual([[24, 2, 0]]);
});
