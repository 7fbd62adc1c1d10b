/*
 * Tests the conversation at three levels: the whole screen against a local server, the bubble and
 * the dialog on their own, and the functions that merge loaded messages with those made on the
 * device. Screen tests start with `open`, which fixes the person and the clock, and steer failures
 * through the server's faults. Bookings are looked up in the server's store, since the screen
 * alone can't prove that something was booked once or not at all. The sound module is mocked, so
 * the voice tests decide what a recording yields.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { dialogs, openScreen, press, sayYes } from '../../../../tests/openScreen';
import type { LocalServer } from '../../../../server/app';
import { reservationTable } from '../../../../server/domains/reservations/records';
import { aiAPI, type AIMessage } from '@/api/ai';
import { initI18n } from '@/i18n/i18n';
import { navigationRef } from '@/navigation/ref';
import { record } from '@/platform/sound';
import ActionConfirmationModal from './ActionConfirmationModal';
import AIMessageBubble from './AIMessageBubble';
import { withOutcome, withUnsent } from './messages';

// Jest moves this above the imports, so the recorder already gets the mock when it is loaded.
jest.mock('@/platform/sound');

// A Monday.
const clock = '2027-03-01T09:10:00-05:00';
/**
 * `before` receives the server, to leave a message there or set a fault that the first load is to
 * meet.
 */
const open = (as: 'resident' | 'board' | 'guard' | 'admin' = 'resident', before?: (server: LocalServer) => unknown) =>
  openScreen('AIAssistant', { as, clock, before });
/**
 * Finding the field shows that the screen is open, not that the conversation has loaded: the
 * composer is there during loading, too.
 */
const field = () => screen.findByLabelText('Mensaje para el asistente');
const say = async (text: string) => {
  await fireEvent.changeText(await field(), text);
  await press('Enviar mensaje');
};
/**
 * The times are compared as text. The clock's 09:10 at -05:00 is 14:10 in UTC, so the bound takes
 * in what the test books and leaves out records created before 14:00.
 */
const booked = ({ store }: LocalServer) =>
  store.table(reservationTable).where(({ createdAt = '' }) => createdAt >= '2027-03-01T14');
/**
 * With the fixed clock, "mañana" is Tuesday, 2 March.
 */
const BOOK = 'reserva la cancha mañana a las 6 de la tarde';

test.each([
  ['board', ['¿Tengo paquetes pendientes?', 'Quiero reservar un área', 'Quiero registrar una visita']],
  ['guard', ['¿Cuáles son los horarios de las áreas comunes?']],
] as const)('offers what the %s asks', async (person, suggestions) => {
  await open(person);
  await screen.findByText('¿Qué dice el reglamento sobre mascotas?');
  // The question about pets is in both lists and was found above, hence the 1 on top: four buttons
  // for the board, two for the guard. The pattern leaves out the buttons that aren't suggestions.
  expect(screen.getAllByRole('button', { name: /^¿|^Quiero/ })).toHaveLength(suggestions.length + 1);
  for (const text of suggestions) screen.getByRole('button', { name: text });
});

test('a suggestion is answered, with the documents behind it', async () => {
  await open();
  await fireEvent.press(await screen.findByRole('button', { name: '¿Qué dice el reglamento sobre mascotas?' }));
  await screen.findByText(/Se permiten mascotas/);
  screen.getByText('Reglamento de copropiedad.pdf');
  // The suggestions belong to the empty conversation and go with the first message.
  expect(screen.queryByRole('button', { name: 'Quiero reservar un área' })).toBeNull();
});

test('a booking is made once it was confirmed, also after a lost answer', async () => {
  const server = await open();
  await say(BOOK);
  await screen.findByText(/^Reservar Cancha de tenis/);
  // The proposal alone must not book anything.
  expect(booked(server)).toEqual([]);

  // The first confirmation gets no answer. The proposal has to stay open, so that the person can
  // confirm again.
  server.faults.set({ mode: 'lost', path: '/ai/confirm', times: 1 });
  await press('Confirmar');
  // In the conversation, and in a toast above the dialog that covers it.
  await waitFor(() => expect(screen.getAllByText(/^Error al confirmar la acción/)).toHaveLength(2));
  screen.getByText(/^Reservar Cancha de tenis/);
  await press('Confirmar');
  await screen.findByText(/quedó reservado: Cancha de tenis/);
  expect(screen.queryByText(/^Reservar Cancha de tenis/)).toBeNull();
  // The toast has gone by now, while the message in the conversation remains.
  await waitFor(() => expect(screen.getAllByText(/^Error al confirmar la acción/)).toHaveLength(1));
  // Two confirmations were sent, but they may only lead to one booking.
  expect(booked(server)).toHaveLength(1);
});

test('a no closes the sheet, also when the server doesn’t hear it', async () => {
  const server = await open();
  await say(BOOK);
  await screen.findByText(/^Reservar Cancha de tenis/);
  // The server fails to take in the refusal. The sheet closes all the same, the failure is told,
  // and nothing is booked because nothing was confirmed.
  server.faults.set({ mode: 'error', path: '/ai/reject', times: 1 });
  await press('Cancelar');
  await screen.findByText('No pudimos cancelar la acción. Intenta de nuevo.');
  expect(screen.queryByText(/^Reservar Cancha de tenis/)).toBeNull();
  expect(booked(server)).toEqual([]);
});

test('a message that didn’t arrive stays, also when the administration’s answer comes in', async () => {
  const server = await open();
  await field();
  // Only the first message fails; the one about the goat gets through and goes on to the
  // administration.
  server.faults.set({ mode: 'error', path: '/ai/message', times: 1 });
  await say('¿Puedo poner un jacuzzi?');
  await screen.findByText(/hubo un error al procesar tu mensaje/);

  await say('¿Puedo tener una cabra en casa?');
  await screen.findByText(/Le pasé tu pregunta/);
  // The administration answers through the API, behind the screen's back. The test reloads
  // nothing, so the answer has to reach the open conversation by itself.
  const { questions } = await server.as('admin').get('/ai/questions?status=PENDING');
  const { _id } = questions.find(({ question }: { question: string }) => question.includes('cabra'));
  await server.as('admin').post(`/ai/questions/${_id}/answer`, { answer: 'Mejor no.' });
  await screen.findByText(/Mejor no\./);
  // One bubble means that the server's copy of the question has replaced the one made on the
  // device, rather than joining it.
  const bubbles = screen.getAllByText('¿Puedo tener una cabra en casa?').filter(({ props }) => props.selectable);
  expect(bubbles).toHaveLength(1); // the notification repeats it, too, but isn't selectable
  // The failed question is unknown to the server, so a merge that only took over the server's
  // messages would lose it.
  screen.getByText('¿Puedo poner un jacuzzi?');
});

test('a reply stands there once when the conversation is loaded while it is on its way', async () => {
  const server = await open();
  await field();
  // Kept before the spy replaces it, so the message still reaches the server. The mock then holds
  // the reply back until `arrive` is called, which leaves a gap in which the server knows the
  // reply and the sender doesn't.
  const { sendMessage } = aiAPI;
  let arrive: (() => void) | undefined;
  jest.spyOn(aiAPI, 'sendMessage').mockImplementation(async (text) => {
    const reply = await sendMessage(text);
    await new Promise<void>((resolve) => (arrive = resolve));
    return reply;
  });
  // The second round asks the same and gets an equal reply. The count must rise from 1 to 2: not
  // stay at 1 because the reply looks like a duplicate, nor reach 3.
  for (const times of [1, 2]) {
    void say('¿Tengo paquetes?');
    // The connection is lost for a moment.
    await waitFor(() => expect(arrive).toBeDefined());
    // Going down and up again makes the app load the conversation, and this brings the reply in
    // before the held answer does.
    server.faults.set({ mode: 'down' });
    server.faults.set({ mode: 'none' });
    await waitFor(() => expect(screen.getAllByText(/Librería Central/)).toHaveLength(times));
    // Now the held reply arrives as well, and must not be added a second time.
    await act(async () => arrive?.());
    await waitFor(() => expect(screen.getByRole('button', { name: 'Enviar mensaje' })).not.toBeBusy());
    expect(screen.getAllByText(/Librería Central/)).toHaveLength(times);
    // Otherwise the next round's wait would be content with the old function and go on before the
    // new message was sent.
    arrive = undefined;
  }
});

test('a new conversation is asked for, and begins empty', async () => {
  await open('resident', (server) => server.as('resident').post('/ai/message', { message: 'hola' }));
  await screen.findByText('hola');
  // Has to come before the press, which opens the question that this agrees to.
  sayYes();
  await press('Nueva conversación');
  await screen.findByText('Asistente del edificio');
  expect(dialogs()).toEqual([
    ['¿Empezar una conversación nueva?', 'La conversación actual dejará de verse en pantalla.'],
  ]);
});

test('what never arrived isn’t taken along into a new conversation', async () => {
  const server = await open();
  await field();
  server.faults.set({ mode: 'error', path: '/ai/message', times: 1 });
  await say('hola');
  await screen.findByText(/hubo un error al procesar tu mensaje/);
  sayYes();
  await press('Nueva conversación');
  await screen.findByText('Asistente del edificio');
  // The failed message exists only on the device, so nothing but the app itself can drop it when
  // the conversation changes.
  expect(screen.queryByText('hola')).toBeNull();
});

test('where the conversation can’t be loaded, nothing is sent', async () => {
  // Without `times` the fault lasts until it is lifted below, so loading keeps failing up to the
  // retry.
  const server = await open('resident', ({ faults }) => faults.set({ mode: 'error', path: '/ai/session' }));
  await screen.findByText('No pudimos conectar con el asistente');
  await fireEvent.changeText(await field(), 'hola');
  // Writing is possible, sending isn't. After the retry the button is enabled with the text still
  // in the field.
  expect(screen.getByRole('button', { name: 'Enviar mensaje' })).toBeDisabled();
  server.faults.set({ mode: 'none' });
  await press('Reintentar');
  await screen.findByText('Asistente del edificio');
  expect(screen.getByRole('button', { name: 'Enviar mensaje' })).toBeEnabled();
});

describe('by voice', () => {
  // Shared by the tests of this group: the mocked recorder returns it as the way to end a
  // recording.
  const stop = jest.fn();
  beforeEach(() => {
    sayYes();
    // Here the type is audio/mp4, while the first test expects audio/m4a to be sent, as the name's
    // ending says.
    stop.mockReset().mockResolvedValue({ uri: 'sound', name: 'audio.m4a', type: 'audio/mp4' });
    jest.mocked(record).mockReset().mockResolvedValue({ stop });
  });
  // The second button appears only once the recording has begun, so finding it also waits for the
  // start.
  const dictate = async () => {
    await fireEvent.press(await screen.findByRole('button', { name: 'Dictar mensaje por voz' }));
    await fireEvent.press(await screen.findByRole('button', { name: 'Detener y transcribir' }));
  };

  test('what was said joins what was written, and waits to be sent', async () => {
    const transcribe = jest.spyOn(aiAPI, 'speechToText').mockResolvedValueOnce({ text: 'mañana a las 6' });
    await open();
    await fireEvent.changeText(await field(), 'reserva la cancha');
    await dictate();
    await screen.findByDisplayValue('reserva la cancha mañana a las 6');
    expect(transcribe.mock.calls[0][0].parts).toEqual([
      ['audio', { uri: 'sound', name: 'audio.m4a', type: 'audio/m4a' }],
    ]);
    // The transcription only filled the field. The proposal comes after this press.
    await press('Enviar mensaje');
    await screen.findByText(/^Reservar Cancha de tenis/);
  });

  test.each([
    [501, {}, 'No disponible', /no está configurada/],
    [503, {}, 'No disponible', /no está configurada/],
    [400, { error: 'No se oye nada' }, 'Error', /^No se oye nada$/],
    [400, {}, 'Error', /^No se pudo transcribir el audio$/],
    [500, { error: 'Oops' }, 'Error', /^No se pudo transcribir el audio$/],
    [0, {}, 'Error', /^No se pudo transcribir el audio\. Revisa tu conexión\.$/],
  ])('a failure with %i %j is told', async (status, data, title, message) => {
    // Status 0 stands for a request that got no response at all, and its message ends with advice
    // to check the connection. The other rows carry a response with the status and the data.
    const failure = status ? { response: { status, data } } : new Error('Network Error');
    jest.spyOn(aiAPI, 'speechToText').mockRejectedValueOnce(failure);
    await open();
    await dictate();
    await waitFor(() => expect(dialogs()).toEqual([[title, expect.stringMatching(message)]]));
    // After a failure the button is ready for another try, not stuck in its busy state.
    await screen.findByRole('button', { name: 'Dictar mensaje por voz' });
  });

  test('without the permission nothing is recorded, and a second press asks no second time', async () => {
    // The promise stays open until `refuse` is called, like a permission question that nobody has
    // answered yet. The second press falls into this time, and null then stands for the refusal.
    let refuse = (_: null) => {};
    jest.mocked(record).mockImplementation(() => new Promise((resolve) => (refuse = resolve)));
    await open();
    await fireEvent.press(await screen.findByRole('button', { name: 'Dictar mensaje por voz' }));
    await press('Dictar mensaje por voz');
    refuse(null);
    await waitFor(() => expect(dialogs()).toEqual([['Permiso requerido', expect.any(String)]]));
    expect(record).toHaveBeenCalledTimes(1);
  });

  test('the microphone goes off with the screen', async () => {
    await open();
    await fireEvent.press(await screen.findByRole('button', { name: 'Dictar mensaje por voz' }));
    await screen.findByRole('button', { name: 'Detener y transcribir' });
    // Going back unmounts the screen in the middle of a recording, which must then be stopped
    // without a press.
    await act(() => navigationRef.goBack());
    await waitFor(() => expect(stop).toHaveBeenCalled());
  });
});

/**
 * A message from the assistant with no content, of which each test overrides just the fields it is
 * about.
 */
const message = (fields: Partial<AIMessage>): AIMessage => ({
  _id: '1',
  role: 'assistant',
  content: '',
  timestamp: '2027-03-01T14:05:00Z',
  ...fields,
});

test.each([
  ['assistant', '**Hola**, Ana', ['Hola']],
  ['system', 'a **b** c **d**', ['b', 'd']],
  ['user', '**Hola**', []],
  ['assistant', '****', []],
  ['assistant', 'dos ** solos', []],
  ['assistant', '**a\nb**', ['a\nb']],
] as const)('the %s writes %j', async (role, content, bold) => {
  // This renders without openScreen, so the language has to be set here.
  initI18n('es');
  await render(<AIMessageBubble message={message({ role, content })} />);
  // Bold pieces are recognised by their font, the only thing that sets them apart once rendered.
  // The user's row expects none, as a person's asterisks aren't interpreted.
  const pieces = screen.queryAllByText(/./).filter(({ props }) => props.style?.fontFamily === 'Inter_700Bold');
  expect(pieces.map(({ props }) => props.children)).toEqual(bold);
});

test('files are shown by what they are, sources only where there are some', async () => {
  initI18n('es');
  const media = [
    { url: 'https://x.pa/1', mimetype: 'image/png', originalName: 'sala.png' },
    { url: '', mimetype: 'image/png' },
    { url: 'https://x.pa/2', mimetype: 'application/pdf', filename: 'acta.pdf' },
  ];
  await render(<AIMessageBubble message={message({ media, sources: [] })} />);
  screen.getByRole('button', { name: 'Ver imagen sala.png' });
  screen.getByRole('link', { name: 'Abrir Archivo' });
  screen.getByRole('link', { name: 'Abrir acta.pdf' });
  expect(screen.queryByText('Fuentes:')).toBeNull();
});

test('while it works, the sheet can’t be left', async () => {
  initI18n('es');
  const onCancel = jest.fn();
  // Both renders share one onCancel, so the single call at the end can only come from the second
  // press.
  const sheet = (loading: boolean) => (
    <ActionConfirmationModal
      visible
      title="T"
      message="M"
      type="default"
      loading={loading}
      onConfirm={jest.fn()}
      onCancel={onCancel}
    />
  );
  const { rerender } = await render(sheet(true));
  await fireEvent.press(screen.getByRole('button', { name: 'Cancelar' }));
  expect(onCancel).not.toHaveBeenCalled();
  await rerender(sheet(false));
  await press('Cancelar');
  expect(onCancel).toHaveBeenCalledTimes(1);
});

/**
 * Own messages all have the same content, and so do the replies, so the merge can't tell them
 * apart by their words. In the ids, temp_ and error_ mark what was made on the device.
 */
const own = (_id: string) => message({ _id, role: 'user', content: 'hola' });
const reply = (_id: string) => message({ _id, content: '¡Hola!' });
const idsOf = ({ messages = [] }: { messages?: readonly AIMessage[] }) => messages.map(({ _id }) => _id).join(' ');

// Each row has the messages on the screen and the ids left once the server's "a b" is merged in.
// In the first, temp_1 got a reply and gives way to the loaded pair, while temp_2 with its error
// stays. In the third, the loaded pair shows that the question did arrive, so the error goes, too.
test.each([
  ['what never arrived stays', [own('temp_1'), reply('msg_1'), own('temp_2'), reply('error_2')], 'a b temp_2 error_2'],
  ['also an equal one before', [own('temp_1'), reply('error_1'), own('temp_2'), reply('msg_2')], 'a b temp_1 error_1'],
  ['a reply got lost', [own('temp_1'), reply('error_1')], 'a b'],
  ['a message is on its way', [own('a'), reply('b'), own('temp_2')], 'a b temp_2'],
])('the server’s messages take the place of those made here: %s', (_, messages, left) => {
  const session = { _id: 's', messages: [own('a'), reply('b')] };
  expect(idsOf(withUnsent(session, { _id: 's', messages }))).toBe(left);
  // If the messages on the screen belong to another session, nothing is taken over from them.
  expect(idsOf(withUnsent(session, { _id: 'another', messages }))).toBe('a b');
});

// The server has the question but no reply yet: "a" takes the place of temp_1, but the error
// remains, since the question is still unanswered.
test('a failure stays until its question has a reply', () => {
  const session = { _id: 's', messages: [own('a')] };
  expect(idsOf(withUnsent(session, { _id: 's', messages: [own('temp_1'), reply('error_1')] }))).toBe('a error_1');
});

// NEW marks where the reply msg_9 is expected. In the first row the equal reply "b" has already
// been loaded, so it isn't added. In the second, temp_2 is still without a reply and gets it. In
// the last, the loaded reply has different words, so the new one is added after it.
test.each([
  ['a b', [own('a'), reply('b')]],
  ['a b temp_2 NEW', [own('a'), reply('b'), own('temp_2')]], // an equal question has an equal reply
  ['a b temp_1 error_1', [own('a'), reply('b'), own('temp_1'), reply('error_1')]],
  ['a other NEW', [own('a'), message({ _id: 'other', content: 'Sí se puede.' })]],
])('a reply that may have been loaded leaves "%s"', (left, messages) => {
  expect(idsOf({ messages: withOutcome(messages, reply('msg_9')) })).toBe(left.replace('NEW', 'msg_9'));
});
