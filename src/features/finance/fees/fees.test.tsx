/*
 * Checks the billing settings and the maintenance fees in two ways. The pure functions that read,
 * validate and send a form are called directly with small tables of input. The screens are opened
 * as an admin, used through their Spanish labels, and then compared with the records that
 * openScreen hands back. Several tests change such a record between opening and saving, to show
 * that a save sends what was typed and not the whole form.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { toast } from '@/kit/feedback';
import { billingPayload, formFromProperty, validateBilling, type BillingForm } from './billing';
import { sanitizeDecimal } from './fees';

test('a scheme is read as it was stored, and sent complete', () => {
  const empty = { bankName: '', holder: '', accountNumber: '', accountType: '', idNumber: '', notes: '' };
  const form = formFromProperty({ maintenance: { currency: 'pab' }, bankAccount: { holder: 'PH Mar' } });
  expect(form).toMatchObject({ mode: 'NONE', currency: 'PAB', reminderDays: ['1', '15'] });
  expect(billingPayload(form)).toEqual({
    maintenance: { mode: 'NONE', pricePerM2: 0, currency: 'PAB', dueDay: null, note: '' },
    accountStatement: { reminderDays: [1, 15] },
    bankAccount: { ...empty, holder: 'PH Mar' },
  });
  // Who chose no day is not reminded, also after the next save.
  expect(formFromProperty({ accountStatement: { reminderDays: [] } }).reminderDays).toEqual([]);

  // Each row holds what is typed, the fields that must be refused, and a part of what is sent.
  // '0,75' is sent as 0.75 and '07' as 7. A price of '2' in the mode PER_UNIT is sent as 0, and a
  // due day of '32' in the mode NONE is no mistake, because null is sent for it.
  for (const [typed, wrong, sent] of [
    [{ mode: 'PER_M2', pricePerM2: '0,75', dueDay: '07' }, [], { pricePerM2: 0.75, dueDay: 7 }],
    [{ mode: 'PER_M2', pricePerM2: '1,2,5' }, ['pricePerM2'], {}],
    [{ mode: 'PER_M2', pricePerM2: '0,0', dueDay: '32' }, ['pricePerM2', 'dueDay'], {}],
    [{ mode: 'PER_UNIT', pricePerM2: '', dueDay: '0' }, ['dueDay'], {}],
    [{ mode: 'PER_UNIT', pricePerM2: '2' }, [], { pricePerM2: 0 }],
    [{ mode: 'NONE', dueDay: '32', note: '  ' }, [], { dueDay: null, note: '' }],
  ] as [Partial<BillingForm>, string[], object][]) {
    const values = { ...form, ...typed };
    // The names come out in the order of the validator's own keys, so a row with two mistakes must
    // list pricePerM2 before dueDay.
    expect(Object.entries(validateBilling(values)).flatMap(([field, isWrong]) => (isWrong ? field : []))).toEqual(
      wrong,
    );
    if (!wrong.length) expect(billingPayload(values).maintenance).toMatchObject(sent);
  }
});

test('saving leaves alone what a colleague has changed meanwhile', async () => {
  const { building } = await openScreen('BillingConfig', { as: 'admin' });
  await type('Día de vencimiento', '20');
  // The form has been loaded by now and still holds the former account number. A save that sent
  // every field would write it back over '04-99'.
  building.bankAccount = { ...building.bankAccount, accountNumber: '04-99' };
  await press('Guardar');
  await screen.findByText('Configuración de cobro guardada');
  // The second save shows that the first one has not left the former account number behind as a
  // change to be sent.
  await type('Día de vencimiento', '21');
  await press('Guardar');
  await waitFor(() => expect(building.maintenance?.dueDay).toBe(21));
  expect(building.bankAccount.accountNumber).toBe('04-99');
  expect(screen.getByLabelText('Número de cuenta').props.value).toBe('04-99');
});

test('a price that was saved with another mode is there again when its own is chosen', async () => {
  const { building } = await openScreen('BillingConfig', { as: 'admin' });
  const choose = async (mode: RegExp) => fireEvent.press(await screen.findByRole('radio', { name: mode }));
  await choose(/^Por m²/);
  await type(/^Precio por m²/, '0,75');
  // The price is typed only once, before the loop. The first round stores 0 for it, so the second
  // one gets 0.75 only if the form has kept the text.
  for (const [mode, stored] of [
    [/^Por unidad/, { mode: 'PER_UNIT', pricePerM2: 0 }],
    [/^Por m²/, { mode: 'PER_M2', pricePerM2: 0.75 }],
  ] as const) {
    await choose(mode);
    await press('Guardar');
    // The save must have ended before the record is compared and the next mode is chosen.
    await screen.findByRole('button', { name: 'Guardar', busy: false });
    expect(building.maintenance).toMatchObject(stored);
  }
});

test('an area takes one decimal point, which may be a comma', () => {
  // Only the first comma becomes a point, and later points are dropped: '1,234.5' turns into
  // '1.234.5' and then '1.2345'. The end of '5.' stays, or nobody could type on to '5.5'.
  const typed = { '12,5': '12.5', '1.2.3': '1.23', '1,234.5': '1.2345', 'a.5b': '.5', '5.': '5.', x: '' };
  for (const [text, kept] of Object.entries(typed)) expect(sanitizeDecimal(text)).toBe(kept);
});

test('fees are saved together; what fails keeps what was typed, and is asked about before it is left', async () => {
  const told = jest.spyOn(toast, 'error');
  const server = await openScreen('MaintenanceFees', { as: 'admin' });
  await screen.findByLabelText('Cuota en dólares de A 1-1A');
  // The comma means thousands in a fee, so 1250 is stored, but it is the decimal point in the area
  // below, which becomes 118.5.
  await type('Cuota en dólares de A 1-1A', '1,250');
  await type('Área en m² de A 1-1B', '118,50');
  await type('Cuota en dólares de A 1-1C', '');
  // All three changes are still counted and sent while a search is on.
  await type('Buscar unidad', 'b5');
  server.faults.set({ mode: 'error', path: `/units/${server.units['A-1C']._id}` });
  server.units['A-1A'].area = 95; // a colleague has just entered it
  await press('Guardar 3 cambios');
  await screen.findByRole('button', { name: 'Guardar 1 cambio' });
  expect(told).toHaveBeenCalledWith('No se pudo guardar 1 unidad. Revisa la conexión y vuelve a intentarlo.');
  const stored = ['A-1A', 'A-1B', 'A-1C'].map((name) => server.units[name]);
  // The area of 95 survives because only the fee was typed for that unit. The third unit keeps
  // 172, since its request failed.
  expect(stored).toMatchObject([{ area: 95, maintenanceFee: 1250 }, { area: 118.5 }, { maintenanceFee: 172 }]);

  await type('Buscar unidad', '');
  expect(screen.getByLabelText('Cuota en dólares de A 1-1A').props.value).toBe('1250');
  // Throws unless exactly one unit is marked, so the two saved ones must have lost their mark.
  screen.getByText('Modificada');
  // Must be set up before the press that raises the question. The message is the second argument
  // of the first call.
  const asked = sayYes();
  await press('Volver');
  expect(asked.mock.calls[0][1]).toBe('Tienes cuotas sin guardar. Si sales ahora, se pierden.');
  await gone(() => screen.queryByText('Modificada'));
});
