/*
 * Builds the demo's assemblies, proxies, attendance, polls and votes as rows for their tables. The
 * later builders look up what they refer to in the store, by title or name: assemblies must be
 * stored before proxies, attendance and polls, and polls before votes. Times are set relative to
 * the demo's clock or to an assembly's scheduled start, so the data stays current whenever the
 * demo is set up.
 */
import type { AssemblyRules } from '@/api/assembly';
import { document, type Demo, type DemoPerson } from '../../demo';
import { DAY, HOUR, later, newId, type New } from '../../domain';
import { PRESETS } from './presets';
import {
  assemblyTable,
  pollTable,
  type StoredAssembly,
  type StoredAttendance,
  type StoredPoll,
  type StoredProxy,
  type StoredVote,
} from './records';

/**
 * Most assemblies share this one object. Those that need another quorum spread it into a copy, so
 * a change to one doesn't reach the rest.
 */
const RULES: AssemblyRules = {
  quorumType: 'ALIQUOT',
  quorumFirstCall: 50,
  quorumSecondCall: 20,
  quorumWaitMinutes: 60,
  onlyUpToDateCanVote: true,
  onlyUpToDateCountForQuorum: true,
  allowProxies: true,
  allowExternalProxies: true,
  maxProxiesPerPerson: 2,
};

/**
 * These titles are also the keys by which the other builders find an assembly, so they must match
 * the stored ones exactly.
 */
const BUDGET = 'Asamblea ordinaria: presupuesto del próximo año';
const PUMP = 'Asamblea extraordinaria: bomba de agua';
const LAST_YEAR = 'Asamblea ordinaria del año pasado';

/** Assemblies in every status. The one in progress is a second call that lacks one owner for its quorum. */
export function demoAssemblies({ building, people, clock, uploads }: Demo): New<StoredAssembly>[] {
  // Spread first in each assembly, so that fields written after it, such as `rules` or
  // `documents`, replace these defaults.
  const common = { propertyId: building._id, createdBy: people.admin._id, rules: RULES, documents: [] };
  const regular = { type: 'ORDINARY', convocation: 'FIRST' } as const;
  const special = { type: 'EXTRAORDINARY', convocation: 'FIRST' } as const;
  const paper = (name: string, line: string) => ({
    _id: newId(),
    name,
    url: uploads.keep(document(line), name).url,
  });
  // Both calls of the same assembly share this; only the status, date and convocation tell them
  // apart.
  const pump = {
    title: PUMP,
    agenda: [{ order: 1, title: 'Cambio de la bomba de agua' }],
    rules: { ...RULES, quorumSecondCall: 15 },
  };
  // The last full hour, so the running assembly has already begun: at 19:42 UTC it started at
  // 19:00.
  const now = Math.floor(clock.now() / HOUR) * HOUR;
  // Made in advance because the completed first call has to point to the second one by its id.
  const secondCall = newId();
  // Two entries have the title PUMP and lookups go by title alone. The one in progress stands
  // first, ahead of the completed first call, and a search that takes the first match depends on
  // that order.
  return [
    {
      ...common,
      ...regular,
      title: BUDGET,
      description: 'Trae tu cédula. Si no puedes venir, delega tu voto en la app.',
      status: 'CONVENED',
      scheduledDate: clock.at(11, '19:00'),
      streamUrl: 'https://meet.example/vista-del-mar',
      agenda: [
        { order: 1, title: 'Informe de la administración' },
        { order: 2, title: 'Presupuesto del próximo año', description: 'Sube la cuota de mantenimiento un 4%.' },
        { order: 3, title: 'Elección de la junta directiva' },
      ],
      documents: [
        { ...paper('convocatoria.pdf', 'Convocatoria'), kind: 'CONVOCATION', linkedLabel: 'Convocatoria firmada' },
        {
          ...paper('presupuesto.pdf', 'Presupuesto'),
          kind: 'POINT',
          linkedLabel: 'Punto 2 - Presupuesto del próximo año',
        },
      ],
    },
    {
      ...common,
      ...special,
      ...pump,
      _id: secondCall,
      convocation: 'SECOND',
      status: 'IN_PROGRESS',
      scheduledDate: new Date(now).toISOString(),
      streamUrl: 'https://meet.example/bomba-de-agua',
    },
    {
      ...common,
      ...special,
      ...pump,
      status: 'COMPLETED',
      scheduledDate: new Date(now - 3 * DAY).toISOString(),
      secondCallAssemblyId: secondCall,
    },
    {
      ...common,
      ...special,
      title: 'Asamblea extraordinaria: reglamento de mascotas',
      status: 'DRAFT',
      scheduledDate: clock.at(25, '18:30'),
      agenda: [
        { order: 1, title: 'Mascotas en el ascensor' },
        { order: 2, title: 'Área para perros en la planta baja' },
      ],
    },
    {
      ...common,
      ...special,
      title: 'Asamblea extraordinaria: modernización de los ascensores',
      description: 'Se suspendió por falta de luz. La administración avisará cuándo sigue.',
      status: 'SUSPENDED',
      scheduledDate: clock.at(-6, '19:00'),
      agenda: [{ order: 1, title: 'Ofertas de tres proveedores' }],
    },
    {
      ...common,
      ...regular,
      title: LAST_YEAR,
      status: 'COMPLETED',
      scheduledDate: clock.at(-340, '19:00'),
      rules: { ...RULES, quorumFirstCall: 10 },
      agenda: [
        { order: 1, title: 'Cuentas del año' },
        { order: 2, title: 'Pintura de la fachada' },
      ],
    },
    {
      ...common,
      ...special,
      title: 'Asamblea extraordinaria: cambio de seguro',
      status: 'CANCELLED',
      scheduledDate: clock.at(-40, '19:00'),
      agenda: [{ order: 1, title: 'Póliza del edificio' }],
    },
  ];
}

/** Finds the demo's assemblies, people and units by name. Neighbors go by the first part of their e-mail address. */
function finders({ store, people, units, building }: Demo) {
  return {
    // `of` holds the two ids that rows of an assembly need, ready to be spread into them. An
    // unknown title throws here instead of giving rows without an assembly.
    assembly: (title: string) => {
      const { _id, scheduledDate } = store.table(assemblyTable).find((each) => each.title === title)!;
      return { _id, scheduledDate, of: { propertyId: building._id, assemblyId: _id } };
    },
    // The cast only satisfies the compiler: a name that isn't a key of `people` gives undefined,
    // and the search by e-mail takes over.
    person: (name: string) =>
      (people[name as DemoPerson] ?? store.people.find(({ email }) => email === `${name}@demo.pa`))._id,
    unit: (name: string) => units[name]._id,
  };
}

export function demoProxies(demo: Demo): New<StoredProxy>[] {
  const { assembly, person, unit } = finders(demo);
  // A function, so that each proxy gets an upload of its own.
  const letter = () => demo.uploads.keep(document('Carta poder'), 'carta-poder.pdf').url;
  const from = (name: string, door: string) => ({ grantorUserId: person(name), grantorUnitId: unit(door) });
  const to = (name: string) => ({ type: 'INTERNAL', delegateUserId: person(name) }) as const;
  // Has no `delegateUserId`, as this delegate has no account. Once approved, such a proxy makes
  // its unit count as present without any attendance row.
  const sister = {
    type: 'EXTERNAL',
    delegateName: 'Marta Castillero',
    delegateEmail: 'marta@telqa.example',
    delegateDocumentId: '8-745-1203',
  } as const;
  const [budget, pump] = [assembly(BUDGET).of, assembly(PUMP).of];
  // In the running assembly, A-5C is thus represented from the start. A-3C is not: its proxy went
  // to `owner`, who has no attendance row there until they join.
  return [
    { ...budget, ...from('twohomes', 'A-2D'), ...to('director'), status: 'PENDING', documentUrl: letter() },
    { ...budget, ...from('vecino8', 'A-5C'), ...sister, status: 'PENDING' },
    { ...budget, ...from('vecino5', 'A-3C'), ...to('owner'), status: 'APPROVED', documentUrl: letter() },
    { ...budget, ...from('vecino6', 'A-4A'), ...sister, status: 'REJECTED' },
    { ...pump, ...from('vecino5', 'A-3C'), ...to('owner'), status: 'APPROVED', documentUrl: letter() },
    { ...pump, ...from('vecino8', 'A-5C'), ...sister, status: 'APPROVED', documentUrl: letter() },
  ];
}

export function demoAttendance(demo: Demo): New<StoredAttendance>[] {
  const { assembly, person, unit } = finders(demo);
  // Minutes count from the scheduled start and are negative before it: for a start at 19:00, -4
  // means 18:56.
  const at = (title: string, rows: [name: string, door: string, minute: number, isPresent?: boolean][]) => {
    const { of, scheduledDate } = assembly(title);
    // Without a fourth value a row counts as present. With false it keeps its `joinedAt`, like
    // that of somebody who came and left.
    return rows.map(([name, door, minute, isPresent = true]) => ({
      ...of,
      userId: person(name),
      unitId: unit(door),
      joinedAt: later(scheduledDate, minute),
      isPresent,
    }));
  };
  // Attendance goes by person and unit, so `owner` has two rows last year, one for each of their
  // units.
  return [
    ...at(PUMP, [
      ['vecino2', 'A-1C', -4],
      ['vecino3', 'A-2A', 0],
      ['neighbor', 'A-5A', 1],
      ['vecino6', 'A-4A', 3],
      ['twohomes', 'A-2D', 5, false],
    ]),
    ...at(LAST_YEAR, [
      ['vecino2', 'A-1C', -9],
      ['owner', 'A-5B', -5],
      ['owner', 'B-2C', -5],
      ['director', 'A-3A', 0],
      ['vecino6', 'A-4A', 2],
      ['vecino3', 'A-2A', 14, false],
    ]),
  ];
}

export function demoPolls(demo: Demo): New<StoredPoll>[] {
  const { assembly } = finders(demo);
  // Leaves out the preset's label and keeps its other fields as the poll's rule, together with the
  // preset's key.
  const rule = (preset: string) => {
    const { label, ...known } = PRESETS[preset];
    return { preset, ...known };
  };
  // Polls have the SIMPLE rule unless they set their own after this is spread.
  const common = { createdBy: demo.people.admin._id, majorityRule: rule('SIMPLE') };
  const options = (...labels: string[]) => ({ options: labels.map((label) => ({ _id: newId(), label })) });
  // Called anew for each poll, so that no two polls share option ids. Of the three labels only "A
  // favor" reads as a yes, so abstentions add to the votes cast but can't approve anything.
  const inFavor = () => options('A favor', 'En contra', 'Abstención');
  const [budget, pump, lastYear] = [BUDGET, PUMP, LAST_YEAR].map((title) => assembly(title));
  // Without a closing minute `closedAt` stays undefined, as a poll that is still open needs.
  const times = (from: string, opened: number, closed?: number) => ({
    openedAt: later(from, opened),
    closedAt: closed === undefined ? undefined : later(from, closed),
  });
  // `agendaItemIndex` counts from 0 while the agenda's `order` counts from 1: index 1 is the
  // budget, whose order is 2.
  return [
    {
      ...common,
      ...budget.of,
      ...options('Hasta las 9 p.m.', 'Hasta las 10 p.m.', 'Como está'),
      title: 'Horario de la piscina',
      description: 'Se puede votar desde ya, también sin venir a la asamblea.',
      status: 'OPEN',
      openedAt: demo.clock.iso(-DAY),
    },
    {
      ...common,
      ...budget.of,
      ...inFavor(),
      title: 'Presupuesto del próximo año',
      agendaItemIndex: 1,
      majorityRule: rule('QUALIFIED_ALIQUOT'),
      status: 'PENDING',
    },
    {
      ...common,
      ...pump.of,
      ...inFavor(),
      title: 'Orden del día',
      status: 'CLOSED',
      ...times(pump.scheduledDate, 4, 6),
    },
    {
      ...common,
      ...pump.of,
      ...inFavor(),
      title: 'Cambiar la bomba de agua',
      description: 'Por una de velocidad variable: B/. 11,400.00 con instalación y dos años de garantía.',
      agendaItemIndex: 0,
      status: 'OPEN',
      ...times(pump.scheduledDate, 7),
    },
    {
      ...common,
      ...pump.of,
      ...inFavor(),
      title: 'Cuota extraordinaria de B/. 45.00 al mes durante seis meses',
      majorityRule: rule('QUALIFIED_ALIQUOT'),
      status: 'PENDING',
    },
    {
      ...common,
      ...lastYear.of,
      ...options('Sí', 'No'),
      title: 'Pintar la fachada este año',
      agendaItemIndex: 1,
      status: 'CLOSED',
      ...times(lastYear.scheduledDate, 50, 58),
    },
  ];
}

export function demoVotes(demo: Demo): New<StoredVote>[] {
  const { person, unit } = finders(demo);
  // The number is a position among the poll's options: 1 in the pool poll is "Hasta las 10 p.m.".
  // It is turned into that option's id, since ids are new each time.
  const on = (title: string, votes: [name: string, door: string, option: number][]) => {
    // Goes by title alone, so each title used below must exist in `demoPolls` and be unique there.
    const { _id, options } = demo.store.table(pollTable).find((poll) => poll.title === title)!;
    return votes.map(([name, door, option]) => ({
      pollId: _id,
      unitId: unit(door),
      optionId: options[option]._id,
      userId: person(name),
    }));
  };
  // Votes belong to units, not people: `owner` votes twice on the façade, for A-5B and B-2C, which
  // makes four votes for "Sí" and one for "No". Those who vote on the pool do so before their
  // assembly begins, and `countVotes` takes them as present.
  return [
    ...on('Horario de la piscina', [
      ['vecino2', 'A-1C', 1],
      ['director', 'A-3A', 1],
      ['vecino3', 'A-2A', 0],
    ]),
    ...on('Orden del día', [
      ['vecino2', 'A-1C', 0],
      ['vecino3', 'A-2A', 0],
      ['vecino6', 'A-4A', 0],
    ]),
    ...on('Cambiar la bomba de agua', [
      ['vecino2', 'A-1C', 0],
      ['vecino3', 'A-2A', 1],
    ]),
    ...on('Pintar la fachada este año', [
      ['vecino2', 'A-1C', 0],
      ['owner', 'A-5B', 0],
      ['owner', 'B-2C', 0],
      ['director', 'A-3A', 1],
      ['vecino6', 'A-4A', 0],
    ]),
  ];
}
