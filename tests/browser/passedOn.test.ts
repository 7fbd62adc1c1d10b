/*
 * Checks that what the administration supplies reaches residents through the assistant: an answer
 * to a question passed on, and the content of an uploaded document. An admin page supplies it, and
 * a second page, opened afterwards at the assistant, shows what arrived. Both tests use one app,
 * and the second moves its clock forward.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { document } from '../../server/demo';
import { startApp } from './app';
import { answer, button, chooseFiles, say } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * `line` becomes the content of the document, which the assistant can later quote.
 */
const pdf = (name: string, line: string) => ({ name, mimeType: 'application/pdf', buffer: document(line) });

test("the administration's answer, with a file, comes into the conversation of whoever asked", async () => {
  const admin = await app.open({ as: 'admin', path: '/consultas-ia' });
  await admin.getByText('¿Puedo instalar un toldo en el balcón?').waitFor();
  // Several questions may be open, each with its own form. The button, the text field and the
  // attachment all take the last one, so they belong together.
  const send = button(admin, 'Enviar respuesta').last();
  await send.click();
  await admin.getByText('Escribe una respuesta o adjunta un archivo.').waitFor();
  await admin.getByRole('textbox', { name: 'Respuesta' }).last().fill('Sí, de color crema.');
  await chooseFiles(button(admin, 'Adjuntar archivo').last(), pdf('Toldos.pdf', 'Toldos permitidos'));
  await button(admin, 'Quitar el adjunto Toldos.pdf').waitFor();
  // The answer is stored but its response lost, and the button is clicked twice; the owner must
  // still find the answer once, as counted below.
  app.server.faults.set({ mode: 'lost', path: '/ai/questions', times: 1 });
  await send.dblclick();
  await admin.getByText('Respuesta enviada al residente').waitFor();
  await button(admin, 'Ver respondidas (3)').click();
  await admin.getByText('Sí, de color crema.').waitFor();

  const owner = await app.open({ as: 'owner', path: '/asistente' });
  await owner.getByText('Sí, de color crema.').waitFor();
  assert.equal(await owner.getByText('Sí, de color crema.').count(), 1);
  await owner.getByText('Toldos.pdf').waitFor();
});

test('a document is read, cited by the assistant, and forgotten once it is deleted', async () => {
  const admin = await app.open({ as: 'admin', path: '/documentos-ia' });
  await chooseFiles(button(admin, 'Subir documento'), pdf('Azotea.pdf', 'La azotea cierra a las 9 de la noche.'));
  await admin.getByText('Documento subido. El asistente lo está leyendo.').waitFor();
  // Reading may already have begun, so either state will do.
  await admin.getByText('En espera').or(admin.getByText('Leyendo documento…')).first().waitFor();
  // Lets a minute pass on the server, so that the document is read before the question is asked.
  app.server.clock.move(60_000);

  const resident = await app.open({ as: 'resident', path: '/asistente' });
  await say(resident, '¿Cuándo cierra la azotea?');
  await resident.getByText(/La azotea cierra a las 9 de la noche/).waitFor();
  await resident.getByText('Azotea.pdf').waitFor();

  await button(admin, 'Eliminar el documento Azotea.pdf').click();
  await answer(admin, 'Eliminar');
  await admin.getByText('Documento eliminado').waitFor();
  // The exact name leaves out longer texts that mention the file, such as a message about it.
  await admin.getByText('Azotea.pdf', { exact: true }).waitFor({ state: 'detached' });
});
