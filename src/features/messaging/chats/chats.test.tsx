/*
 * Tests conversations at two levels. The first cases call the helpers for names, previews and
 * contacts directly with a few sample people. The others open whole screens against a local server
 * and go by what is visible, and some then read the server's table to see what has arrived.
 * Several make the server lose or hold back an answer, to prove that a message is neither doubled
 * nor dropped. The expected texts are Spanish and have to change along with the translations.
 */
import { Alert } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { chatTable } from '../../../../server/domains/intercom';
import { dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import { intercomAPI, type Contact, type Conversation } from '@/api/intercom';
import { initI18n } from '@/i18n/i18n';
import { navigationRef } from '@/navigation/ref';
import { contactsShown } from './contacts';
import { getOtherParticipant } from './people';
import { formatChatTime, getLastMessage } from './preview';

/**
 * Ana and Eva are both administrators, so it shows whether they are merged. The accents and the
 * unit serve the search. With satisfies the entries are checked as contacts, yet each key stays
 * known to the compiler.
 */
const people = {
  me: { _id: 'me', firstName: 'Yo', lastName: '', role: 'OWNER' },
  ana: { _id: 'ana', firstName: 'Ana', lastName: 'Núñez', role: 'ADMIN' },
  eva: { _id: 'eva', firstName: 'Eva', lastName: 'Luna', role: 'ADMIN' },
  luis: { _id: 'luis', firstName: 'Luis', lastName: 'Him', role: 'SECURITY' },
  zoe: {
    _id: 'zoe',
    firstName: 'Zoé',
    lastName: 'Chong',
    role: 'OWNER',
    unitId: { _id: 'u', tower: 'B', number: '18B' },
  },
} satisfies Record<string, Contact>;

test('a conversation is named after who isn’t the administration', () => {
  const { me, ana, eva, zoe } = people;
  const nameIn = (...participants: Contact[]) => getOtherParticipant({ participants }, 'me')?._id;
  // Among two administrators the first gives the name, but Zoé goes before Ana although Ana is
  // listed first. A chat with nobody else falls back to oneself, and one without participants
  // yields undefined.
  expect([nameIn(me, ana, eva), nameIn(ana, me, zoe), nameIn(me), nameIn()]).toEqual(['ana', 'zoe', 'me', undefined]);
});

test('the list tells the last message in a line, and when it came', () => {
  initI18n('es');
  const [jpeg, pdf] = [
    { url: '/a', mimetype: 'image/jpeg' },
    { url: '/b', mimetype: 'application/pdf' },
  ];
  // Called without a message, it passes no list of messages at all. Otherwise the given fields
  // override those of a message sent by the reader.
  const last = (message?: Partial<NonNullable<Conversation['messages']>[number]>) => {
    const { text, hasMedia } = getLastMessage(
      { messages: message && [{ _id: 'm', sentAt: '', senderId: 'me', ...message }] },
      'me',
    );
    return [text, hasMedia];
  };
  expect(last()).toEqual(['Sin mensajes', false]);
  expect(last({ content: ' Hola ' })).toEqual(['Tú: Hola', false]);
  // A single file is named by its type, a picture as a photo and a PDF as an attachment.
  expect(last({ media: [jpeg] })).toEqual(['Tú: Foto', true]);
  expect(last({ media: [pdf] })).toEqual(['Tú: Archivo adjunto', true]);
  // Several files are counted whatever their types: one picture and two PDFs make three. A message
  // from somebody else goes without the prefix "Tú:".
  expect(last({ senderId: people.ana, media: [jpeg, pdf, pdf] })).toEqual(['3 archivos adjuntos', true]);
  // Text takes precedence over the files in the preview, while hasMedia still reports them for the
  // paperclip.
  expect(last({ senderId: people.ana, content: 'Mira', media: [pdf] })).toEqual(['Mira', true]);

  // The present moment is passed in, so the first two results don't depend on when the test runs.
  // Two hours ago is told as a distance, whereas 8 × 24 hours before 10 March is given as the
  // date, 2 March. A missing time gives an empty string.
  const now = Date.parse('2027-03-10T15:00:00Z');
  const ago = (hours: number) => formatChatTime(new Date(now - hours * 3_600_000).toISOString(), now);
  expect([ago(2), ago(8 * 24), formatChatTime(undefined)]).toEqual(['hace 2 h', expect.stringMatching(/^02.mar/), '']);
});

test('neighbours are found by searching only, and the administrators are one', () => {
  const { ana, eva, luis, zoe } = people;
  const all: Contact[] = [ana, eva, luis, zoe];
  const shown = (view: Parameters<typeof contactsShown>[1]) => contactsShown(all, view).map(({ _id }) => _id);
  // Zoé is missing because nobody searched for her, and of the two administrators only Ana
  // remains. An administrator, in the next line, sees both of them.
  expect(shown({ role: 'RESIDENT' })).toEqual(['ana', 'luis']);
  expect(shown({ role: 'ADMIN' })).toEqual(['ana', 'eva', 'luis']);
  // Tower B and number 18B match despite the lower case and the hyphen. The next line finds Núñez
  // without accents and in capitals.
  expect(shown({ role: 'RESIDENT', query: 'b 18-b' })).toEqual(['zoe']);
  expect(shown({ role: 'RESIDENT', query: 'NUNEZ' })).toEqual(['ana']);
  expect(shown({ role: 'RESIDENT', filterRole: 'SECURITY' })).toEqual(['luis']);
  // The filter still applies during a search: Zoé matches by name but is no guard.
  expect(shown({ role: 'RESIDENT', filterRole: 'SECURITY', query: 'zoé' })).toEqual([]);
});

test('who administers this building, whatever they are elsewhere, writes as its administration', async () => {
  await openScreen('NewChat', {
    as: 'neighbor',
    // The role is changed on the neighbour's place in the building, not on the person, and before
    // the screen opens.
    before: ({ store, people }) => void Object.assign(store.placesOf(people.neighbor._id)[0], { role: 'ADMIN' }),
  });
  // The administrator is offered under her own name here, not as the team, because the reader
  // belongs to the administration.
  await screen.findByRole('button', { name: 'Escribir a Marisol Quintero' });
  expect(screen.queryByText('Busca por nombre para contactar vecinos')).toBeNull();
  await act(() => navigationRef.navigate('ChatsList'));
  await screen.findByRole('button', { name: 'Seguridad, Escribir a la garita' });
  // Asked only after the shortcut to the guards has appeared. Both are drawn in the same row, so
  // the absence can't be due to a list that is not there yet.
  expect(screen.queryByRole('button', { name: /^Administración/ })).toBeNull();
});

test('the administration is written to without a choice, once, though the answer got lost', async () => {
  const server = await openScreen('NewChat', { as: 'resident', params: { filterRole: 'ADMIN' } });
  // The form appears at once, without the picker, and there is no button to change the recipient.
  await screen.findByText('Tu mensaje llega a todo el equipo de la administración.');
  expect(screen.queryByText('Cambiar')).toBeNull();
  // Without a message the button offers to start the conversation; once text is typed it offers to
  // send it.
  screen.getByText('Iniciar conversación');
  await type('Mensaje (opcional)', ' Hola ');
  server.faults.set({ mode: 'lost', path: '/intercom/chats', times: 1 });
  await press('Enviar mensaje');
  // This is the label of the conversation's header, name and details joined by a comma, so finding
  // it proves that the form was replaced by the chat.
  await screen.findByLabelText('Marisol Quintero, Administración · Torre A · Piso 5 · 5B');
  const started = server.store
    .table(chatTable)
    .where(({ participants }) => participants[0] === server.people.resident._id);
  // The blanks around the text are gone. Arrays in toMatchObject must agree in length, so a second
  // copy of the message would fail here.
  expect(started.at(-1)).toMatchObject({ sharedWithRole: 'ADMIN', messages: [{ content: 'Hola' }] });
});

test('a later subject stands with its own message, which arrives once though the answer got lost', async () => {
  const server = await openScreen('NewChat', { as: 'resident', params: { filterRole: 'ADMIN' } });
  // Opens the subject field first, since it is hidden behind a button, and returns once the header
  // of the conversation is there.
  const write = async (subject: string, message: string) => {
    await fireEvent.press(await screen.findByRole('button', { name: 'Agregar asunto' }));
    await type('Asunto (opcional)', subject);
    await type('Mensaje (opcional)', message);
    await press('Enviar mensaje');
    await screen.findByLabelText(/^Marisol Quintero, /);
  };
  await write('Portón', 'No cierra');
  for (const message of ['¿Puedo apartarlo?', 'Es el sábado']) {
    // The form was replaced by the conversation, so it has to be left and a new form opened for
    // each round.
    await act(() => navigationRef.goBack());
    await act(() => navigationRef.navigate('NewChat', { filterRole: 'ADMIN' }));
    server.faults.set({ mode: 'lost', path: '/intercom/chats', after: 1, times: 1 }); // once the list was read
    await write('Ascensor', message);
  }
  const chat = server.store.table(chatTable).find(({ subject }) => subject === 'Portón');
  // The conversation keeps its first subject, and a later one becomes the first line of its own
  // message. Both later rounds use the same subject with different texts, so each must arrive, and
  // each only once.
  expect(chat?.messages.map(({ content }) => content)).toEqual([
    'No cierra',
    'Asunto: Ascensor\n¿Puedo apartarlo?',
    'Asunto: Ascensor\nEs el sábado',
  ]);
});

test('whoever picks somebody else after a lost answer is told whom the first message has reached', async () => {
  const server = await openScreen('NewChat', { as: 'resident', params: { filterRole: 'SECURITY' } });
  sayYes();
  await fireEvent.press(await screen.findByRole('button', { name: /Efraín Batista/ }));
  await type('Mensaje (opcional)', 'Voy bajando');
  // Set without a number of times, so the fault lasts until it is lifted below, and the app can't
  // find out whether the first message arrived.
  server.faults.set({ mode: 'lost', path: '/intercom/chats' }); // the look-up, too
  await press('Enviar mensaje');
  await screen.findByText(/No se pudo iniciar/);
  server.faults.set({ mode: 'none' });
  // The failed attempt leaves the form open with its text, so only the recipient has to be changed
  // before sending again.
  await press(/^Cambiar/);
  await fireEvent.press(await screen.findByRole('button', { name: /Osvaldo Pérez/ }));
  await press('Enviar mensaje');
  // The question can be asked only now that the server answers again. It names the first recipient
  // and the text that reached him, so a second message is not sent unknowingly.
  await waitFor(() =>
    expect(dialogs()).toContainEqual([
      '¿Enviar este también?',
      'Tu primer intento sí llegó: Efraín Batista: Voy bajando',
    ]),
  );
});

describe('a thread', () => {
  // Finds the chat in which both people take part, in whatever order. The assertion relies on the
  // sample data of the server having one.
  const chatWith = ({ store, people }: LocalServer, other: 'owner' | 'guard') =>
    store
      .table(chatTable)
      .find(({ participants }) => [people.neighbor._id, people[other]._id].every((id) => participants.includes(id)))!;
  const write = (text: string) => type('Escribe un mensaje...', text);

  /** The neighbour's thread with the owner next door. */
  async function open() {
    const server = await openScreen('ChatsList', { as: 'neighbor' });
    const { _id: chatId } = chatWith(server, 'owner');
    await act(() => navigationRef.navigate('Chat', { chatId }));
    // Waiting for a known message makes sure that the thread has loaded before a test goes on.
    await screen.findByText('Para nada, vecina.');
    return { server, chatId };
  }

  test('gets a message once, though its answer got lost and a blank was added', async () => {
    const { server, chatId } = await open();
    await write('Voy bajando');
    server.faults.set({ mode: 'lost', path: '/intercom' }); // the look-up, too
    await press('Enviar mensaje');
    await screen.findByText(/No se pudo enviar el mensaje/);
    server.faults.set({ mode: 'none' });
    // The trailing blank makes the typed text differ from the failed one, yet it has to be
    // recognised as the same message.
    await write('Voy bajando ');
    await press('Enviar mensaje');
    // The emptied field is the sign that sending succeeded; the table is read only after that.
    await waitFor(() => expect(screen.getByLabelText('Escribe un mensaje...').props.value).toBe(''));
    const sent = server.store
      .table(chatTable)
      .get(chatId)!
      .messages.filter(({ content }) => content === 'Voy bajando');
    expect(sent).toHaveLength(1);
  });

  test('can be reported, the neighbour blocked, and the conversation closed', async () => {
    sayYes();
    const { server, chatId } = await open();
    await press('Más opciones');
    await fireEvent.press(await screen.findByText('Reportar conversación'));
    await screen.findByText('Gracias. La administración revisará esta conversación.');
    expect(server.store.table(chatTable).get(chatId)!.reportedBy).toEqual([server.people.neighbor._id]);

    await press('Más opciones');
    await fireEvent.press(await screen.findByText('Bloquear a Andrés Peñalba'));
    await screen.findByText('Bloqueaste a Andrés Peñalba. Ya no recibirás sus mensajes.');
    // The second dialog, as the first one belonged to the report. Both were answered with yes.
    expect(dialogs()[1]).toEqual([
      '¿Bloquear a Andrés Peñalba?',
      'No podrás enviar ni recibir mensajes de esta persona.',
    ]);

    // A blocked neighbour's conversation can still be opened and read; only sending is refused.
    await act(() => navigationRef.navigate('Chat', { chatId }));
    await screen.findByText('Para nada, vecina.');
    await write('¿Hola?');
    await press('Enviar mensaje');
    await screen.findByText(/uno de los dos bloqueó al otro/);
    // A refused message stays in the field, so the text is not lost.
    expect(screen.getByLabelText('Escribe un mensaje...').props.value).toBe('¿Hola?');

    await press('Más opciones');
    await fireEvent.press(await screen.findByText('Cerrar conversación'));
    await screen.findByText('Conversación cerrada');
    await gone(() => screen.queryByText('Para nada, vecina.'));
    expect(server.store.table(chatTable).get(chatId)!.closedAt).toBeTruthy();
  });

  // In the first case "No" is being sent while the field grows to "No, gracias", so the sent part
  // is cut off the front and ", gracias" remains. In the second the field is emptied in between.
  // The new text also begins with "No", but must stay whole instead of becoming "s vemos abajo".
  test.each([
    ['is typed behind the message that is being sent', ['No, gracias'], ', gracias'],
    ['replaces it', ['', 'Nos vemos abajo'], 'Nos vemos abajo'],
  ])('keeps what %s', async (_, typed, left) => {
    const { server } = await open();
    await write('No');
    // The answer is held back until the typing below is done, so the changes fall into the time of
    // sending.
    server.faults.set({ mode: 'held', path: '/intercom' });
    await fireEvent.press(screen.getByRole('button', { name: 'Enviar mensaje' }));
    for (const text of typed) await write(text);
    server.faults.set({ mode: 'none' });
    await screen.findByText('No');
    await waitFor(() => expect(screen.getByLabelText('Escribe un mensaje...').props.value).toBe(left));
  });

  test('of others that was reported names both to the administration, which only reads and closes it', async () => {
    await openScreen('ChatsList', {
      as: 'admin',
      // The report is entered straight into the store, on a chat to which the administrator does
      // not belong.
      before: (server) => void chatWith(server, 'owner').reportedBy.push(server.people.owner._id),
    });
    await screen.findByRole('button', { name: /^Andrés Peñalba, Propietario, .* 1 sin leer$/ }); // their own
    // The label names both people and has no unit. The pattern ends with the time, so an unread
    // count would make it fail.
    await press(/^Zuleika Córdoba, Andrés Peñalba, Conversación reportada, Para nada, vecina\., hace 3 días$/);
    await screen.findByLabelText('Conversación reportada, Zuleika Córdoba · Andrés Peñalba');
    expect(screen.queryByLabelText('Escribe un mensaje...')).toBeNull();
    sayYes();
    await press('Más opciones');
    // The third argument of Alert.alert holds the buttons. They are sorted before comparing, so
    // their order doesn't matter, and neither reporting nor blocking may be among them.
    const options = jest.mocked(Alert.alert).mock.lastCall![2]!;
    expect(options.map(({ text }) => text).sort()).toEqual(['Cancelar', 'Cerrar conversación']);
  });

  test.each(['the server refuses it', 'its answer is empty'])('one that isn’t there says so: %s', async (how) => {
    // Replaces one answer with an object that has no chat. In the other case the request goes to
    // the server, which refuses the id; both must end in the same text.
    if (how === 'its answer is empty') jest.spyOn(intercomAPI, 'getChatById').mockResolvedValueOnce({} as never);
    await openScreen('Chat', { as: 'resident', params: { chatId: 'nobody' } });
    await screen.findByText('Esta conversación ya no está disponible.');
  });
});
