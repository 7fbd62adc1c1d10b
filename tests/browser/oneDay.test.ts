/*
 * Plays one day with six people signed in at once, each on a page of their own, against one app
 * whose clock the test moves. What one person does has to show up on the screen another already
 * has open, as no page is reloaded. The episodes share these pages and begin where the last one
 * left each person, so the presses of "Volver" between them depend on the screens opened before.
 */
import test from 'node:test';
import { document } from '../../server/demo';
import { startApp } from './app';
import { answer, button, chooseFiles, fill, press, sees } from './page';

/**
 * Serves twice: as the proof of payment for the party room and for the maintenance fee.
 */
const receipt = { name: 'pago.pdf', mimeType: 'application/pdf', buffer: document('Pagado') };

test('one day in the building', async (day) => {
  // The offset fixes the instant whatever time zone the tests run in.
  const { open, itIs, close } = await startApp({ clock: '2027-03-10T08:00:00-05:00' });
  // Registered before anything else is done, so the app is closed even if a later step fails.
  day.after(close);
  const camila = await open({ as: 'resident' });
  const andres = await open({ as: 'owner' });
  const zuleika = await open({ as: 'neighbor' });
  const efrain = await open({ as: 'guard' });
  const marisol = await open({ as: 'admin' });
  const rogelio = await open({ as: 'board' });

  // Camila expects Rosa, who comes by car.
  await press(camila, 'Nueva visita');
  await fill(camila, { 'Nombre completo': 'Rosa Him' });
  await press(camila, 'Generar QR y registrar');
  await sees(camila, 'Muestra este código al guardia al llegar');
  await press(camila, 'Volver');
  await press(camila, 'Mis visitas');
  // Moved after the visit is registered and before the guard marks the arrival, which is why
  // Camila is then shown 09:00 and not 08:00.
  await itIs('2027-03-10T09:00:00-05:00');
  await press(efrain, 'Bitácora de visitas');
  await press(efrain, /Rosa Him/);
  await fill(efrain, { 'Placa del vehículo (opcional)': 'AB1234' });
  await press(efrain, 'Marcar llegada');
  await sees(camila, 'Llegó: Hoy, mié 10 mar · 09:00 a. m.');

  // A parcel arrives for her, and she picks it up.
  await press(camila, 'Volver');
  // Her list is open before the parcel is registered, so it has to appear there by itself.
  await press(camila, 'Mis paquetes');
  await press(efrain, 'Volver');
  await press(efrain, 'Registrar paquete');
  await press(efrain, /^Unidad de destino/);
  await press(efrain, 'Torre A · Piso 5 · 5B');
  await press(efrain, /^Camila Ríos/);
  await fill(efrain, { Remitente: 'Librería Cervantes' });
  // The same name opened the form. The screen below may stay in the page, and `press` takes the
  // last match, which is the button that submits.
  await press(efrain, 'Registrar paquete');
  await press(camila, /^Librería Cervantes/);
  // Camila keeps this screen open while the guard hands the parcel over, and it must change to
  // delivered under her eyes.
  await sees(camila, /^Muestra este código/);
  await press(efrain, 'Entregar paquete');
  await answer(efrain, 'Entregar');
  await sees(camila, 'Paquete entregado');

  // Zuleika asks for the party room, and gets it.
  await press(zuleika, 'Nueva reserva');
  await press(zuleika, /^Salón de fiestas/);
  // Found by the start of its label, while `fill` needs the whole label. The day, 30, picks out
  // this booking in the patterns below.
  await zuleika.getByLabel(/^Fecha de la reserva/).fill('2027-03-30');
  await fill(zuleika, { '¿Cuántas personas van?': '20' });
  await press(zuleika, /^Reunión familiar/);
  await press(zuleika, /^06:00 p/);
  await chooseFiles(button(zuleika, 'PDF'), receipt);
  await sees(zuleika, 'pago.pdf');
  await press(zuleika, 'Enviar solicitud');
  await press(zuleika, 'Ver mis reservas');
  // The name includes the count, so this press waits until Zuleika's request has been added to it.
  await press(marisol, 'Reservas por aprobar: 3 pendientes');
  await press(marisol, /^Aprobar: Salón de fiestas, Zuleika Córdoba.*30/);
  await button(zuleika, /^Salón de fiestas, Activa.*30/).waitFor();

  // The gate is stuck: Marisol tells everybody, and Andrés reads it.
  await press(marisol, 'Volver');
  await press(marisol, 'Comunicados');
  await press(marisol, 'Nuevo comunicado');
  await fill(marisol, { 'Escribe el comunicado': 'El portón no abre. Hoy se entra por la calle 48.' });
  await press(marisol, 'Generar con IA');
  // Filled in after the text is generated, so that this subject stands; the later steps find the
  // announcement by it.
  await fill(marisol, { Asunto: 'Portón dañado' });
  await press(marisol, 'Publicar');
  await answer(marisol, 'Publicar');
  await press(andres, /Portón dañado/);
  await sees(andres, /Hoy se entra por la calle 48/);
  await press(marisol, 'Volver');
  // Andrés has opened it, and Marisol's list must count him as its one reader.
  await button(marisol, /Portón dañado.*Leído por 1 de/).waitFor();

  // Camila asks when it will open again; the board votes on it.
  await press(camila, 'Volver');
  // Twice, because the parcel was opened from the list: each press leaves one screen.
  await press(camila, 'Volver');
  await press(camila, 'Reportes');
  await press(camila, 'Nuevo reporte');
  await press(camila, /^Equipo/);
  await fill(camila, { Descripción: '¿Quién arregla el portón?' });
  await press(camila, 'Enviar reporte');
  await press(camila, /arregla el portón/);
  await press(marisol, 'Volver');
  // The digit sets this button, which carries a count, apart from one named just "Reportes".
  await press(marisol, /^Reportes, \d/);
  await press(marisol, /arregla el portón/);
  await press(marisol, 'Crear tema de administración');
  await fill(marisol, { Título: 'Motor del portón' });
  await press(marisol, 'Crear tema');
  // Camila still has her report open, so the topic made from it must change what she sees.
  await sees(camila, 'Caso tomado por la administración');
  await press(marisol, 'Crear votación');
  await fill(marisol, { Pregunta: '¿Compramos uno nuevo?', 'Opción 1': 'Sí', 'Opción 2': 'No' });
  await press(marisol, 'Crear votación');
  await press(rogelio, '2 temas abiertos con novedades');
  await press(rogelio, /^Motor del portón/);
  await press(rogelio, /^Sí/);
  await press(rogelio, 'Votar');
  // One vote out of one cast makes 100%. Waiting for it here makes sure that the vote has arrived
  // before the topic is closed.
  await marisol.getByRole('radio', { name: 'Sí, 1 · 100%' }).waitFor();
  await press(marisol, 'Cerrar tema');
  await answer(marisol, 'Cerrar tema');
  // Closing the topic also closes the report it was made from.
  await sees(camila, 'El reporte se cerró.');

  // Andrés pays his fee.
  await press(andres, 'Volver');
  await press(andres, 'Estado de cuenta');
  await press(andres, /^Pago de mantenimiento/);
  await chooseFiles(button(andres, 'PDF'), receipt);
  await press(andres, 'Enviar');
  await press(marisol, 'Volver');
  await press(marisol, 'Volver');
  await press(marisol, 'Inicio');
  await press(marisol, /^Pagos recibidos/);
  await press(marisol, /^Comprobante de Andrés Peñalba/);
  await press(marisol, 'Confirmar pago');
  // Andrés has stayed on his payment since sending it, and the confirmation reaches him there.
  await sees(andres, /^Confirmado el/);

  // Rosa's car has stayed too long, and leaves.
  await press(efrain, 'Volver');
  // Five hours after the arrival at nine. The plate typed in then is part of the button's name
  // below.
  await itIs('2027-03-10T14:00:00-05:00');
  await press(efrain, 'Marcar la salida del auto AB1234');
  await answer(efrain, 'Registrar salida');
  // The button has to disappear, which shows that the car no longer counts as inside.
  await button(efrain, 'Marcar la salida del auto AB1234').waitFor({ state: 'detached' });
});
