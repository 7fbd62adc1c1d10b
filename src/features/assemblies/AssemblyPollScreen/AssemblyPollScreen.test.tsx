/*
 * Drives the poll screen against the demo server: each test opens a poll by navigation, presses
 * what a person would press and waits for the words that follow. Where the exact error matters,
 * `castVote` is replaced with rejections; where the order of events matters, `server.faults` holds
 * requests back until its mode is set to `none`. Every test starts with `openPoll`, which also
 * hands out the server, the poll's record and the room for events.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { AxiosError } from 'axios';
import { pollTable, roomOf, voteTable } from '../../../../server/domains/assembly';
import type { DemoPerson } from '../../../../server/demo';
import { gone, openScreen, press } from '../../../../tests/openScreen';
import { assemblyAPI } from '@/api/assembly';
import { navigationRef } from '@/navigation/ref';

/** Opens a poll of the demo's assembly in progress. */
async function openPoll(as: DemoPerson, title = 'Cambiar la bomba de agua') {
  const server = await openScreen('AssembliesList', { as });
  // Some tests change this record in place and expect the server to answer from it.
  const poll = server.store.table(pollTable).find((each) => each.title === title)!;
  await act(() => navigationRef.navigate('AssemblyPoll', { assemblyId: poll.assemblyId, pollId: poll._id }));
  // The heading is rendered only once the poll is loaded, so the presses that follow find a
  // complete page.
  await screen.findByRole('heading', { name: title });
  return { server, poll, room: roomOf({ _id: poll.assemblyId }) };
}
const unit = 'Torre A · Piso 3 · 3A';
const choose = async (option: string) => {
  // Each ballot repeats the same option names, so the radio is looked up inside this unit's own
  // group.
  const options = await screen.findByLabelText(`Opciones de voto para ${unit}`);
  await fireEvent.press(within(options).getByRole('radio', { name: option }));
};
/**
 * A refusal carries a response with a status and a message. The timeouts below have only a code,
 * and this difference decides how a failed vote is treated.
 */
const refusal = (message: string) =>
  new AxiosError(message, 'ERR_BAD_REQUEST', undefined, undefined, { status: 409, data: { message } } as never);

test('a vote that got no answer and is sent again counts as cast when the server has it already', async () => {
  await openPoll('director');
  const cast = jest.spyOn(assemblyAPI, 'castVote').mockRejectedValue(refusal('Esta unidad ya votó'));
  // Nothing is chosen yet, so `send` writes a hint on the ballot and doesn't call the server.
  await press(`Votar por esta unidad: ${unit}`);
  await screen.findByText('Debes seleccionar una opción antes de votar.');
  expect(cast).not.toHaveBeenCalled();
  await choose('A favor');
  // Applies to one call only: this vote times out and the next meets the standing refusal. After a
  // timeout the server may have the vote, so "ya votó" is then taken as proof that it arrived.
  cast.mockRejectedValueOnce(new AxiosError('timeout', AxiosError.ECONNABORTED));
  await press(`Votar por esta unidad: ${unit}`);
  await screen.findByText('La conexión tardó demasiado, intenta de nuevo');
  await press(`Votar por esta unidad: ${unit}`);
  await screen.findByText('Votaste: A favor');
});

test('nobody is told "voted" whose vote was refused, however often they try', async () => {
  await openPoll('director');
  const cast = jest.spyOn(assemblyAPI, 'castVote').mockRejectedValue(refusal('Esta unidad ya votó'));
  await choose('A favor');
  // The first refusal comes while no vote is unanswered, which marks the unit as taken. The
  // timeout in the middle must not make the third answer look like an echo of the person's own
  // vote.
  for (const failure of [undefined, new AxiosError('timeout', AxiosError.ECONNABORTED), undefined]) {
    if (failure) cast.mockRejectedValueOnce(failure);
    await press(`Votar por esta unidad: ${unit}`);
    await screen.findByText(failure ? 'La conexión tardó demasiado, intenta de nuevo' : 'Esta unidad ya votó');
  }
  expect(screen.queryByText(/^Votaste/)).toBeNull();
});

test('a card that is sending stays so while the page is brought up to date', async () => {
  const { server, poll, room } = await openPoll('director');
  await choose('En contra');
  server.faults.set({ mode: 'held', path: `/assemblies/${poll.assemblyId}/polls/${poll._id}/vote` });
  await press(`Votar por esta unidad: ${unit}`);
  // A visible change, which shows when the reload is done. The event only starts that reload; its
  // payload is not displayed.
  poll.description = 'Con garantía';
  server.emit(room, 'assembly:pollOpened', { poll });
  await screen.findByText('Con garantía');
  const button = screen.getByRole('button', { name: `Votar por esta unidad: ${unit}` });
  // Whether a unit is sending is kept by the action and not in the loaded data, so a reload must
  // not enable the button again.
  expect(button).toBeDisabled();
  await press(`Votar por esta unidad: ${unit}`);
  server.faults.set({ mode: 'none' });
  await screen.findByText('Votaste: En contra');
  // Counts the director's votes over all polls and units, so a row added by the second press would
  // show here.
  expect(server.store.table(voteTable).where(({ userId }) => userId === server.people.director._id)).toHaveLength(3);
});

test('a slow vote doesn’t take the place of a later one, also when the page was left in between', async () => {
  const { server, poll } = await openPoll('director');
  const { assemblyId, _id: pollId } = poll;
  const cast = jest.spyOn(assemblyAPI, 'castVote');
  // Only the first vote is held, so the second would overtake it if it were sent at once.
  server.faults.set({ mode: 'held', path: `/assemblies/${assemblyId}/polls/${pollId}/vote`, times: 1 });
  await choose('A favor');
  await press(`Votar por esta unidad: ${unit}`);
  // Leaving the screen drops its state but not the queue of votes, which lives outside the
  // component.
  await act(() => navigationRef.goBack());
  await gone(() => screen.queryByText('Emitir votos'));
  await act(() => navigationRef.navigate('AssemblyPoll', { assemblyId, pollId }));
  await choose('En contra');
  await press(`Votar por esta unidad: ${unit}`);
  // The first vote can now finish, and only then does the second start.
  server.faults.set({ mode: 'none' });
  await screen.findByText('Votaste: En contra');
  // Both requests must have ended before the store is read, or a late first vote could go
  // unnoticed.
  await Promise.all(cast.mock.results.map(({ value }) => value));
  const [vote] = server.store
    .table(voteTable)
    .where((each) => each.unitId === server.units['A-3A']._id)
    .slice(-1);
  expect(vote.optionId).toBe(poll.options[1]._id);
});

test('a poll that closes shows no verdict before it has one, and a vote that came too late is told', async () => {
  const { server, poll } = await openPoll('director');
  await choose('En contra');
  const at = `/assemblies/${poll.assemblyId}/polls/${poll._id}`;
  // Keeps the vote on its way while the poll closes, so the server gets to judge it only
  // afterwards.
  server.faults.set({ mode: 'held', path: `${at}/vote` });
  await press(`Votar por esta unidad: ${unit}`);
  await server.as('admin').post(`${at}/close`);
  // The verdict needs results that were requested after the closing; a changed status alone
  // doesn't show it.
  await screen.findByText('Rechazada');
  server.faults.set({ mode: 'none' });
  await gone(() => screen.queryByText('Emitir votos'));
  await screen.findByText(/Esta votación no está abierta/);
});

test('whoever hears of the closing only by their refused vote reads that it was refused, too', async () => {
  const { poll } = await openPoll('director');
  await choose('En contra');
  // Changed without an event, so the page still offers the ballot and the refused vote is the
  // first sign of the closing.
  poll.status = 'CLOSED';
  await press(`Votar por esta unidad: ${unit}`);
  await screen.findByText('Rechazada');
  await gone(() => screen.queryByText('Emitir votos'));
  expect(screen.getByText('Esta votación no está abierta.')).toBeTruthy();
});

test('managers follow an open poll without a vote of their own, and see who voted what', async () => {
  await openPoll('admin');
  // Without units there is no ballot, yet the results of an open poll are loaded and a manager may
  // open the breakdown.
  await screen.findByText('No tienes unidades habilitadas para votar en esta votación');
  await screen.findByText('Parcial · en vivo');
  await press('Ver detalle por unidad');
  await screen.findByText('Beatriz Muñoz');
});
