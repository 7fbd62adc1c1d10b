/*
 * Runs the topic screens against a local server whose store the tests can read and change, and
 * whose answers can be made to fail or get lost. A typical test opens a screen in some role, acts
 * through visible labels, then checks both what is shown and what the store holds. The table of
 * filterTopics cases at the top needs no screen. Several tests rely on records from the store
 * being live, so a change made by a request shows in the object fetched earlier.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { reportTable } from '../../../../server/domains/report';
import { topicTable } from '../../../../server/domains/topics';
import { afterDoubleTap, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import type { Topic } from '@/api/topics';
import { navigationRef } from '@/navigation/ref';
import { filterTopics } from './filterTopics';

const topic = (_id: string, fields: Partial<Topic> = {}): Topic => ({ _id, title: _id, status: 'ABIERTO', ...fields });
/**
 * Ids joined in order, so that one string checks both which topics remain and how they are sorted.
 */
const idsOf = (...asked: Parameters<typeof filterTopics>) =>
  filterTopics(...asked)
    .map(({ _id }) => _id)
    .join(' ');

/**
 * 'odd' has a category outside the known ones and an explicit unread count of 0, which must not
 * count as news. 'new' has accents and capitals in its description for the search cases.
 */
const TOPICS = [
  topic('old', { createdAt: '2020-01-01T00:00:00Z' }),
  topic('done', { status: 'CERRADO' }),
  topic('new', { category: 'LIMPIEZA', status: 'EN_PROCESO', title: 'Piscina', description: 'Limpiar el PEÑÓN' }),
  topic('odd', { category: 'ROBOTS' as never, unreadCount: 0 }),
  topic('doneWithNews', { status: 'CERRADO', unreadCount: 3 }),
];

test.each<[string, string, Parameters<typeof filterTopics>]>([
  ['what has news comes first, the rest keeps its order', 'doneWithNews old new odd', [TOPICS, 'active', '']],
  ['all', 'doneWithNews old done new odd', [TOPICS, 'all', '']],
  ['one status', 'doneWithNews done', [TOPICS, 'CERRADO', '']],
  ['an unknown category counts as general', 'doneWithNews old odd', [TOPICS, 'active', '', 'GENERAL']],
  ['one category', 'new', [TOPICS, 'active', '', 'LIMPIEZA']],
  ['words without their accents and capitals', 'new', [TOPICS, 'active', ' el penon ']],
  ['words with accents, of a text without', 'new', [TOPICS, 'active', 'PÍSCINA']],
  ['blanks are no search', 'doneWithNews old new odd', [TOPICS, 'active', '  ']],
])('%s', (_, expected, asked) => expect(idsOf(...asked)).toBe(expected));

/**
 * Matches the start of the title, so tests can name a topic by its first words. It returns an
 * array, which also lets a test see duplicates.
 */
const topicCalled = ({ store }: LocalServer, title: string) =>
  store.table(topicTable).where((each) => each.title.startsWith(title));

// The owner's view is checked mostly by what is absent. The queries for absent things come after
// the first findBy, since before the list has loaded they would pass for nothing.
test('who runs the building opens topics from the list, with its filter; others only read them', async () => {
  await openScreen('TemasAbiertos', { as: 'owner' });
  await screen.findByRole('button', { name: 'Cambio de las luces de los pasillos, 2 nuevos' });
  expect(screen.queryByLabelText('Nuevo tema')).toBeNull();
  expect(screen.queryByText('Resumen con IA')).toBeNull();
  expect(screen.queryByText('Propietarios y residentes')).toBeNull(); // owners read public topics only: no need to say who reads along
  await fireEvent.press(screen.getByRole('tab', { name: 'Handyman' }));
  // getByText throws when nothing matches, so the bare call is an assertion. The same holds for
  // the others in these tests.
  screen.getByText('No hay temas con este filtro');
});

test.each([
  ['board', 'Propuestas para el contrato', 'Junta y Administración'],
  ['director', 'Cambio de las luces', 'Propietarios y residentes'],
] as const)('whoever reads two kinds of topics sees who reads along: %s', async (as, title, readers) => {
  const server = await openScreen('TemasAbiertos', { as });
  // The title is matched from the start of the button's name only, because more words may follow
  // it, as in '…, 2 nuevos' above.
  expect(await screen.findByRole('button', { name: new RegExp(`^${title}`) })).toHaveTextContent(new RegExp(readers));
  await act(() => navigationRef.navigate('TopicDetail', { topicId: topicCalled(server, title)[0]._id }));
  await screen.findByText('Compartir tema');
  expect(screen.getAllByText(readers)).toHaveLength(2); // at its top, and where they write
});

// Covers the form from the list's filter to the stored record: the tab 'Limpieza' must end up as
// category 'LIMPIEZA', and the audience must come from the route's params.
test('a new topic takes over the list’s filter, and arrives once though its answer got lost', async () => {
  const server = await openScreen('TemasAbiertos', { as: 'director', params: { audience: 'PUBLIC' } });
  await screen.findByText('Resumen con IA');
  await fireEvent.press(screen.getByRole('tab', { name: 'Limpieza' }));
  await press('Nuevo tema');
  await screen.findByText('Lo ven y votan TODOS los propietarios del edificio.');
  // Leaving the title empty reports the title alone. The description was not touched yet, so its
  // error must wait until the form is sent.
  await fireEvent(screen.getByLabelText(/^Título/), 'blur');
  await screen.findByText('Escribe un título');
  expect(screen.queryByText('Escribe la descripción')).toBeNull();
  await press('Crear tema');
  screen.getByText('Escribe la descripción');
  await type(/^Título/, ' Piscina ');
  await type(/^Descripción/, 'Hay hojas en el agua.');
  // Set only now, after the press that validation stopped, so that the single fault falls on the
  // request that really creates the topic.
  server.faults.set({ mode: 'lost', path: '/topics', times: 1 });
  await press('Crear tema');
  await screen.findByText('Compartir tema');
  // toMatchObject compares the length of arrays too, so a second 'Piscina' from a repeated request
  // would fail here. The title was typed as ' Piscina ' and must be stored without its blanks.
  expect(topicCalled(server, 'Piscina')).toMatchObject([
    { title: 'Piscina', category: 'LIMPIEZA', audience: 'PUBLIC' },
  ]);
  await act(() => navigationRef.goBack());
  await screen.findByRole('button', { name: 'Piscina' }); // the list, not the form
});

test('managers move a topic, sort it and note how it goes on', async () => {
  sayYes();
  // Empties the updates of the seeded topic, so that the count of 1 further down can only come
  // from the one published here.
  const before = (server: LocalServer) => Object.assign(topicCalled(server, 'Reglamento')[0], { updates: [] });
  const server = await openScreen('TemasAbiertos', { as: 'board', before });
  // Fetched once and read again at the end: `topic.updates` shows the server's state without
  // another query.
  const [topic] = topicCalled(server, 'Reglamento');
  await act(() => navigationRef.navigate('TopicDetail', { topicId: topic._id }));
  await screen.findByRole('radio', { name: 'General' });
  expect(screen.queryByText(/^Reportes vinculados/)).toBeNull();

  // Unlike a lost answer, this is a plain failure: the message appears and the choice must be back
  // at 'General'.
  server.faults.set({ mode: 'error', path: `/topics/${topic._id}/category`, times: 1 });
  await fireEvent.press(screen.getByRole('radio', { name: 'Limpieza' }));
  await screen.findByText('Algo salió mal en el servidor.');
  expect(screen.getByRole('radio', { name: 'General' })).toBeChecked();

  await press('Agregar novedad');
  await type('Agregar novedad', 'Ya está el texto');
  // With the answer lost, the update must still be reported as published, and stand once both on
  // the screen and in the store.
  server.faults.set({ mode: 'lost', path: `/topics/${topic._id}/updates`, times: 1 });
  await press('Publicar');
  await screen.findByText('Novedad publicada');
  expect(screen.getAllByText('Ya está el texto')).toHaveLength(1);
  expect(topic.updates).toHaveLength(1);

  // Closing also has to succeed despite a lost answer. The closed topic then offers no new vote,
  // and reopening brings the message field back.
  server.faults.set({ mode: 'lost', path: `/topics/${topic._id}/status`, times: 1 });
  await press('Cerrar tema');
  await screen.findByText('Tema cerrado');
  screen.getByText('Este tema está cerrado.');
  expect(screen.queryByLabelText('Crear votación')).toBeNull();
  await afterDoubleTap();
  await press('Reabrir');
  await screen.findByLabelText('Escribe un mensaje…');
});

// Goes through one form in stages: incomplete, closed and reopened, with a duplicate option,
// refused because the topic was closed meanwhile, and at last sent with its answer lost. The words
// typed at the start must last to the end.
test('a question is put to the vote once, with its words kept while the form is closed', async () => {
  const server = await openScreen('TemasAbiertos', { as: 'admin' });
  const [topic] = topicCalled(server, 'Pintura');
  // Opens the topic straight in the store, before its screen loads, so the button for a new vote
  // is there.
  topic.status = 'ABIERTO';
  await act(() => navigationRef.navigate('TopicDetail', { topicId: topic._id }));
  // The opener and the form's send button have the same name. The first match opens the form and
  // the last one, once it is open, sends it.
  const open = async () => fireEvent.press((await screen.findAllByRole('button', { name: 'Crear votación' }))[0]);
  const send = () => fireEvent.press(screen.getAllByRole('button', { name: 'Crear votación' }).at(-1)!);
  await open();
  await type('Opción 1', ' Azul ');
  await send();
  screen.getByText('Escribe la pregunta');
  screen.getByText('Agrega al menos 2 opciones');
  await press('Cancelar');
  await open();
  // The field keeps the blanks as typed, since trimming is only visible in the stored vote. The
  // errors, however, must be gone after reopening.
  expect(screen.getByLabelText('Opción 1').props.value).toBe(' Azul ');
  expect(screen.queryByText('Escribe la pregunta')).toBeNull();

  await type(/^Pregunta/, '¿Qué color?');
  // 'azul' must count as the same option as ' Azul ', so neither capitals nor outer blanks make it
  // a different one.
  await type('Opción 2', 'azul');
  await send();
  screen.getByText('Esta opción ya está: escribe otra');
  await type('Opción 2', 'Gris');
  // Another member closes the topic through the server while this form is still open, so the next
  // send meets a state that the screen doesn't know yet.
  await server.as('board').patch(`/topics/${topic._id}/status`, { status: 'CERRADO' });
  await send();
  await screen.findByRole('button', { name: 'Reabrir' }); // a colleague was quicker
  await press('Cancelar');
  await afterDoubleTap();
  await press('Reabrir');
  await open();
  server.faults.set({ mode: 'lost', path: `/topics/${topic._id}/votes`, times: 1 });
  await send();
  await screen.findByText('Votación creada');
  // One vote in the array proves that the lost answer led to no second one, and 'Azul' that the
  // labels are trimmed.
  expect(topic.votes).toMatchObject([{ question: '¿Qué color?', options: [{ label: 'Azul' }, { label: 'Gris' }] }]);

  const button = await screen.findByRole('button', { name: 'Votar' });
  // Nothing is chosen and nothing was voted yet, so there is nothing to send.
  expect(button).toBeDisabled();
  await fireEvent.press(screen.getByRole('radio', { name: 'Gris, 0 · 0%' }));
  server.faults.set({ mode: 'lost', path: `/topics/${topic._id}/votes`, times: 1 });
  await fireEvent.press(button);
  await screen.findByText('Voto registrado');
  await screen.findByText('Tu voto: Gris');
  // The chosen option now equals the recorded one, so the button changes its name and waits for a
  // different choice.
  expect(screen.getByRole('button', { name: 'Cambiar voto' })).toBeDisabled();
});

test('the administration picks the topic that handles a report; the one it has can’t be picked again', async () => {
  const server = await openScreen('ReportsList', { as: 'admin' });
  // Needs a seeded report that is linked to a topic; the `!` would otherwise let undefined through
  // and the destructuring would throw.
  const { _id: reportId, linkedTopicId } = server.store.table(reportTable).find((each) => each.linkedTopicId)!;
  await act(() => navigationRef.navigate('ReportDetail', { reportId }));
  await fireEvent.press(await screen.findByRole('button', { name: 'Cambiar tema' }));
  const { title } = server.store.table(topicTable).get(linkedTopicId)!;
  // The row's name joins title and 'Tema actual', so the pattern checks that the mark is on the
  // linked topic and not on another row.
  expect(await screen.findByRole('button', { name: new RegExp(`^${title}.*Tema actual`) })).toBeDisabled();
  expect(screen.queryByText('Pintura de la fachada')).toBeNull();
  // 'Pintura de la fachada' was absent a line earlier and appears only after this switch, which
  // shows that it was hidden for being closed.
  await fireEvent(screen.getByLabelText('Mostrar cerrados'), 'valueChange', true);
  await type('Buscar tema…', ' PINTURA ');
  screen.getByText('Pintura de la fachada');
  expect(screen.queryByRole('button', { name: new RegExp(`^${title}`) })).toBeNull();
  // Typed without its accent, the word must still find 'Reparación'.
  await type('Buscar tema…', 'reparacion');
  screen.getByText('Reparación del muro del estacionamiento');
});
