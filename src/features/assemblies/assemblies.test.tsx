/*
 * Drives the assembly screens against the demo server: each test opens a screen as some person,
 * presses what that person would, and checks the texts shown and often the server's store.
 * `withAssembly` supplies the server, a stored assembly and a way to its pages. Several tests
 * disturb the server or the API between two steps, so the order of their lines is part of what
 * they check. The stream test stands apart and calls its function directly.
 */
import { Linking } from 'react-native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getDocumentAsync } from 'expo-document-picker';
import { assemblyTable, proxyTable } from '../../../server/domains/assembly';
import type { DemoPerson } from '../../../server/demo';
import { dialogs, loseAnswer, openScreen, press, sayYes } from '../../../tests/openScreen';
import { assemblyAPI } from '@/api/assembly';
import type { AssemblyStatus } from '@/api/enums';
import { navigationRef } from '@/navigation/ref';
import { openStream } from './assembly';

// Jest moves this above the imports, so the app gets the mock as well. It returns undefined until
// a test sets a value.
jest.mock('expo-document-picker', () => ({ getDocumentAsync: jest.fn() }));

// `void` drops the result, as a Jest hook may return only a promise or nothing.
beforeEach(() => void sayYes());

/** Finds the demo's assembly with this status. `show` opens one of its pages. */
async function withAssembly(status: AssemblyStatus, as: DemoPerson) {
  const server = await openScreen('AssembliesList', { as });
  // This has to be the store's own row, not a copy: a later test reads its `documents` again to
  // count what has been uploaded.
  const assembly = server.store.table(assemblyTable).find((each) => each.status === status)!;
  const show = (page: 'AssemblyDetail' | 'AssemblyProxy' | 'ManageProxies') =>
    act(() => navigationRef.navigate(page, { assemblyId: assembly._id }));
  return { server, assembly, show };
}

// The lists are exact and in the order on the page, so an additional button fails the test too.
// Owner and resident differ by "Delegar voto", for example, as only owners may delegate.
test.each<[DemoPerson, AssemblyStatus, string[]]>([
  ['admin', 'DRAFT', ['Convocar asamblea', 'Agregar votación', 'Adjuntar documento']],
  ['admin', 'SUSPENDED', ['Agregar votación', 'Adjuntar documento']],
  ['admin', 'CANCELLED', []],
  ['owner', 'DRAFT', ['Delegar voto']],
  ['owner', 'CONVENED', ['Ver transmisión en vivo', 'Delegar voto', 'Horario de la piscina, Votar ahora']],
  ['owner', 'IN_PROGRESS', ['Unirse a la asamblea', 'Ver transmisión en vivo', 'Delegar voto']],
  ['resident', 'IN_PROGRESS', ['Ver transmisión en vivo']],
  ['resident', 'COMPLETED', [expect.stringContaining('Ver 2.ª convocatoria'), 'Ver asistencia']],
])('what %s can do with an assembly that is %s', async (as, status, expected) => {
  const { show } = await withAssembly(status, as);
  await show('AssemblyDetail');
  await screen.findByText('Normativa');
  // `getAllByRole` doesn't wait, so "Normativa" has to be there first as the sign that the page
  // has loaded.
  const names = screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel);
  // These two are left out because they aren't actions on the assembly. For a cancelled one,
  // nothing may remain.
  expect(names.filter((name) => !['Normativa', 'Volver'].includes(name))).toEqual(expected);
});

test('a stream opens as a page on the web, and as nothing else', () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
  // In turn: a leading space, a port whose colon mustn't pass for a scheme, capitals, and an
  // address within other text, which ends at the next space.
  const pages = [' zoom.us/j/123', 'zoom.us:443/j/123', 'HTTP://zoom.us', 'Zoom: https://zoom.us/j/5?pwd=a:b Clave: 7'];
  // The last four must open nothing. "javascript:alert(1)" has no http address, and its colon
  // comes before any dot, so it isn't taken for a bare host either.
  [...pages, 'javascript:alert(1)', 'intent://scan', 'por Zoom', ' '].forEach((stored) => openStream(stored));
  const opened = open.mock.calls.map(([address]) => address);
  expect(opened).toEqual([
    'https://zoom.us/j/123',
    'https://zoom.us:443/j/123',
    'HTTP://zoom.us',
    'https://zoom.us/j/5?pwd=a:b',
  ]);
});

test('a step that the server refuses is told in its words, and the page shows how things stand', async () => {
  const { server, assembly, show } = await withAssembly('CONVENED', 'admin');
  await show('AssemblyDetail');
  await screen.findByRole('button', { name: 'Iniciar asamblea' });
  // The board starts and ends the assembly while the admin's page still offers to start it. The
  // press below thus sends a step that no longer fits.
  for (const step of ['start', 'end']) await server.as('board').post(`/assemblies/${assembly._id}/${step}`);
  await press('Iniciar asamblea');
  await screen.findByText('No se puede: la asamblea ya finalizó.');
  // This button belongs to a completed assembly, so the page has caught up although its own
  // request was refused.
  await screen.findByRole('button', { name: 'Ver asistencia' });
});

test('an assembly stays though its document failed, and the manager is told', async () => {
  const server = await openScreen('CreateAssembly', { as: 'admin' });
  jest.mocked(getDocumentAsync).mockResolvedValue({
    canceled: false,
    assets: [{ uri: 'file:///acta.pdf', name: 'acta.pdf', mimeType: 'application/pdf', lastModified: 0 }],
  });
  await fireEvent.changeText(await screen.findByPlaceholderText('Título de la asamblea'), 'Techo');
  await fireEvent.changeText(screen.getByPlaceholderText('Título del punto'), 'Oferta');
  await press('Adjuntar convocatoria');
  await screen.findByText('acta.pdf');
  // Three requests come before the upload: for the list, for the new assembly and for its documents.
  server.faults.set({ mode: 'error', path: '/assemblies', after: 3, times: 1 });
  // One request under `/assemblies` fails, and it is the upload. The assembly exists by then, so
  // its page opens all the same.
  await press('Crear asamblea');
  await screen.findByRole('button', { name: 'Convocar asamblea' });
  // Exactly one dialog, which also says that the assembly was created. Otherwise the manager might
  // create it again.
  expect(dialogs()).toEqual([['Faltan documentos', expect.stringContaining('La asamblea se creó')]]);
  await screen.findByText('Todavía no hay documentos adjuntos.');
});

test('a document whose answer got lost is there once when it is picked again, and nobody is told of a change', async () => {
  const { server, assembly, show } = await withAssembly('DRAFT', 'admin');
  await show('AssemblyDetail');
  // Counted beforehand, since the demo's draft may have documents already. The checks below are
  // about what is added.
  const former = assembly.documents?.length ?? 0;
  const pick = async (uri: string) => {
    // Both picks share the name and `lastModified` and differ in `uri` alone.
    // `useAssemblyDocUpload` builds its `about` key from the first two, so the second pick passes
    // for the same document.
    const file = { uri, name: 'oferta.pdf', mimeType: 'application/pdf', lastModified: 1_000 };
    jest.mocked(getDocumentAsync).mockResolvedValue({ canceled: false, assets: [file] });
    await press('Elegir archivo y subir');
  };
  await fireEvent.press(await screen.findByRole('button', { name: 'Adjuntar documento' }));
  loseAnswer(server, assemblyAPI, 'uploadDocument', '/assemblies');
  await pick('%PDF-1.7 first');
  await screen.findByText(/^No se pudo subir/);
  // The server has stored it although the person was told of a failure. This is the state that the
  // second pick has to cope with.
  expect(assembly.documents).toHaveLength(former + 1);
  server.faults.set({ mode: 'none' });
  await pick('%PDF-1.7 second');
  await screen.findByText('Documento adjuntado');
  // Still one more than before, not two: the second pick found the stored document.
  expect(assembly.documents).toHaveLength(former + 1);
  expect(dialogs()).toEqual([]);
});

test('a vote can be given away though the former proxies can’t be read', async () => {
  const { server, show } = await withAssembly('CONVENED', 'neighbor');
  // Stands in for a failing connection, for this one call alone; the rest of the page still
  // reaches the server.
  const reading = jest.spyOn(assemblyAPI, 'getProxies').mockRejectedValue(new Error('Network Error'));
  await show('AssemblyProxy');
  await screen.findByText('No pudimos cargar tus poderes.');
  // The only unit is chosen by itself.
  await screen.findByText('Alícuota 2.89 %');
  // Pressed without a delegate first, to check that the form asks for one. The second press, after
  // the choice, sends the proxy.
  await press('Delegar voto');
  await screen.findByText('Selecciona un propietario como delegado');
  await fireEvent.changeText(screen.getByPlaceholderText('Buscar propietario...'), 'yadira');
  await press(/^Yadira Núñez/);
  await press('Delegar voto');
  await screen.findByText('Poder enviado. La administración debe aprobarlo.');
  // Only those shown below can be revoked: a co-owner's never are.
  await screen.findByText('Todas tus unidades ya tienen un poder en esta asamblea.');
  // Must come before "Reintentar", or the retry would meet the same rejection.
  reading.mockRestore();
  await press('Reintentar');
  await screen.findByText('Mis poderes delegados');
  // The text now ends with the hint about revoking, which it lacked above while the proxies
  // couldn't be shown.
  screen.getByText(/ya tienen un poder en esta asamblea\. Para cambiarlo, revoca el poder pendiente\.$/);
  await press('Revocar · Torre A · Piso 5 · 5A');
  await screen.findByText('Poder revocado');
  const ofNeighbor = server.store.table(proxyTable).where((each) => each.grantorUserId === server.people.neighbor._id);
  // Checked in the store as well, since the toast alone doesn't prove that the proxy is gone.
  expect(ofNeighbor).toEqual([]);
});

test('a proxy that its owner has taken back meanwhile can’t be approved, and leaves the list', async () => {
  const { server, assembly, show } = await withAssembly('CONVENED', 'admin');
  await show('ManageProxies');
  await screen.findByRole('tab', { name: 'Pendientes (2)', selected: true });
  // "Morosa" is about the grantor's unit, so it has to stand before the delegate.
  const said = screen.getAllByText(/^(Morosa|Al día|Delegado|Torre .*)$/).map(({ props }) => props.children);
  // The first three matches all come from the first card: the grantor's unit, its state, then the
  // delegate's label.
  expect(said.slice(0, 3)).toEqual(['Torre A · Piso 2 · 2D', 'Morosa', 'Delegado']);
  const proxies = server.store.table(proxyTable);
  const given = proxies.find((each) => each.assemblyId === assembly._id && each.status === 'PENDING')!;
  // Taken straight from the store, so the page still shows the card and its button can be pressed.
  proxies.remove(given);
  // The label holds the grantor's name, so the row removed above has to be hers.
  await press('Aprobar · Lourdes Ábrego');
  await screen.findByText('El propietario ya revocó este poder.');
  // The count falls from 2 to 1 once the list has been reloaded, hence the waiting. The filter
  // stays on the pending ones.
  await waitFor(() => expect(screen.getByRole('tab', { name: 'Pendientes (1)', selected: true })).toBeTruthy());
});
