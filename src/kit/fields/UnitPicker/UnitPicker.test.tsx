/*
 * Tests the unit picker by what is on the screen, with the Spanish texts: searching, choosing,
 * taking out, the maximum, and a choice whose unit is unknown. The picker shows only the `value`
 * it is given, so tests that follow a choice through several steps wrap it in a small form that
 * holds the state. The others pass a fixed value and look at the calls or the text.
 */
import { useState } from 'react';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { UnitPicker } from '.';

beforeAll(() => void initI18n('es'));

/**
 * Not in the order the list shows: there `x`, which has only a full name, comes first, and tower A
 * comes before B.
 */
const UNITS = [
  { _id: 'c', tower: 'B', floor: 2, number: '2A' },
  { _id: 'a', tower: 'A', floor: 10, number: '10B' },
  { _id: 'b', tower: 'A', floor: 2, number: '2B' },
  { _id: 'x', fullName: 'Local Peñón' },
];
/**
 * The names of the rows in the order they are rendered. It gives an empty array if there are none,
 * so it also tells that the sheet is closed.
 */
const rows = (role: 'radio' | 'checkbox') => screen.queryAllByRole(role).map((row) => row.props.accessibilityLabel);

test('one unit: found without accents, chosen and taken out again', async () => {
  const onChange = jest.fn();
  function Form() {
    const [unit, setUnit] = useState<string | null>(null);
    const choose = (id: string | null) => {
      onChange(id);
      setUnit(id);
    };
    return <UnitPicker units={UNITS} value={unit} onChange={choose} excludeIds={['b']} />;
  }
  await render(<Form />);
  await fireEvent.press(screen.getByLabelText('Unidad, Elige una unidad'));
  expect(rows('radio')).toEqual(['Local Peñón', 'Torre A · Piso 10 · 10B', 'Torre B · Piso 2 · 2A']);

  await fireEvent.changeText(screen.getByLabelText('Buscar unidad'), 'penon');
  // Three and not four, because `b` is excluded.
  screen.getByText('1 de 3 unidades');
  await fireEvent(screen.getByLabelText('Buscar unidad'), 'submitEditing'); // it is the only one
  expect(screen.queryByLabelText('Buscar unidad')).toBeNull();
  await fireEvent.press(screen.getByLabelText('Unidad, Local Peñón'));
  await fireEvent.press(screen.getByRole('radio', { name: 'Local Peñón' })); // changes nothing
  await fireEvent.press(screen.getByLabelText('Quitar unidad'));
  // `flat` joins the arguments of all calls: one choice and one clearing. Pressing the chosen unit
  // again only closed the sheet.
  expect(onChange.mock.calls.flat()).toEqual(['x', null]);
});

test('several units: kept in the order picked, shown in unit order', async () => {
  const onChange = jest.fn();
  function Form() {
    const [ids, setIds] = useState<string[]>(['c']);
    return (
      <UnitPicker
        multiple
        label="Unidades"
        units={UNITS}
        value={ids}
        onChange={(next, records) => {
          setIds(next);
          onChange(next, records.length);
        }}
      />
    );
  }
  await render(<Form />);
  await fireEvent.press(screen.getByLabelText(/^Unidades, Torre B/));
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Torre A · Piso 2 · 2B' }));
  // `b` goes after `c` because it was picked later, though its tower comes first in the list.
  expect(onChange).toHaveBeenLastCalledWith(['c', 'b'], 2);
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Torre B · Piso 2 · 2A' }));
  expect(onChange).toHaveBeenLastCalledWith(['b'], 1);
  await fireEvent.press(screen.getByText('Quitar todas'));
  expect(onChange).toHaveBeenLastCalledWith([], 0);
  await fireEvent.press(screen.getByText('Listo'));
  expect(rows('checkbox')).toEqual([]);
});

test('at the maximum, no other unit can be added, and the chosen ones can be taken out', async () => {
  const onChange = jest.fn();
  // `gone` has no unit, but it counts towards the maximum of 2, so the limit is already reached.
  await render(<UnitPicker multiple max={2} units={UNITS} value={['c', 'gone']} onChange={onChange} />);
  await fireEvent.press(screen.getByLabelText(/^Unidad, /));
  screen.getByText('Puedes elegir hasta 2 unidades');
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Local Peñón' }));
  await fireEvent.changeText(screen.getByLabelText('Buscar unidad'), 'penon');
  // The submit key doesn't go through the disabled row, so here the picker's own check of the
  // limit has to refuse the unit.
  await fireEvent(screen.getByLabelText('Buscar unidad'), 'submitEditing');
  expect(onChange).not.toHaveBeenCalled();
  await fireEvent.changeText(screen.getByLabelText('Buscar unidad'), '');
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Torre B · Piso 2 · 2A' }));
  // `gone` stays among the ids but has no record to pass on, hence the empty array.
  expect(onChange).toHaveBeenCalledWith(['gone'], []);
});

test('a choice whose unit has not arrived is counted, and nothing opens while loading', async () => {
  const { rerender } = await render(<UnitPicker units={[]} value="gone" onChange={() => undefined} />);
  // There is no unit to take a name from, so the field shows the number of choices.
  screen.getByText('1 elegida');
  await rerender(<UnitPicker loading units={[]} value="gone" onChange={() => undefined} />);
  await fireEvent.press(screen.getByText('Cargando unidades…'));
  expect(screen.queryByLabelText('Buscar unidad')).toBeNull();
  expect(screen.queryByLabelText('Quitar unidad')).toBeNull();
});
