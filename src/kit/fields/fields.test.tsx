/*
 * Tests the date, time and number fields and the choice chips by what they show and what they hand
 * to `onChange`, and the helpers that work out a picker's limits and start. Android's dialog is a
 * mock: the tests read the options it was opened with and call its handlers themselves. A field
 * therefore has to be pressed before `picker` or `pick` is used.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { initI18n } from '@/i18n/i18n';
import { ChoiceChips } from './ChoiceChips';
import { DateField } from './DateField';
import { NumberField } from './NumberField';
import { limitKey, startDay, dayOf } from './pickerValues';
import { TimeField } from './TimeField';

beforeAll(() => void initI18n('es'));

/**
 * The options of the latest `open`. If there was none, `lastCall` is undefined and this throws.
 */
const picker = () => jest.mocked(DateTimePickerAndroid.open).mock.lastCall![0];
const pick = (date: Date) => act(() => picker().onValueChange!({ nativeEvent: { timestamp: 0, utcOffset: 0 } }, date));

test('a picked day comes back as this device writes it; a dismissal changes nothing, nor does the same day', async () => {
  const onChange = jest.fn();
  await render(
    <DateField label="Fecha" required clearable value="2026-05-03" onChange={onChange} minDate="2026-05-01T22:00Z" />,
  );
  // `required` wins over `clearable`: there is no button to clear the date.
  expect(screen.queryByText('Quitar')).toBeNull();

  await fireEvent.press(screen.getByLabelText(/^Fecha, obligatorio: .*3 may/));
  // Months count from 0, so 4 is May. The minimum is midnight on this device on the day written in
  // `minDate`; its 22:00 UTC plays no part, though two hours east of UTC that is already 2 May.
  expect(picker()).toMatchObject({ value: new Date(2026, 4, 3), minimumDate: new Date(2026, 4, 1) });
  await act(() => picker().onDismiss!());
  await pick(picker().value); // the same day again
  expect(onChange).not.toHaveBeenCalled();
  // Late in the evening on purpose of the time zone: five hours west of UTC this is already 1 June
  // there, so a day read in UTC would be wrong.
  await pick(new Date(2026, 4, 31, 23, 30));
  expect(onChange).toHaveBeenCalledWith('2026-05-31');
});

test('a time typed without zeros starts the picker there, and comes back with them', async () => {
  const onChange = jest.fn();
  await render(<TimeField value="7:05" clearable onChange={onChange} />);
  await fireEvent.press(screen.getByText('7:05'));
  expect(picker()).toMatchObject({ is24Hour: true });
  // The same time, but not the same text: '7:05' went in and '07:05' comes back.
  await pick(picker().value);
  expect(onChange).toHaveBeenLastCalledWith('07:05');
  await fireEvent.press(screen.getByText('Quitar'));
  expect(onChange).toHaveBeenLastCalledWith('');
});

test('an empty time shows dashes and says what to do', async () => {
  await render(<TimeField label="Hora" value="" onChange={() => undefined} />);
  screen.getByText('--:--');
  screen.getByLabelText('Hora: Elegir hora');
});

test('limits count by the day written in them, and pull the start inside', () => {
  expect(limitKey('2026-05-04T23:00:00Z')).toBe('2026-05-04');
  const [min, max] = [dayOf('2099-01-02'), dayOf('2099-01-05')];
  // `toBe` asks for the very Date object of the limit; for the day inside the limits an equal date
  // is enough.
  expect(startDay('', min, max)).toBe(min);
  expect(startDay('2100-01-01', min, max)).toBe(max);
  expect(startDay('2099-01-03', min, max)).toEqual(dayOf('2099-01-03'));
  expect(dayOf('pronto')).toBeUndefined();
});

test('a number stays as it was typed, and gives way to another', async () => {
  const onChange = jest.fn();
  const draw = (value: number | null) => (
    <NumberField label="Renta" money maxLength={8} value={value} onChange={onChange} />
  );
  await render(draw(null));
  const field = () => screen.getByLabelText('Renta');
  // Each case has the typed text, the number reported, and the text kept if it differs. A dot or
  // comma before three digits marks thousands, so '1.250' is 1250, while '12,5' is 12.5.
  // '1,250,000' has 9 characters, over the `maxLength` of 8, and is kept as '1250000'.
  for (const [typed, number, kept = typed] of [
    ['1.250', 1250],
    ['1,250.', 1250],
    ['12,5', 12.5],
    ['1,250,000', 1_250_000, '1250000'],
    ['x', null, ''],
  ] as [string, number | null, string?][]) {
    await fireEvent.changeText(field(), typed);
    expect(onChange).toHaveBeenLastCalledWith(number);
    // Hands the reported number back as a form would; '1.250' must not turn into '1250' by that.
    await screen.rerender(draw(number));
    expect(field().props.value).toBe(kept);
  }
  // Typing on in a stored amount must not turn its decimals into thousands.
  await screen.rerender(draw(1.125));
  // This number didn't come from typing, so it replaces the text, rounded to two decimals.
  expect(field().props.value).toBe('1.13');
});

test('chips give one answer, which can be taken back, or several in the order they were chosen', async () => {
  const onChange = jest.fn();
  const options = ['Sí', 'No'].map((value) => ({ value, label: value }));
  await render(<ChoiceChips label="Mascotas" clearable options={options} value="Sí" onChange={onChange} />);
  await fireEvent.press(screen.getByRole('radio', { checked: true }));
  expect(onChange).toHaveBeenLastCalledWith('');
  await screen.rerender(<ChoiceChips label="Mascotas" multiple options={options} value={['No']} onChange={onChange} />);
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Sí' }));
  // 'Sí' comes last because it was chosen last, though it is the first option.
  expect(onChange).toHaveBeenLastCalledWith(['No', 'Sí']);
});
