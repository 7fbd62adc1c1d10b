import { startTestServer } from './testServer';

let server: Awaited<ReturnType<typeof startTestServer>>;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

interface Modules {
  adminActivity: typeof import('./adminActivity');
  auth: typeof import('./auth');
  broker: typeof import('./broker');
  calendar: typeof import('./calendar');
  certifications: typeof import('./certifications');
  comprobantes: typeof import('./comprobantes');
  comunicados: typeof import('./comunicados');
  expediente: typeof import('./expediente');
  financialStatement: typeof import('./financialStatement');
  frequentVisitors: typeof import('./frequentVisitors');
  gym: typeof import('./gym');
  intercom: typeof import('./intercom');
  mail: typeof import('./mail');
  packages: typeof import('./packages');
  patrol: typeof import('./patrol');
  properties: typeof import('./properties');
  report: typeof import('./report');
  reservations: typeof import('./reservations');
  serviceCatalog: typeof import('./serviceCatalog');
  smartHome: typeof import('./smartHome');
  spaces: typeof import('./spaces');
  topics: typeof import('./topics');
  users: typeof import('./users');
  visits: typeof import('./visits');
}

/** The client reads the server's address as it starts: whatever calls it is loaded late. */
const load = <K extends keyof Modules>(name: K): Modules[K] => require(`./${name}`);

const photo = { uri: 'file:///a.heic', name: 'a.heic', type: 'image/heic' };
const bare = { uri: 'file:///a' };
const time = '2026-03-09T10:00:00.000Z';

const cases: [call: () => Promise<unknown>, line: string, body?: unknown][] = [
  // Queries
  [() => load('spaces').spacesAPI.getAll(), 'GET /spaces'],
  [() => load('spaces').spacesAPI.getAll(true), 'GET /spaces?activeOnly=true'],
  [() => load('users').usersAPI.delete('u', 'm', 'n'), 'DELETE /users/u?membershipId=m'],
  [() => load('users').usersAPI.delete('u', undefined, 'n'), 'DELETE /users/u?unitId=n'],
  [() => load('properties').propertiesAPI.getUsersByProperty('p'), 'GET /users/property/p'],
  [() => load('topics').topicsAPI.getAll(), 'GET /topics'],
  [() => load('topics').topicsAPI.getAll(undefined, 'BOARD'), 'GET /topics?audience=BOARD'],
  [() => load('topics').topicsAPI.aiSummary(false), 'GET /topics/ai-summary'],
  [() => load('report').reportAPI.aiSummary(true), 'GET /reports/ai-summary?refresh=1'],
  [() => load('mail').mailAPI.agenda(), 'GET /mail/agenda'],
  [() => load('mail').mailAPI.agenda(true), 'GET /mail/agenda?refresh=1'],
  [() => load('expediente').expedienteAPI.list({ q: '' }), 'GET /expediente'],
  [() => load('adminActivity').adminActivityAPI.getJournal(), 'GET /admin-activity/journal?period=day'],
  [() => load('intercom').intercomAPI.getChatById('c', false), 'GET /intercom/chats/c?markAsRead=false'],
  [() => load('smartHome').smartHomeAPI.freeRunSummary(), 'GET /smart-home/free-run?summary=1'],
  [
    () => load('frequentVisitors').frequentVisitorsAPI.validateQR('FV-1/2?x'),
    'GET /frequent-visitors/validate/FV-1%2F2%3Fx',
  ],

  // JSON: an empty record is not an absent body, and null is not an absent member
  [() => load('auth').authAPI.acceptPrivacy(), 'POST /auth/accept-privacy'],
  [() => load('reservations').reservationsAPI.cancel('r'), 'PATCH /reservations/r/cancel', {}],
  [() => load('patrol').patrolAPI.startRound(), 'POST /patrol/rounds', {}],
  [() => load('gym').gymAPI.generateRoutines(), 'POST /gym/routines/generate', {}],
  [() => load('visits').visitsAPI.checkIn('t'), 'POST /visits/checkin/t', {}],
  [() => load('report').reportAPI.setTopic('r', null), 'PATCH /reports/r/topic', { topicId: null }],
  [
    () => load('properties').propertiesAPI.generateRegistrationLink('p'),
    'POST /properties/p/registration-link',
    { rotate: false },
  ],
  [
    () => load('comprobantes').comprobantesAPI.setStatus('c', 'REVISAR'),
    'PATCH /comprobantes/c/status',
    { status: 'REVISAR' },
  ],
  [
    () => load('calendar').calendarAPI.bulkCreate([], 'Agua'),
    'POST /calendar/bulk',
    { entries: [], source: 'COMUNICADO', sourceRef: 'Agua' },
  ],
  [
    () => load('patrol').patrolAPI.updateControlPoint('p', { name: 'Lobby' }),
    'PATCH /patrol/control-points/p',
    { name: 'Lobby' },
  ],
  [
    () => load('expediente').expedienteAPI.submitDescargo('e', 'No fui yo', { name: 'a.jpg' }),
    'POST /expediente/e/descargo',
    { text: 'No fui yo' },
  ],

  // Messages: JSON without attachments, a form with them
  [
    () => load('intercom').intercomAPI.sendMessage('c', 'Hola', []),
    'POST /intercom/chats/c/messages',
    { content: 'Hola' },
  ],
  [
    () => load('intercom').intercomAPI.sendMessage('c', '', [photo]),
    'POST /intercom/chats/c/messages',
    ['media=a.heic (image/heic)'],
  ],
  [() => load('topics').topicsAPI.sendMessage('t', 'Hola'), 'POST /topics/t/messages', ['content=Hola']],
  [
    () => load('report').reportAPI.sendMessage('r', 'Mire', [photo, bare]),
    'POST /reports/r/messages',
    ['content=Mire', 'media=a.heic (image/heic)', expect.stringMatching(/^media=media_\d+ \(image\/jpeg\)$/)],
  ],

  // Forms
  [
    () => load('patrol').patrolAPI.updateControlPoint('p', { name: 'Lobby', location: '' }, bare),
    'PATCH /patrol/control-points/p',
    ['name=Lobby', 'location=', 'image=point.jpg (image/jpeg)'],
  ],
  [
    () => load('patrol').patrolAPI.scanPoint('r', { qrCode: 'CP-1', status: 'OK', clientTimestamp: time, notes: '' }),
    'POST /patrol/rounds/r/scan',
    ['qrCode=CP-1', 'status=OK', `clientTimestamp=${time}`],
  ],
  [
    () =>
      load('packages').packagesAPI.register({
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
    () => load('packages').packagesAPI.register({ unitId: 'u', senderName: 'Ana', recipientIds: [] }),
    'POST /packages',
    ['unitId=u', 'senderName=Ana'],
  ],
  [
    () =>
      load('reservations').reservationsAPI.create({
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
    () => load('certifications').certificationsAPI.uploadFile('c', { uri: 'file:///a', fileType: 'pdf' }),
    'POST /certifications/c/file',
    ['file=certificado.pdf (application/pdf)'],
  ],
  [
    () => load('financialStatement').financialStatementAPI.upload('file:///a', undefined, 2026),
    'POST /financial-statements/upload',
    [expect.stringMatching(/^file=estado-resultado.xlsx \(application\/vnd\.openxml.*sheet\)$/), 'year=2026'],
  ],
  [
    () => load('comunicados').comunicadosAPI.uploadImage(photo),
    'POST /comunicados/upload-image',
    ['image=comunicado.png (image/png)', 'guard=notranslate'],
  ],
  [
    () =>
      load('serviceCatalog').serviceCatalogAPI.update('s', {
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
      load('gym').gymAPI.addEquipment([
        { ...photo, label: 'Remo' },
        { ...photo, label: 'Bici' },
      ]),
    'POST /gym/equipment',
    ['names=Remo', 'photos=a.heic (image/heic)', 'names=Bici', 'photos=a.heic (image/heic)'],
  ],
  [
    () => load('gym').gymAPI.generateCustomRoutine('Suave', bare, 'Lunes'),
    'POST /gym/routines/generate-custom',
    ['description=Suave', 'title=Lunes', 'photo=area.jpg (image/jpeg)'],
  ],
];

test('every call reaches the server as it expects it', async () => {
  for (const [call, line, body] of cases) {
    await call();
    expect(server.calls.at(-1)).toMatchObject({ line });
    expect({ line, body: server.calls.at(-1)!.body }).toEqual({ line, body });
  }
});

test('a report arrives as the page it is, even if it looks like JSON', async () => {
  const { financialStatementAPI } = load('financialStatement');
  for (const page of ['<p>1</p>', '{"a":1}', '']) {
    server.answer((_, response) => void response.end(page));
    expect(await financialStatementAPI.getHtml('f')).toBe(page);
  }
});

test('listings are offered only where the server says so', async () => {
  const { brokerAPI } = load('broker');
  const answers: [number, string, boolean][] = [
    [200, '{"enabled":true}', true],
    [200, '{}', false],
    [200, 'null', false],
    [500, '{"enabled":true}', false],
  ];
  for (const [status, body, enabled] of answers) {
    server.answer((_, response) => void response.writeHead(status).end(body));
    expect(await brokerAPI.enabled()).toBe(enabled);
  }
});
