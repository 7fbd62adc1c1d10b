/*
 * Shows the pickers for units, places, dates, times, choices and recipients in their various
 * states, such as required, limited, disabled, wrong and loading. It is a screen without a form
 * object: values sit in local state, and nothing is sent. Several samples share one value on
 * purpose of comparison, so a choice in one shows up in others: the unit pickers share `unit` or
 * `units`, the Combo and both RadioRows share `month`, and the calendar shares `day` with the date
 * fields.
 */
import { useState } from 'react';
import type { Unit } from '@/api/records';
import { idOf } from '@/api/refs';
import { COLORS } from '@/config/theme';
import { useAuth } from '@/session/session';
import { Combo } from '../fields/Combo';
import { DateField } from '../fields/DateField';
import { FieldRow } from '../fields/Fields';
import { PlaceField } from '../fields/PlaceField';
import { RadioRows } from '../fields/RadioRows';
import { RecipientSelector, type Recipients } from '../fields/RecipientSelector';
import { nowHHMM, TimeField } from '../fields/TimeField';
import { UnitField, useBuildingUnits } from '../fields/UnitField';
import { UnitPicker } from '../fields/UnitPicker';
import { FormScreen } from '../forms/FormScreen';
import { MonthCalendar } from '../MonthCalendar';
import { buildMarkedDates } from '../values/calendarMarks';
import { toDateKey } from '../values/dateKey';
import { Example } from './Example';

/** As many as a large building complex has. */
const UNITS: Unit[] = ['A', 'B', 'Torre 3', '10'].flatMap((tower) =>
  Array.from({ length: 500 }, (_, at) => {
    // Ten units to a floor, so 500 units fill floors 1 to 50. Index 37 gives floor 4 and letter
    // 'H', hence number '4H'.
    const floor = Math.floor(at / 10) + 1;
    // The numbers repeat from tower to tower, so the id joins tower and index: 'A-37' and 'B-37'
    // are both '4H'.
    return { _id: `${tower}-${at}`, tower, floor, number: `${floor}${'ABCDEFGHIJ'[at % 10]}` };
  }),
);
// Two units with a `fullName` but no tower, floor or number, which code reading units must cope
// with. The second name is 204 characters long, 17 times 12.
UNITS.push({ _id: 'local', fullName: 'Local Peñón 🏝' }, { _id: 'long', fullName: 'Ático ñandú '.repeat(17) });

/**
 * The RadioRows below use 'Enero' and 'Febrero' as values for the same state, so these spellings
 * must agree with theirs.
 */
const MONTHS = ['Enero', 'Febrero', 'Marzo', 'Abril'].map((label) => ({ value: label, label }));

export function Pickers() {
  const { user } = useAuth();
  // Passed whole to the first UnitField. The second gets a copy with `data` emptied and an `error`
  // put in, which shows the failed state without a failing request.
  const building = useBuildingUnits();
  const [recipients, setRecipients] = useState<Recipients>('ALL');
  const [unit, setUnit] = useState<string | null>(null);
  // Both ids exist in `UNITS`: 'A-3' is number '1D'. Two is also the limit of the "Hasta dos"
  // picker, which therefore starts full. As the picker without a limit writes to the same state,
  // it can hand that one three.
  const [units, setUnits] = useState<string[]>(['A-3', 'local']);
  // A date key, not a `Date`, so the calendar's `hintOf` can compare days with `===`.
  const [day, setDay] = useState(toDateKey());
  const [time, setTime] = useState(nowHHMM());
  // The empty string means no month. In the first RadioRows it is also the value of 'Ninguno', so
  // that row matches while the falsy value brings up 'Elige uno'. 'Marzo', chosen in the Combo,
  // matches no radio row.
  const [month, setMonth] = useState('');
  // Coordinates are kept as text, here one with a decimal comma and one with a point. Whatever
  // computes with them has to parse them first.
  const [place, setPlace] = useState({ latitude: '8,9786', longitude: '-79.5208' });
  // The calendar's marks are rebuilt on each render from today's key and the chosen day. `hintOf`
  // gives a text for today and `false` for other days. Without a user, `idOf` receives
  // `undefined`.
  return (
    <FormScreen>
      <Example name="UnitPicker: one, several, at most two, wrong, loading">
        <UnitPicker label="Unidad" units={UNITS} value={unit} onChange={setUnit} />
        <UnitPicker multiple label="Unidades" required units={UNITS} value={units} onChange={setUnits} />
        <UnitPicker multiple max={2} label="Hasta dos" units={UNITS} value={units} onChange={setUnits} />
        <UnitPicker label="Unidad" error="Elige una unidad" units={[]} onChange={setUnit} />
        <UnitPicker loading units={[]} value={unit} onChange={setUnit} />
      </Example>
      <Example name="UnitField: the building's own units, and after a failure to load them">
        <UnitField
          label="Unidad"
          units={building}
          failure="No pudimos cargar las unidades"
          value={unit}
          onChange={setUnit}
        />
        <UnitField
          label="Unidad"
          units={{ ...building, data: [], error: { kind: 'network', message: '', cause: null } }}
          failure="No pudimos cargar las unidades"
          value={null}
          onChange={setUnit}
        />
      </Example>
      <Example name="PlaceField: with a map where the build has a key for it">
        <PlaceField
          label="Ubicación"
          required
          help="Puedes copiarlas de un mapa."
          value={place}
          onChange={setPlace}
          latitude={{ label: 'Latitud', placeholder: '8.98' }}
          longitude={{ label: 'Longitud', placeholder: '-79.52' }}
        />
      </Example>
      <Example name="DateField, TimeField">
        <FieldRow>
          <DateField label="Fecha" required value={day} onChange={setDay} minDate={new Date()} />
          <TimeField label="Hora" clearable value={time} onChange={setTime} />
        </FieldRow>
        <DateField label="Hasta" clearable value="" error="Elige la fecha final" onChange={setDay} />
        <DateField label="Fija" disabled value={day} onChange={setDay} />
      </Example>
      <Example name="Combo">
        <Combo label="Mes" required placeholder="Elige un mes" options={MONTHS} value={month} onChange={setMonth} />
      </Example>
      <Example name="RadioRows">
        <RadioRows
          label="Cobro"
          required
          value={month}
          onChange={setMonth}
          error={month ? undefined : 'Elige uno'}
          options={[
            { value: 'Enero', title: 'Monto fijo', hint: 'El mismo para todas las unidades' },
            { value: 'Febrero', title: 'Por metro cuadrado' },
            { value: '', title: 'Ninguno' },
          ]}
        />
        <RadioRows
          accessibilityLabel="Motivo"
          value={month}
          onChange={setMonth}
          options={[
            { value: 'Enero', title: 'Fuga', hint: 'Agua o gas', icon: 'wrench', color: COLORS.info },
            { value: 'Febrero', title: 'Robo', icon: 'shield', color: COLORS.danger },
          ]}
        />
      </Example>
      <Example name="RecipientSelector, for those who have a unit">
        <RecipientSelector unitId={idOf(user?.unitId)} value={recipients} onChange={setRecipients} />
      </Example>
      <Example name="MonthCalendar">
        <MonthCalendar
          value={day}
          onChange={setDay}
          marks={buildMarkedDates([toDateKey()], day)}
          hintOf={(each) => each === toDateKey() && 'Con reservas'}
        />
      </Example>
    </FormScreen>
  );
}
