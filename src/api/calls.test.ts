/*
 * Makes the calls of many API modules against a local test server and compares what arrived with a
 * table of request lines and bodies. The first test walks the table in order and looks at the last
 * call the server recorded; the others set or rely on an answer and check what the API function
 * makes of it. All tests share one server, whose answer is reset after each of them. A change to a
 * method, an address, a query or a member's name shows up here as a differing row.
 */
import { startTestServer } from '../../tests/testServer';
import { adminActivityAPI } from './adminActivity';
import { aiDocumentsAPI } from './aiDocuments';
import { authAPI } from './auth';
import { brokerAPI } from './broker';
import { calendarAPI } from './calendar';
import { certificationsAPI } from './certifications';
import { comprobantesAPI } from './comprobantes';
import { comunicadosAPI } from './comunicados';
import { expedienteAPI } from './expediente';
import { financialStatementAPI } from './financialStatement';
import { frequentVisitorsAPI } from './frequentVisitors';
import { gymAPI } from './gym';
import { intercomAPI } from './intercom';
import { mailAPI } from './mail';
import { packagesAPI } from './packages';
import { patrolAPI } from './patrol';
import { propertiesAPI } from './properties';
import { protocolsAPI } from './protocols';
import { reportAPI } from './report';
import { reservationsAPI } from './reservations';
import { serviceCatalogAPI } from './serviceCatalog';
import { smartHomeAPI } from './smartHome';
import { spacesAPI } from './spaces';
import { topicsAPI } from './topics';
import { usersAPI } from './users';
import { visitsAPI } from './visits';

/**
 * Assigned in `beforeAll`, so it may be used inside tests and hooks but not while the table below
 * is being built. The calls in the table are functions for that reason too: nothing is sent before
 * the test runs them.
 */
let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => {
  server = await startTestServer();
});
// Without an argument this drops the reply that a test has set; otherwise the status 500 or the
// bare page of one test would answer the calls of the next.
afterEach(() => server.answer());
afterAll(() => server.close());

/**
 * Has a name and a type, which most forms are expected to pass on as they are.
 * `comunicadosAPI.uploadImage` is the exception in the table: it sends its own name and type.
 */
const photo = { uri: 'file:///a.heic', name: 'a.heic', type: 'image/heic' };
/**
 * Lacks name and type, so the rows that use it pin down the fallback of each call, such as
 * "point.jpg" for a control point and "area.jpg" for a routine.
 */
const bare = { uri: 'file:///a' };
const time = '2026-03-09T10:00:00.000Z';

/**
 * A row without a third element expects no body at all, which differs from `{}`. An object stands
 * for JSON, and a list for a form, with its parts in the order they were appended: text as
 * "name=value", a file as "name=filename (type)". A list of values repeats its name, so
 * `recipientIds: ['a', 'b']` gives two parts and `[]` gives none. Empty text is treated call by
 * call: `updateControlPoint` sends "location=", while `register` leaves an empty description out.
 * Keep these differences when adding rows.
 */
const cases: [call: () => Promise<unknown>, line: string, body?: unknown][] = [
  // Queries
  [() => spacesAPI.getAll(), 'GET /spaces'],
  [() => spacesAPI.getAll(true), 'GET /spaces?activeOnly=true'],
  [() => usersAPI.delete('u', 'm', 'n'), 'DELETE /users/u?membershipId=m'],
  [() => usersAPI.delete('u', undefined, 'n'), 'DELETE /users/u?unitId=n'],
  [() => propertiesAPI.getUsersByProperty('p', 'ADMIN'), 'GET /users/property/p?role=ADMIN'],
  [() => propertiesAPI.getUsersByProperty('p'), 'GET /users/property/p'],
  [() => adminActivityAPI.getJournal(), 'GET /admin-activity/journal?period=day'],
  [() => topicsAPI.getAll(), 'GET /topics'],
  [() => topicsAPI.getAll('ABIERTO', 'BOARD'), 'GET /topics?status=ABIERTO&audience=BOARD'],
  [() => topicsAPI.aiSummary(false), 'GET /topics/ai-summary'],
  [() => reportAPI.aiSummary(true), 'GET /reports/ai-summary?refresh=1'],
  [() => mailAPI.agenda(), 'GET /mail/agenda'],
  [() => mailAPI.agenda(true), 'GET /mail/agenda?refresh=1'],
  [() => expedienteAPI.list({ q: '' }), 'GET /expediente'],
  [() => intercomAPI.getChatById('c', false), 'GET /intercom/chats/c?markAsRead=false'],
  [() => smartHomeAPI.freeRunSummary(), 'GET /smart-home/free-run?summary=1'],
  [() => frequentVisitorsAPI.validateQR('FV-1/2?x'), 'GET /frequent-visitors/validate/FV-1%2F2%3Fx'],

  // JSON: an empty record is not an absent body, and null is not an absent member
  [() => authAPI.acceptPrivacy(), 'POST /auth/accept-privacy'],
  [() => reservationsAPI.cancel('r'), 'PATCH /reservations/r/cancel', {}],
  [() => patrolAPI.startRound(), 'POST /patrol/rounds', {}],
  [() => gymAPI.generateRoutines(), 'POST /gym/routines/generate', {}],
  [() => visitsAPI.checkIn('t'), 'POST /visits/checkin/t', {}],
  [() => visitsAPI.validateByAlternate('v'), 'PATCH /visits/v/validate-alternate', {}],
  [() => patrolAPI.completeRound('r'), 'PATCH /patrol/rounds/r/complete', {}],
  [() => protocolsAPI.duplicate('p'), 'POST /protocols/p/duplicate', {}],
  [() => reportAPI.setTopic('r', null), 'PATCH /reports/r/topic', { topicId: null }],
  [() => propertiesAPI.generateRegistrationLink('p'), 'POST /properties/p/registration-link', { rotate: false }],
  [() => comprobantesAPI.setStatus('c', 'REVISAR'), 'PATCH /comprobantes/c/status', { status: 'REVISAR' }],
  [
    () => comprobantesAPI.setStatus('c', 'REVISAR', 'Falta la fecha'),
    'PATCH /comprobantes/c/status',
    { status: 'REVISAR', adminNote: 'Falta la fecha' },
  ],
  [
    () => packagesAPI.markAsDelivered('p', undefined, 'Caja mojada', 'Delia'),
    'PATCH /packages/p/deliver',
    { notes: 'Caja mojada', deliveredToName: 'Delia' },
  ],
  [
    () => calendarAPI.bulkCreate([], 'Agua'),
    'POST /calendar/bulk',
    { entries: [], source: 'COMUNICADO', sourceRef: 'Agua' },
  ],
  [() => patrolAPI.updateControlPoint('p', { name: 'Lobby' }), 'PATCH /patrol/control-points/p', { name: 'Lobby' }],
  [
    () => expedienteAPI.submitDescargo('e', 'No fui yo', { name: 'a.jpg' }),
    'POST /expediente/e/descargo',
    { text: 'No fui yo' },
  ],

  // Messages: JSON without attachments, a form with them
  [() => intercomAPI.sendMessage('c', 'Hola', []), 'POST /intercom/chats/c/messages', { content: 'Hola' }],
  [() => intercomAPI.sendMessage('c', '', [photo]), 'POST /intercom/chats/c/messages', ['media=a.heic (image/heic)']],
  [() => topicsAPI.sendMessage('t', 'Hola'), 'POST /topics/t/messages', ['content=Hola']],
  [
    () => reportAPI.sendMessage('r', 'Mire', [photo, bare]),
    'POST /reports/r/messages',
    ['content=Mire', 'media=a.heic (image/heic)', expect.stringMatching(/^media=media_\d+ \(image\/jpeg\)$/)],
  ],

  // Forms
  [
    () => patrolAPI.updateControlPoint('p', { name: 'Lobby', location: '' }, bare),
    'PATCH /patrol/control-points/p',
    ['name=Lobby', 'location=', 'image=point.jpg (image/jpeg)'],
  ],
  [
    () => patrolAPI.scanPoint('r', { qrCode: 'CP-1', status: 'OK', clientTimestamp: time, notes: '' }),
    'POST /patrol/rounds/r/scan',
    ['qrCode=CP-1', 'status=OK', `clientTimestamp=${time}`],
  ],
  [
    () =>
      packagesAPI.register({
        unitId: 'u',
        senderName: 'Ana',
        description: '',
        recipientIds: ['a', 'b'],
        photo,
      }),
    'POST /packages',
    ['unitId=u', 'senderName=Ana', 'recipientIds=a', 'recipientIds=b', 'photo=a.heic (image/heic)'],
  ],
  [
    () => packagesAPI.register({ unitId: 'u', senderName: 'Ana', recipientIds: [] }),
    'POST /packages',
    ['unitId=u', 'senderName=Ana'],
  ],
  [
    () =>
      reservationsAPI.create({
        spaceId: 's',
        startTime: time,
        endTime: time,
        exclusive: false,
        event: { description: 'Yoga' },
        climate: null as unknown as undefined,
        spots: undefined,
        proof: { uri: 'file:///a.jpg', fileType: 'image' },
      }),
    'POST /reservations',
    [
      'spaceId=s',
      `startTime=${time}`,
      `endTime=${time}`,
      'exclusive=false',
      'event={"description":"Yoga"}',
      'climate=null',
      'file=comprobante.png (image/png)',
    ],
  ],
  [
    () => certificationsAPI.uploadFile('c', { uri: 'file:///a', fileType: 'pdf' }),
    'POST /certifications/c/file',
    ['file=certificado.pdf (application/pdf)'],
  ],
  [
    () => financialStatementAPI.upload('file:///a', undefined, 2026),
    'POST /financial-statements/upload',
    [expect.stringMatching(/^file=estado-resultado.xlsx \(application\/vnd\.openxml.*sheet\)$/), 'year=2026'],
  ],
  [
    () => comunicadosAPI.uploadImage(photo),
    'POST /comunicados/upload-image',
    ['image=comunicado.png (image/png)', 'guard=notranslate'],
  ],
  [
    () =>
      serviceCatalogAPI.update('s', {
        name: 'Tortas',
        category: 'OTRO',
        categoryOther: '',
        phone: '6',
        email: '',
        isPromotional: false,
        expiresAt: null,
      }),
    'PATCH /service-catalog/s',
    ['name=Tortas', 'category=OTRO', 'phone=6', 'email=', 'expiresAt='],
  ],
  [
    () =>
      gymAPI.addEquipment([
        { ...photo, label: 'Remo' },
        { ...photo, label: 'Bici' },
      ]),
    'POST /gym/equipment',
    ['names=Remo', 'photos=a.heic (image/heic)', 'names=Bici', 'photos=a.heic (image/heic)'],
  ],
  [
    () => gymAPI.generateCustomRoutine('Suave', bare, 'Lunes'),
    'POST /gym/routines/generate-custom',
    ['description=Suave', 'title=Lunes', 'photo=area.jpg (image/jpeg)'],
  ],
  [
    () => aiDocumentsAPI.uploadFile('file:///a', undefined, undefined, 'Reglamento'),
    'POST /ai/documents/upload-file',
    ['file=documento (application/octet-stream)', 'description=Reglamento'],
  ],
];

test('every call reaches the server as it expects it', async () => {
  for (const [call, line, body] of cases) {
    // Awaited one by one, because `calls.at(-1)` belongs to this row only as long as no other call
    // is under way.
    await call();
    // This is the check of the request line. The comparison after it has the expected line on both
    // sides and could not notice a wrong one.
    expect(server.calls.at(-1)).toMatchObject({ line });
    // The line is repeated so that a failure names the row it comes from, which the loop would
    // otherwise hide. With `body` left out of the row, `undefined` is expected, and an arriving
    // `{}` fails.
    expect({ line, body: server.calls.at(-1)!.body }).toEqual({ line, body });
  }
});

// The second page would turn into an object if the client parsed it, and the third is empty, which
// must stay an empty text and not become a missing value. `toBe` accepts nothing but the same
// string.
test('a report arrives as the page it is, even if it looks like JSON', async () => {
  for (const page of ['<p>1</p>', '{"a":1}', '']) {
    server.answer((_, response) => void response.end(page));
    expect(await financialStatementAPI.getHtml('f')).toBe(page);
  }
});

// Screens can loop over these results without checking them first. In `myListings`, for instance,
// an answer without `items` gives `undefined`, which `?? []` turns into the empty list.
test('a list that the answer lacks is empty', async () => {
  const lists = [
    gymAPI.listEquipment,
    gymAPI.listRoutines,
    serviceCatalogAPI.list,
    serviceCatalogAPI.allNeighbors,
    brokerAPI.myListings,
  ];
  // The functions are called detached from their API objects, so they must not depend on `this`.
  // They may run at once, since the results are compared and not the order in which the server saw
  // the calls.
  expect(await Promise.all(lists.map((list) => list()))).toEqual(lists.map(() => []));
});

// Covers both ways to a false: with `{}` the member is absent and `Boolean` makes it false, while
// status 500 makes the request fail and the `catch` in `enabled` answers. The last row's body says
// true on purpose, to show that a failed answer is not read.
test('listings are offered only where the server says so', async () => {
  const answers: [number, string, boolean][] = [
    [200, '{"enabled":true}', true],
    [200, '{}', false],
    [200, 'null', false],
    [500, '{"enabled":true}', false],
  ];
  for (const [status, body, enabled] of answers) {
    server.answer((_, response) => void response.writeHead(status).end(body));
    // Also shows that `enabled` does not reject: a rejection would fail the test here in place of
    // giving a value.
    expect(await brokerAPI.enabled()).toBe(enabled);
  }
});
