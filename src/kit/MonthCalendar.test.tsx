/*
 * Tests the calendar in Spanish through what screen readers get: roles, labels and hints. The
 * chosen day is a prop that a press doesn't change here, so the tests can tell the month shown
 * from the value.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { MonthCalendar } from './MonthCalendar';

beforeAll(() => void initI18n('es'));

/**
 * The weekday comes first in a label, so the first digits are the day: "domingo, 31 de enero de
 * 2027" gives '31'.
 */
const numbers = () => screen.getAllByRole('radio').map((day) => day.props.accessibilityLabel.match(/\d+/)[0]);
const press = (name: string | RegExp) => fireEvent.press(screen.getByLabelText(name));

test('a month is shown in whole weeks from Sunday on, and its neighbours are a press away', async () => {
  const choose = jest.fn();
  await render(<MonthCalendar value="2027-02-10" onChange={choose} />);
  // 1 February 2027 is a Monday and the 28th a Sunday, so five rows run from 31 January to 6
  // March.
  expect([numbers()[0], numbers().at(-1), numbers().length]).toEqual(['31', '6', 35]);
  await press(/^domingo, 31 de enero/);
  expect(choose).toHaveBeenCalledWith('2027-01-31');
  screen.getByText('Enero de 2027');

  // The order matters: the press on 31 January led to January, and November's button exists only
  // once December is shown.
  for (const month of ['diciembre de 2026', 'noviembre de 2026']) await press(month);
  expect([numbers()[0], numbers().at(-1), numbers().length]).toEqual(['1', '5', 35]);
});

test('screen readers hear what a dot means', async () => {
  const hintOf = (day: string) => day === '2027-02-05' && 'Con reservas';
  await render(<MonthCalendar value="2027-02-10" onChange={jest.fn()} hintOf={hintOf} />);
  const hinted = screen.getAllByRole('radio').filter(({ props }) => props.accessibilityHint);
  expect(hinted.map(({ props }) => props.accessibilityLabel)).toEqual(['viernes, 5 de febrero de 2027']);
});

test('a day chosen elsewhere brings its month', async () => {
  const { rerender } = await render(<MonthCalendar value="2027-01-31" onChange={jest.fn()} />);
  await rerender(<MonthCalendar value="2027-03-01" onChange={jest.fn()} />);
  screen.getByText('Marzo de 2027');
});
