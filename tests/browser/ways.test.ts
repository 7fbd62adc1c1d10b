/*
 * Walks through the app's navigation as different demo people and checks that each way opens the
 * expected address and a text of the expected screen. Two tables hold the expectations: ROADS for
 * buttons, inbox notices and tapped notifications, LINKS for addresses opened from outside. They
 * are plain data written before the server exists, so they name records by placeholders, which are
 * replaced by real ids once the setup has filled `records`. The tests at the end cover what the
 * tables can't: signing in after opening a link, and text that somebody is still typing.
 */
import assert from 'node:assert/strict';
import { after, before, describe, test } from 'node:test';
import type { Page } from 'playwright-core';
import { assemblyTable } from '../../server/domains/assembly';
import { broadcastTable } from '../../server/domains/broadcasts';
import { expedienteTable } from '../../server/domains/expediente/records';
import { publishedStatements } from '../../server/domains/financialStatement';
import { chatTable } from '../../server/domains/intercom';
import { reportTable } from '../../server/domains/report';
import { reservationTable } from '../../server/domains/reservations';
import { topicTable } from '../../server/domains/topics';
import type { DemoPerson } from '../../server/demo';
import { startApp } from './app';
import { button, field, shown, signIn } from './page';

/**
 * `how` is the beginning of a button's name, without its count; or the data of a tapped notification; or, with a
 * `type`, of a notice in the inbox. `path` is the address that opens, `shows` a text that only that screen has.
 * ":lights" stands for the id of that name in `records`.
 */
type Way = [how: string | Record<string, string>, path: string, shows: string | RegExp];

/**
 * Grouped by person, then by the screen on which the ways start. The first screen of a person is
 * the one the page is opened on; the others are reached from there, in the order written. A name
 * goes into a regular expression and its first match is clicked, so it has to be long enough to
 * single out its button: "Comunicados, " with the comma doesn't match "Comunicados sin leer". A
 * refusal is an expected result as well: the resident who taps the notice of the accounts must
 * land on that address and read that permission is missing.
 */
const ROADS: Partial<Record<DemoPerson, Record<string, Way[]>>> = {
  resident: {
    '/inicio': [
      ['reservas activas', '/reservas', 'Cancha de tenis'],
      ['visitas pendientes', '/visitas', /Ricardo Tejada/],
      ['Nueva reserva', '/reservas/nueva', 'Elige el área'],
      ['Mis reservas', '/reservas', 'Cancha de tenis'],
      ['Clases y eventos', '/eventos', 'Yoga para todos'],
      ['Nueva visita', '/visitas/nueva', /^Completa los datos de tus visitantes/],
      ['Mis visitas', '/visitas', /Ricardo Tejada/],
      ['Visitas frecuentes', '/visitas-frecuentes', /^Registra visitantes frecuentes/],
      ['Asistente IA', '/asistente', 'Asistente del edificio'],
      ['Ver todos los comunicados', '/comunicados', /^Se limpiarán los tanques/],
      ['Mañana sin agua', '/comunicados/:water', /^Se limpiarán los tanques/],
      ['Ver todo el calendario', '/calendario', 'Pintura de la torre B'],
      ['Revisión de ascensores', '/calendario', 'Pintura de la torre B'],
      ['Hogar inteligente', '/FreeRun', /^Aires que puedes encender/],
      ['Temas del edificio', '/temas', 'Cambio de las luces de los pasillos'],
      ['Reportes', '/reportes/lista', /^El ascensor de la torre A/],
      ['Mis paquetes', '/mis-paquetes', 'Librería Central'],
      ['Servicios', '/servicios', 'Plomería'],
      ['Gimnasio', '/gimnasio', /^Estas rutinas son solo una guía/],
      [{ reportId: ':lift' }, '/reportes/:lift', /^El ascensor de la torre A/],
      [{ chatId: ':chat' }, '/mensajes/:chat', /llegó un repartidor/],
      [{ eventCode: ':yogaCode' }, '/eventos/:yogaCode', 'Yoga para todos'],
      [{ eventId: ':yoga' }, '/eventos/id/:yoga', 'Yoga para todos'],
      [{ topicId: ':lights' }, '/temas/:lights', 'Cambio de las luces de los pasillos'],
      [{ broadcastId: ':water' }, '/comunicados/:water', /^Se limpiarán los tanques/],
      [{ reservationId: 'x' }, '/reservas', 'Cancha de tenis'],
      [{ packageId: 'x' }, '/mis-paquetes', 'Librería Central'],
      [{ visitId: 'x' }, '/visitas', /Ricardo Tejada/],
      // Records that are deleted, and those that this person may not see.
      [{ reportId: ':gone' }, '/reportes/:gone', 'Este reporte ya no está disponible.'],
      [{ chatId: ':gone' }, '/mensajes/:gone', 'Esta conversación ya no está disponible.'],
      [{ eventId: ':gone' }, '/eventos/id/:gone', /^No encontramos lo que buscas/],
      [{ topicId: ':gone' }, '/temas/:gone', 'Este tema ya no está disponible.'],
      [{ expedienteId: ':gone' }, '/expedientes/:gone', /^No encontramos lo que buscas/],
      [{ broadcastId: ':gone' }, '/comunicados/:gone', 'Este comunicado ya no está disponible'],
      [{ topicId: ':cleaning' }, '/temas/:cleaning', 'No tienes permiso para ver esta información.'],
      [{ financialStatementId: ':accounts' }, '/informe-financiero/:accounts', /^No tienes permiso/],
    ],
    '/perfil': [
      ['Editar perfil y foto', '/cuenta/editar', 'Cambiar foto'],
      ['Cambiar contraseña', '/cuenta/contrasena', /^Para cambiar tu contraseña/],
      ['Invitaciones', '/cuenta/invitaciones', /^Invitaciones para sumarte/],
      ['Sumar otra unidad', '/cuenta/sumar-unidad', /^Suma otra unidad/],
      ['Notificaciones', '/cuenta/notificaciones', /^Elige qué categorías/],
    ],
  },
  owner: {
    '/inicio': [
      ['Mi expediente', '/expedientes', 'Ruido después de las 23:00'],
      ['Estado de cuenta', '/mi-estado-de-cuenta', 'Torre A · Piso 5 · 5B'],
      ['Asambleas', '/asambleas', /bomba de agua/],
      ['Vender o alquilar', '/BrokerMyListings', /^Publica tu unidad/],
      ['Residentes', '/residentes', /^Los residentes que agregues/],
      [{ expedienteId: ':noise' }, '/expedientes/:noise', 'Ruido después de las 23:00'],
      [{ financialStatementId: ':accounts' }, '/informe-financiero/:accounts', 'Dic 2026'],
    ],
    '/calendario': [
      ['Clase o evento de vecinos, Yoga para todos', '/eventos/id/:yoga', 'Yoga para todos'],
      ['Asamblea, Asamblea extraordinaria', '/asambleas/:pump', /bomba de agua/],
    ],
    '/alertas': [
      [{ type: 'MEMBERSHIP_INVITATION' }, '/cuenta/invitaciones', /^Invitaciones para sumarte/],
      [{ type: 'VISIT_CHECKED_IN', visitId: 'x' }, '/visitas', /Ricardo Tejada/],
      [{ type: 'RESERVATION_APPROVED', reservationId: 'x' }, '/reservas', 'Sala de yoga'],
      [{ type: 'EVENT_REGISTERED', eventId: ':yoga' }, '/eventos/id/:yoga', 'Yoga para todos'],
      [{ type: 'CALENDAR_REMINDER' }, '/calendario', 'Pintura de la torre B'],
      [{ type: 'PACKAGE_ARRIVED', packageId: 'x' }, '/mis-paquetes', 'Librería Central'],
      [{ type: 'INTERCOM_MESSAGE', chatId: ':bicycle' }, '/mensajes/:bicycle', /^Para nada, vecina/],
      [{ type: 'BROADCAST', broadcastId: ':water' }, '/comunicados/:water', /^Se limpiarán los tanques/],
      [{ type: 'PAYMENT_REQUEST' }, '/pagos', 'Cuota de mantenimiento'],
      [{ type: 'ACCOUNT_STATEMENT' }, '/mi-estado-de-cuenta', 'Torre A · Piso 5 · 5B'],
      [{ type: 'FINANCIAL_STATEMENT', financialStatementId: ':accounts' }, '/informe-financiero/:accounts', 'Dic 2026'],
      [{ type: 'TOPIC_MESSAGE', topicId: ':lights' }, '/temas/:lights', 'Cambio de las luces de los pasillos'],
      [{ type: 'REPORT_MESSAGE', reportId: ':dark' }, '/reportes/:dark', /^El pasillo del piso 5/],
      [{ type: 'EXPEDIENTE_ISSUED', expedienteId: ':noise' }, '/expedientes/:noise', 'Ruido después de las 23:00'],
      [{ type: 'AI_ANSWER', questionId: 'x' }, '/asistente', 'Asistente del edificio'],
    ],
    '/comunicados/:yogaNews': [['Ver la clase o evento', '/eventos/id/:yoga', 'Yoga para todos']],
    '/comunicados/:notice': [['Ver la asamblea', '/asambleas/:budget', /presupuesto del próximo año/]],
    '/mi-estado-de-cuenta': [['Pago de mantenimiento', '/pagos', 'Cuota de mantenimiento']],
    '/mensajes': [['Asistente IA', '/asistente', 'Asistente del edificio']],
    '/reservas': [['Sala de yoga', '/eventos/id/:yoga', 'Yoga para todos']],
  },
  director: {
    '/inicio': [
      ['Panel de la Junta', '/junta', /cifras del mes/i],
      ['Actividad administrativa', '/actividad', /^Toca un número/],
      ['Multas y descargos', '/expedientes', /^No se muestran los expedientes de tu propia unidad/],
      ['Temas del edificio', '/temas', 'Cambio de las luces de los pasillos'],
      ['Temas de administración', '/temas', 'Propuestas para el contrato de limpieza'],
      ['Mi expediente', '/expedientes', 'Auto en un puesto ajeno'],
      [{ topicId: ':cleaning' }, '/temas/:cleaning', 'Propuestas para el contrato de limpieza'],
    ],
    '/junta': [
      ['Ver todo', '/atencion', 'Calendario de hoy'],
      ['expedientes con votos', '/expedientes', /^No se muestran los expedientes de tu propia unidad/],
      ['Expedientes, 2', '/expedientes', /^No se muestran los expedientes de tu propia unidad/],
      ['Temas de la junta', '/temas', 'Propuestas para el contrato de limpieza'],
    ],
  },
  guard: {
    '/inicio': [
      ['Escanear QR', '/escanear', /^Este dispositivo no tiene cámara/],
      ['Registrar visita', '/visitas/manual', /^Registra una visita sin código QR/],
      ['Reportes con novedades', '/reportes/lista', /^El ascensor de la torre A/],
      ['Mensajes sin leer', '/mensajes/lista', 'Camila Ríos'],
      ['Comunicados sin leer', '/BroadcastsList', /^Se limpiarán los tanques/],
      ['Visitas frecuentes', '/garita/visitas-frecuentes', /^Para cuando la persona llega sin su QR/],
      ['Reportar incidente', '/bitacora/nueva', /^Tipo de situación/],
      ['Registrar paquete', '/paquetes/nuevo', /^Unidad de destino/],
      ['Bitácora de visitas', '/bitacora-visitas', 'Técnicos Aire Frío'],
      ['Patrullaje', '/patrullaje', 'Ronda nocturna'],
      ['Protocolos', '/protocolos', 'Incendio'],
      ['Ver todas las reservas', '/garita/reservas', 'Lourdes Ábrego'],
      ['Terraza BBQ', '/garita/reservas', 'Lourdes Ábrego'],
      ['Ver todo el calendario', '/calendario', 'Pintura de la torre B'],
      ['Ver todos los comunicados', '/BroadcastsList', /^Se limpiarán los tanques/],
      ['Mañana sin agua', '/comunicados/:water', /^Se limpiarán los tanques/],
      ['Hogar inteligente', '/hogar', 'Luz del lobby'],
      [{ reservationId: 'x' }, '/garita/reservas', 'Lourdes Ábrego'],
      [{ visitId: 'x' }, '/bitacora-visitas', 'Técnicos Aire Frío'],
      [{ topicId: ':lights' }, '/temas/:lights', /^Esta área es solo para la Junta/],
    ],
    '/mas': [
      ['Patrullaje', '/patrullaje', 'Ronda nocturna'],
      ['Visitas frecuentes', '/garita/visitas-frecuentes', /^Para cuando la persona llega sin su QR/],
      ['Reservas', '/garita/reservas', 'Lourdes Ábrego'],
      ['Protocolos', '/protocolos', 'Incendio'],
      ['Mensajes', '/mensajes/lista', 'Camila Ríos'],
      ['Reportes', '/reportes/lista', /^El ascensor de la torre A/],
      ['Perfil', '/cuenta', 'guard@demo.pa'],
    ],
  },
  admin: {
    '/panel': [
      ['correo rebotado', '/usuarios', 'Dalys Espino'],
      ['usuarios por aprobar', '/usuarios', 'Luis Arosemena · Propietario'],
      ['Comunicados', '/comunicados/enviados', '6 enviados'],
      ['Comunicado con IA', '/comunicados/generador', 'Escribe el comunicado'],
      ['Mensajería', '/mensajes/nuevo', 'Osvaldo Pérez'],
      ['Temas de administración', '/temas', 'Propuestas para el contrato de limpieza'],
      ['Temas del edificio', '/temas', 'Cambio de las luces de los pasillos'],
      ['Consultas al asistente', '/consultas-ia', 'Zuleika Córdoba'],
      ['Reservas por aprobar', '/reservas/por-aprobar', 'Andrés Peñalba'],
      ['Calendario de reservas', '/reservas/calendario', 'De la administración'],
      ['Calendario del edificio', '/calendario', 'Pintura de la torre B'],
      ['Gimnasio', '/GymAdmin', /^Sube fotos de las máquinas/],
      ['Estados de cuenta', '/estados-de-cuenta', 'Subir estado de cuenta'],
      ['Pagos recibidos', '/pagos-recibidos', 'Yadira Núñez'],
      ['Cuotas y cuenta', '/cuotas/configuracion', 'Cómo se cobra el mantenimiento'],
      ['Bitácora de visitas', '/visitas/bitacora', /^Visitas de los últimos 60 días/],
      ['Bitácora de incidentes', '/incidentes', 'Últimos 30 días'],
      ['Reportes', '/reportes', /^El ascensor de la torre A/],
      ['Actividad administrativa', '/actividad', /^Toca un número/],
      ['Gestión de unidad', '/UnitManagement', /^Busca una unidad/],
      ['Expediente', '/expedientes', 'Mudanza sin aviso'],
      ['Asambleas', '/asambleas', /bomba de agua/],
      ['Certificaciones', '/certificaciones', /^Certificaciones que el edificio/],
      ['Proveedores', '/proveedores', 'Ascensores del Istmo'],
      ['Servicios', '/servicios', 'Plomería'],
      ['Hogar inteligente', '/hogar', 'Luz del lobby'],
      ['Configuración del edificio', '/configuracion', /^Ajustes y datos/],
      [{ visitId: 'x' }, '/visitas/bitacora', /^Visitas de los últimos 60 días/],
    ],
    '/atencion': [
      ['reservas por aprobar', '/reservas/por-aprobar', 'Andrés Peñalba'],
      ['visita por validar', '/visitas/bitacora', /^Visitas de los últimos 60 días/],
      ['pagos por validar', '/pagos-recibidos', 'Yadira Núñez'],
      ['Subir el estado de cuenta', '/estados-de-cuenta', 'Subir estado de cuenta'],
      ['tema abierto con novedades', '/temas/:cleaning', 'Propuestas para el contrato de limpieza'],
      ['consultas IA', '/consultas-ia', 'Zuleika Córdoba'],
      ['expedientes con votos', '/expedientes', 'Mudanza sin aviso'],
      ['certificaciones por vencer', '/certificaciones', /^Certificaciones que el edificio/],
      ['asamblea en curso', '/asambleas', /bomba de agua/],
      ['incidente nuevo', '/incidentes', 'Últimos 30 días'],
      ['Abrir el calendario', '/calendario', 'Pintura de la torre B'],
      ['Equipo, Urgente', '/reportes/:lift', /^El ascensor de la torre A/],
    ],
    '/configuracion': [
      ['Perfil y datos del edificio', '/edificio', /^Edita tus datos personales/],
      ['Gestión de usuarios', '/usuarios/lista', '24 usuarios en total'],
      ['Propietarios y residentes', '/UnitManagement', /^Busca una unidad/],
      ['Documentos de la IA', '/documentos-ia', /^Sube el reglamento/],
      ['Áreas comunes', '/areas', 'Salón de fiestas'],
      ['Padrón de unidades', '/unidades', /^Crea todas las unidades/],
      ['Protocolos', '/protocolos', 'Incendio'],
      ['Rutas de patrullaje', '/patrullaje/configuracion', 'Nuevo punto de control'],
      ['Hogar inteligente', '/hogar', 'Luz del lobby'],
    ],
    '/reportes/:truck': [['Ver tema', '/temas/:wall', 'Reparación del muro del estacionamiento']],
    '/temas/:wall': [['Torre A · Piso 2 · 2D', '/reportes/:truck', /^Un camión de mudanza/]],
    '/calendario': [['Reserva, Sala de yoga', '/ReservationDetail', /^Piso de madera/]],
    '/perfil': [['Perfil y datos del edificio', '/edificio', /^Edita tus datos personales/]],
    '/cuotas/configuracion': [['Cargar el monto', '/cuotas', /^Carga el tamaño en m²/]],
  },
  board: {
    '/panel': [
      ['mensaje sin leer', '/mensajes', 'Marisol Quintero'],
      ['Morosidad, USD', '/estados-de-cuenta', /^Vista de la junta: solo lectura/],
      ['Comunicados, ', '/comunicados/enviados', '6 enviados'],
      ['Certificaciones, ', '/certificaciones', /^Certificaciones que el edificio/],
      ['Estados financieros, ', '/informe-financiero/:accounts', 'Dic 2026'],
      ['Uso de áreas', '/junta/uso-de-areas', /^Reservas confirmadas por área/],
      ['Expedientes, ', '/expedientes', 'Mudanza sin aviso'],
      ['Temas de la junta', '/temas', 'Propuestas para el contrato de limpieza'],
      ['Reservas de áreas', '/reservas/calendario', 'De la administración'],
      ['Proveedores', '/proveedores', 'Ascensores del Istmo'],
      ['Incidentes de seguridad', '/incidentes', 'Últimos 30 días'],
      ['Bitácora de visitas', '/visitas/bitacora', /^Visitas de los últimos 60 días/],
      ['Patrullas', '/patrullaje', 'Ronda para'],
      ['Bitácora de actividad', '/actividad', /^Toca un número/],
    ],
  },
  operator: {
    '/propiedades': [
      ['Servicios promocionales', '/servicios', 'Plomería'],
      ['Administradores de Edificio Los Almendros', '/PropertyAdmins', 'Lourdes Ábrego'],
      ['Editar PH Vista del Mar', '/EditProperty', 'Información básica'],
      ['Crear edificio', '/CreateProperty', 'Información básica'],
    ],
  },
  twohomes: {
    '/inicio': [[{ broadcastId: ':elsewhere' }, '/comunicados/:elsewhere', /^Esto es de otro edificio/]],
  },
};

/**
 * Each row gives the person, the link, the address it turns into and a text of that screen. The
 * same link may lead to different places: "/ir/estado-cuenta" opens the owner's own statement, but
 * the upload screen for the admin. Rows of one person stand together, since the test carries a
 * single page from row to row. Only the path of the resulting address is compared, so the "?id="
 * of a link has to become part of the path, as in "/expedientes/:noise".
 */
const LINKS: [DemoPerson, link: string, ...opens: [path: string, shows: string | RegExp]][] = [
  ['owner', '/ir/calendario', '/calendario', 'Pintura de la torre B'],
  ['owner', '/ir/tema', '/temas', 'Cambio de las luces de los pasillos'],
  ['owner', '/ir/tema/:lights', '/temas/:lights', /^Las lámparas de los pasillos/],
  ['owner', '/ir/comunicados', '/comunicados', /^Se limpiarán los tanques/],
  ['owner', '/ir/expedientes', '/expedientes', 'Ruido después de las 23:00'],
  ['owner', '/ir/expedientes?id=:noise', '/expedientes/:noise', 'Ruido después de las 23:00'],
  ['owner', '/ir/pagos', '/pagos', 'Cuota de mantenimiento'],
  ['owner', '/ir/estado-cuenta', '/mi-estado-de-cuenta', 'Torre A · Piso 5 · 5B'],
  ['owner', '/ir/informe-financiero/:accounts', '/informe-financiero/:accounts', 'Dic 2026'],
  ['owner', '/abrir.html?to=eventos/:yogaCode', '/eventos/:yogaCode', 'Yoga para todos'],
  ['admin', '/ir/estado-cuenta', '/estados-de-cuenta', 'Subir estado de cuenta'],
];

/** Each screen is open for a moment only: optimising its code takes the browser longer than it saves. */
const IN_PASSING = ['--js-flags=--no-opt,--no-maglev'];

/**
 * Shared by all tests here, two of which may run at the same time, so a test shouldn't change data
 * that another one's screens show.
 */
let app: Awaited<ReturnType<typeof startApp>>;
/**
 * Real ids by placeholder name. It is empty until the setup below has run, so it may be read
 * inside a test but not while the tables or the tests are being declared.
 */
let records: Record<string, string>;
before(async () => {
  // The server starts at a fixed moment, so its answers don't depend on the day on which the tests
  // run.
  app = await startApp({ clock: '2027-03-10T14:30:00-05:00' }, IN_PASSING);
  const { store, building, second, people } = app.server;
  // One reservation carries the event, which can be reached in two ways: by the reservation's id
  // and by the event's share code. Both placeholders come from this record.
  const yoga = store.table(reservationTable).find(({ event }) => event?.description === 'Yoga para todos')!;
  // Builds a condition on the beginning of a title, for any table whose records have one.
  const named = (title: string) => (each: { title: string }) => each.title.startsWith(title);
  // The records are found by what they say or whom they belong to, as their ids aren't known
  // beforehand. If the demo data lose one of them, reading its id throws here and the setup fails,
  // rather than a single way later on. `elsewhere` comes from the second building, for the person
  // with two homes; `gone` is the only id not taken from the store. A new placeholder in the
  // tables needs an entry here.
  records = {
    lift: store.table(reportTable).find(({ reporterId }) => reporterId === people.resident._id)!._id,
    dark: store.table(reportTable).find(({ reporterId }) => reporterId === people.owner._id)!._id,
    truck: store.table(reportTable).find(({ description }) => description.startsWith('Un camión'))!._id,
    wall: store.table(topicTable).find(named('Reparación del muro'))!._id,
    yogaNews: store.table(broadcastTable).find(named('Yoga para todos'))!._id,
    notice: store.table(broadcastTable).find(named('Convocatoria'))!._id,
    budget: store.table(assemblyTable).find(({ title }) => title.includes('presupuesto'))!._id,
    yoga: yoga._id,
    yogaCode: yoga.event!.shareCode,
    lights: store.table(topicTable).find(named('Cambio de las luces'))!._id,
    water: store.table(broadcastTable).find(named('Mañana sin agua'))!._id,
    elsewhere: store.table(broadcastTable).of(second._id)[0]._id,
    noise: store.table(expedienteTable).find(named('Ruido'))!._id,
    pump: store.table(assemblyTable).find(({ status }) => status === 'IN_PROGRESS')!._id,
    accounts: publishedStatements(store, building._id)[0]._id,
    cleaning: store.table(topicTable).find(named('Propuestas para el contrato'))!._id,
    gone: '0'.repeat(24),
    chat: store.table(chatTable).all()[0]._id,
    bicycle: store.table(chatTable).find(({ participants }) => participants.includes(people.neighbor._id))!._id,
  };
});
after(() => app.close());

/**
 * Replaces ":lights" by the id of that name and leaves unknown names as they are, so a misspelt
 * placeholder shows up as a wrong address. It also works on JSON: in {"topicId":":lights"} the
 * colon after the key is followed by a quotation mark, not by a letter, so only the one inside the
 * value is taken for a placeholder.
 */
const withIds = (text: string) => text.replace(/:(\w+)/g, (whole, name) => records[name] ?? whole);
/**
 * Waits for the address instead of comparing it at once, because the app changes it some time
 * after a click. The query is ignored.
 */
const isAt = (page: Page, path: string) => page.waitForURL((url) => url.pathname === withIds(path));

/** Taps a notification with these data, which only phones show. */
const tap = (page: Page, data: Record<string, string>) =>
  page.evaluate(`tapNotification(${withIds(JSON.stringify(data))})`);

/** Pages that a test is done with, for the next one: a new page takes longer. */
const free: Page[] = [];
/**
 * The default is evaluated on each call that passes no page, or undefined: it takes a spare page
 * out of the list, so two tests running at once can't get the same one. With an empty list `on`
 * stays undefined, and it is left to the app helper to provide a page. Passing a page keeps using
 * that one, even for another person.
 */
async function open(as: DemoPerson, path: string, on = free.pop()) {
  const page = await app.open({ as, path: withIds(path), on });
  // Without this wait, a tap straight after opening would call a function that doesn't exist yet.
  await page.waitForFunction('globalThis.tapNotification'); // it is loaded after the sign-in
  return page;
}

/** Opens an address without loading the whole page anew, as the browser's own way back does. */
async function goTo(page: Page, path: string) {
  // pushState changes the address without telling anybody, so the event that the browser sends on
  // its own way back is sent by hand. The new history entry is also what goBack returns to after a
  // way has been followed.
  await page.evaluate((path) => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, withIds(path));
  await isAt(page, path);
  // The address changes before the screen is drawn; a button looked for too early might still
  // belong to the screen before.
  await page.getByRole('main').first().waitFor();
}

/**
 * Takes one way from the current screen and returns once both the address and the text are there.
 * It throws when either fails to appear in time, and leaves the page wherever it got to; going
 * back is up to the caller.
 */
async function follow(page: Page, [how, path, shows]: Way) {
  // There are three cases: a string is the button's name, data with a `type` are found in the
  // inbox under that type, and data without one leave the name undefined, which stands for a
  // tapped notification.
  const name = typeof how === 'string' ? how : how.type;
  // Allows for a count or the mark of an unread notice in front: "reservas activas" also finds "2
  // reservas activas", and "BROADCAST" finds "Nuevo. BROADCAST". For a tapped notification the
  // pattern makes no sense, but it does no harm, since a locator searches only when it is used.
  const named = button(page, new RegExp(`^(\\d+ |Nuevo\\. )?${name}`));
  await (name ? named.first().click() : tap(page, how as Record<string, string>));
  // The address is checked before the text, because several screens can show the same words, such
  // as the title of a topic in the list and in the topic itself.
  await isAt(page, path);
  await shown(page, shows).first().waitFor();
}

// Two tests run at a time, each on a page of its own, while the server and its data are shared.
describe('every way leads where it says', { concurrency: 2 }, () => {
  // The tests are declared while the file loads, one for each person. At that point the
  // placeholders can't be replaced yet, so that happens inside the test.
  for (const [person, roads] of Object.entries(ROADS) as [DemoPerson, Record<string, Way[]>][]) {
    test(`for ${person}, and back`, async () => {
      const { notify, people, building } = app.server;
      // The notices are sent before the page is opened, so the inbox has them by the time its ways
      // are followed.
      for (const [how] of Object.values(roads).flat()) {
        // Buttons need no preparation, and a tapped notification is simulated in the page itself.
        if (typeof how === 'string' || !how.type) continue;
        // Going through JSON replaces the placeholders in whatever fields the data have. The type
        // is split off because it is passed beside the data: { type: 'TOPIC_MESSAGE', topicId:
        // ':lights' } leaves only the topic's id in `data`.
        const { type, ...data } = JSON.parse(withIds(JSON.stringify(how)));
        // The type doubles as the title, so the notice gets a button that begins with a known,
        // distinct text. `follow` looks for exactly that.
        notify({ user: people[person]._id, property: building._id }, { type, title: type, message: '', data });
      }
      const page = await open(person, Object.keys(roads)[0]);
      // Failures are collected instead of thrown, so one broken way doesn't hide the state of
      // those after it.
      const failed: string[] = [];
      for (const [from, ways] of Object.entries(roads)) {
        // Done for the first screen too, although the page has just been opened there, so that
        // each round begins in the same manner.
        await goTo(page, from);
        for (const way of ways) {
          try {
            await follow(page, way);
            // The way back is part of the check: it has to end on the screen where the way began,
            // which is also where the next one starts.
            await page.goBack();
            await isAt(page, from);
          } catch (error) {
            // Notes the address at which the page got stuck, which has to be read before the page
            // is opened anew below.
            failed.push(`${from}, ${JSON.stringify(way[0])}, at ${page.url()}: ${(error as Error).message}`);
            // A failed way may leave the page on any screen, with an unknown history. Signing in
            // again on the same page gives the next way a known start.
            await open(person, from, page);
          }
        }
      }
      // Handed on before the assertion, so that the page can be used again even if some ways
      // failed.
      free.push(page);
      // Comparing with an empty list prints every collected failure in the message, which a check
      // of the length would not.
      assert.deepEqual(failed, []);
    });
  }

  test('a link opens its screen, and the way back leads home', async () => {
    // Undefined for the first row, which makes `open` look for a spare page; from then on the same
    // page is used for all rows.
    let page: Page | undefined;
    for (const [person, link, path, shows] of LINKS) {
      page = await open(person, link, page);
      // The text comes first because a link passes through its own address before the app moves on
      // to the final one.
      await shown(page, shows).first().waitFor();
      await isAt(page, path);
      const back = button(page, 'Volver').last();
      // Some screens have no way back to press, and for them the row ends here. This check doesn't
      // wait, which is enough because the screen has already been drawn.
      if (!(await back.isVisible())) continue;
      await back.click();
      // The app was entered through the link, so there is no earlier screen to return to, and
      // "Volver" has to lead to the home tab instead.
      await page.getByRole('tab', { name: 'Inicio', selected: true }).waitFor();
    }
  });

  test('a link opened signed out waits for the sign-in, and opens once', async () => {
    // No person is given, so the page starts signed out and the link has to be remembered until
    // the sign-in below is done.
    const page = await app.open({ path: withIds('/ir/tema/:lights') });
    await signIn(page, 'neighbor@demo.pa');
    await shown(page, /^Las lámparas de los pasillos/).waitFor();
    // Reloading on the topic must keep showing it, whether or not the link has been used up by
    // then.
    await page.reload();
    await shown(page, /^Las lámparas de los pasillos/).waitFor();
    await button(page, 'Volver').click();
    await isAt(page, '/inicio');
    // The second reload is the real test of "once": a link still remembered would take the page
    // from home back to the topic.
    await page.reload();
    await shown(page, 'Acceso rápido').waitFor();
    // That nothing happens can't be waited for, so the test allows a fixed time before it looks at
    // the address again.
    await page.waitForTimeout(500); // links are opened shortly after the navigator is ready
    await isAt(page, '/inicio');
  });

  test('what somebody is writing outlasts a tapped notification, and a link asks before it takes its place', async () => {
    // The neighbor's form is only filled in and not sent, so this test leaves no visit behind for
    // the others.
    const page = await open('neighbor', '/visitas/nueva');
    const name = field(page, 'Nombre completo');
    await name.fill('Rosa Arias');
    await tap(page, { topicId: ':lights' });
    await shown(page, /^Las lámparas de los pasillos/).waitFor();
    // A tapped notification opens its screen on top within the same document, so one step back
    // must find the form with its text.
    await page.goBack();
    assert.equal(await name.inputValue(), 'Rosa Arias');

    // The listener is set up before the navigation, since the dialog appears while `goto` is still
    // under way and holds it up until it is answered. Dismissing it means staying on the page.
    const asked = page.waitForEvent('dialog').then((dialog) => dialog.dismiss());
    // Unlike the tap, this loads a new document, which would discard the form. The dismissed
    // dialog cancels the navigation and `goto` then rejects, so that error is expected and
    // dropped.
    await page.goto(app.server.url + withIds('/ir/tema/:lights')).catch(() => undefined);
    // Fails if no dialog came up, so the text can't pass as kept merely because the navigation
    // broke off for another reason.
    await asked;
    assert.equal(await name.inputValue(), 'Rosa Arias');
  });
});
