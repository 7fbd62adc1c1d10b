/*
 * Runs RecipientSelector inside a small form that holds its value as a real parent would, with
 * `unitsAPI.getMembers` replaced by a spy. The tests press rows by their Spanish labels and check
 * what the form was last told.
 */
import { useState } from 'react';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { unitsAPI, type UnitMember } from '@/api/units';
import { initI18n } from '@/i18n/i18n';
import { RecipientSelector, type Recipients } from './RecipientSelector';

// `void` drops the result, so Jest doesn't wait for it.
beforeAll(() => void initI18n('es'));

/**
 * The first name is also the id, which makes the expected lists readable.
 */
const people = (...names: string[]): UnitMember[] =>
  names.map((firstName) => ({ _id: firstName, firstName, lastName: 'Peña', role: 'RESIDENT' }));
let getMembers: jest.SpiedFunction<typeof unitsAPI.getMembers>;
beforeEach(() => void (getMembers = jest.spyOn(unitsAPI, 'getMembers')));

const told = jest.fn();
const value = () => told.mock.lastCall?.[0];
function Form({ unitId }: { unitId?: string }) {
  // Starts with an id that no unit has. The first press must yield a list without it, which shows
  // that the selector began with 'ALL'.
  const [recipients, setRecipients] = useState<Recipients>(['left over']);
  const change = (next: Recipients) => {
    told(next);
    setRecipients(next);
  };
  return <RecipientSelector unitId={unitId} value={recipients} onChange={change} />;
}

test('members are added and taken out; nobody left means everybody', async () => {
  // Six members are just enough for the search field to appear.
  getMembers.mockResolvedValue({ members: people('Íñigo', 'Ana', 'Leo', 'Eva', 'Luz', 'Sol') });
  const { rerender } = await render(<Form unitId="1" />);
  await fireEvent.press(await screen.findByLabelText('Ana Peña, Residente'));
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar por nombre…'), ' inigo ');
  expect(screen.queryByLabelText(/^Ana/)).toBeNull();
  await fireEvent.press(screen.getByLabelText(/^Íñigo/));
  expect(value()).toEqual(['Ana', 'Íñigo']);
  await fireEvent.press(screen.getByLabelText(/^Íñigo/));
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar por nombre…'), '');
  await fireEvent.press(screen.getByLabelText(/^Ana/));
  expect(value()).toBe('ALL');

  // Ana is chosen again, so that the change of unit has a choice to drop.
  await fireEvent.press(screen.getByLabelText(/^Ana/));
  getMembers.mockResolvedValue({ members: people('Zoe') });
  await rerender(<Form unitId="2" />);
  await screen.findByLabelText(/^Zoe/);
  expect(value()).toBe('ALL');
  expect(screen.queryByPlaceholderText('Buscar por nombre…')).toBeNull();
});

test('without the list of members, the whole unit can still be chosen', async () => {
  // The order counts: the first load fails, and the one after "Reintentar" finds an empty unit.
  getMembers.mockRejectedValueOnce(new Error('Network Error'));
  getMembers.mockResolvedValueOnce({ members: [] });
  await render(<Form unitId="1" />);
  await fireEvent.press(await screen.findByText('Reintentar'));
  await screen.findByText('Sin usuarios en la unidad');
  expect(screen.getByRole('radio', { checked: true, name: 'Toda la unidad' })).toBeTruthy();
});
