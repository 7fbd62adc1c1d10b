/*
 * Takes an assembly from draft to end and copies it for a second call. The creating route turns
 * input into a stored draft; `step` then builds the routes that convene, start and end it, so all
 * three treat repeats, wrong statuses and announcements alike. Ending runs `settle`, which comes
 * from outside because it needs the polls and the attendance. A second call is a record of its
 * own, linked from the first, and `show` turns that link into a short summary for the client.
 */
import type { AgendaItem, Assembly, AssemblyRules } from '@/api/assembly';
import { AssemblyType, type AssemblyStatus } from '@/api/enums';
import {
  anyText,
  DAY,
  fail,
  flag,
  instant,
  list,
  MANAGERS,
  MONTHS,
  newId,
  oneOf,
  onlyRole,
  optional,
  record,
  text,
  whole,
  type Routes,
  type Tools,
} from '../../domain';
import { needAreas } from './owners';
import { countsByAliquots } from './polls';
import { assemblyTable, pollTable, proxyTable, roomOf, type StoredAssembly } from './records';

/** How long after the first call the second one may be held. */
const SECOND_CALL_WITHIN = 10 * DAY;

/**
 * Each value completes the sentence "la asamblea …" in the refusal of `step`.
 */
const STATUS: Record<AssemblyStatus, string> = {
  DRAFT: 'es un borrador',
  CONVENED: 'está convocada',
  IN_PROGRESS: 'está en curso',
  SUSPENDED: 'está suspendida',
  COMPLETED: 'ya finalizó',
  CANCELLED: 'está cancelada',
};

/**
 * The id is made here whatever the client sends. `order` is only checked to be at least 1, not
 * compared with the other items.
 */
const agendaItem = (value: unknown): AgendaItem => {
  const sent = record(value, 'orden del día');
  return {
    _id: newId(),
    order: whole(sent.order, 'orden del día', { min: 1 }),
    title: text(sent.title, 'título del punto'),
    description: optional(sent.description, text, 'descripción del punto'),
  };
};

function rules(value: unknown): AssemblyRules {
  const sent = record(value, 'reglas');
  // Decides the two proxy settings below as well. With proxies off, an allowance for external ones
  // and a maximum of 3 are stored as false and null. As the least maximum is 1, `||` can't swallow
  // a valid number.
  const allowProxies = flag(sent.allowProxies);
  return {
    quorumType: oneOf(sent.quorumType, ['OWNERS', 'UNITS', 'ALIQUOT'] as const, 'tipo de quórum'),
    quorumFirstCall: whole(sent.quorumFirstCall, 'quórum de la 1.ª convocatoria', { min: 1, max: 100 }),
    quorumSecondCall: whole(sent.quorumSecondCall, 'quórum de la 2.ª convocatoria', { min: 1, max: 100 }),
    quorumWaitMinutes: whole(sent.quorumWaitMinutes, 'tiempo de espera', { min: 1 }),
    onlyUpToDateCanVote: flag(sent.onlyUpToDateCanVote),
    onlyUpToDateCountForQuorum: flag(sent.onlyUpToDateCountForQuorum),
    allowProxies,
    allowExternalProxies: allowProxies && flag(sent.allowExternalProxies),
    maxProxiesPerPerson:
      (allowProxies && optional(sent.maxProxiesPerPerson, whole, 'máximo de poderes', { min: 1 })) || null,
  };
}

/** Owners open this address from the app: it must be a web page. */
function webAddress(value: unknown): string {
  // The pattern wants http(s):// or a name followed directly by a dot. "javascript:alert(1)" fails
  // at its colon and "por Zoom" at its space, while "zoom.us/j/123" passes as "zoom." and the
  // rest.
  const address = text(value, 'URL de transmisión', 2000);
  // "zoom.us/j/123" is allowed, too: the app opens it with https.
  return /^(https?:\/\/|[^\s/:.]+\.)[^\s/]\S*$/i.test(address)
    ? address
    : fail(400, 'La URL de transmisión debe empezar con https://', 'INVALID');
}

/** The routes of the assemblies themselves. `settle` stores the attendance and results when one ends. */
export function meetings({ store, clock, emit, notify }: Tools, settle: (assembly: StoredAssembly) => void): Routes {
  const assemblies = store.table(assemblyTable);
  const proxies = store.table(proxyTable);
  const polls = store.table(pollTable);

  // Leaves out the fields that are for the server only. If the linked second call isn't found, the
  // link is left out too, so the client never gets a bare id.
  const show = ({ createdBy, propertyId, closing, secondCallAssemblyId, ...assembly }: StoredAssembly): Assembly => {
    const second = assemblies.get(secondCallAssemblyId);
    if (!second) return assembly;
    const { _id, title, status, scheduledDate } = second;
    return { ...assembly, secondCallAssemblyId: { _id, title, status, scheduledDate } };
  };

  // The parts become numbers: a month "03" picks index 2 of `MONTHS`, and a day "09" reads as 9.
  const dateOf = (moment: string) => {
    const [, month, day] = clock.dayOf(moment).split('-').map(Number);
    return `${day} de ${MONTHS[month - 1]}, ${clock.timeOf(moment)}`;
  };
  /** This notice opens the calendar, which shows assemblies once they are convened. */
  const tellOwners = (title: string, { title: message, scheduledDate, propertyId }: StoredAssembly, except: string) =>
    notify(
      { property: propertyId, roles: ['OWNER', 'BOARD'] },
      {
        type: 'CALENDAR_REMINDER',
        title,
        message: `${message} · ${dateOf(scheduledDate)}`,
        preference: 'assemblies',
      },
      { except },
    );

  // Compares days, not moments: an assembly planned for 10:00 can still be convened at 23:59 of
  // that day. Comparing as text works because the year comes first, then month and day.
  const hasPassed = (moment: string) => clock.dayOf(moment) < clock.day();
  const undecided = ({ _id }: StoredAssembly) =>
    polls.where(({ assemblyId, status }) => assemblyId === _id && status !== 'CLOSED');
  // Areas matter if the quorum or a poll still to be decided is counted by aliquots. Closed polls
  // don't matter, as their results are already stored.
  const needCountable = (assembly: StoredAssembly) => {
    const { rules, propertyId } = assembly;
    if (rules.quorumType === 'ALIQUOT' || undecided(assembly).some(countsByAliquots)) needAreas(store, propertyId);
  };

  /**
   * A route that takes an assembly from one status to the next, unless `check` refuses it. The same call again, after a
   * lost response, changes nothing.
   */
  const step = (
    from: AssemblyStatus,
    to: AssemblyStatus,
    then: (assembly: StoredAssembly, by: string) => void,
    check?: (assembly: StoredAssembly) => void,
  ) =>
    onlyRole(MANAGERS, ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      // Comes before the other checks, so a repeat neither fails nor notifies or settles a second
      // time.
      if (assembly.status === to) return;
      if (assembly.status !== from) fail(409, `No se puede: la asamblea ${STATUS[assembly.status]}.`, 'WRONG_STATUS');
      // Must run before the status changes: a refusal then leaves the assembly as it was.
      check?.(assembly);
      assembly.status = to;
      then(assembly, user._id);
      emit(roomOf(assembly), 'assembly:statusChanged', { status: to });
    });

  /**
   * Copies an assembly for its second call, with its documents, proxies and polls that aren't closed. Votes stay with
   * the first call.
   */
  const secondCallOf = (first: StoredAssembly, scheduledDate: string, createdBy: string): StoredAssembly => {
    // A deep clone, so that a change to the agenda or rules of one assembly can't reach the other.
    // The route calls this before it links the two, so the copy has no second call of its own.
    const { _id, createdAt, ...same } = structuredClone(first);
    const second = assemblies.add({
      ...same,
      documents: same.documents.map((document) => ({ ...document, _id: newId() })),
      convocation: 'SECOND',
      status: 'CONVENED',
      scheduledDate,
      createdBy,
    });
    // Rejected proxies are dropped. The others keep their status, so an approved one needn't be
    // reviewed again.
    for (const { _id: former, ...proxy } of proxies.where((each) => each.assemblyId === _id)) {
      if (proxy.status !== 'REJECTED') proxies.add({ ...proxy, assemblyId: second._id });
    }
    // An open poll goes back to pending and loses its opening time. The ids of its options stay
    // the same, but the copied poll gets its own.
    for (const { _id: former, openedAt, ...poll } of undecided(first)) {
      polls.add({ ...poll, assemblyId: second._id, status: 'PENDING' });
    }
    return second;
  };

  return {
    'GET /assemblies': ({ user }) => ({ assemblies: assemblies.of(user.propertyId).map(show) }),
    'GET /assemblies/:id': ({ user, params }) => ({ assembly: show(assemblies.need(params.id, user)) }),

    'POST /assemblies': onlyRole(MANAGERS, ({ user, body }) => {
      const scheduledDate = instant(body.scheduledDate);
      // The present moment itself is refused, too.
      if (Date.parse(scheduledDate) <= clock.now()) fail(400, 'La fecha debe ser en el futuro.', 'INVALID');
      const agenda = list(body.agenda, agendaItem, 'orden del día', 100);
      if (!agenda.length) fail(400, 'Agrega al menos un punto al orden del día.', 'INVALID');
      // Nobody is notified of a draft; the owners hear of it when it's convened.
      const assembly = assemblies.add({
        propertyId: user.propertyId,
        createdBy: user._id,
        title: text(body.title, 'título', 200),
        description: anyText(body.description, 'descripción'),
        type: oneOf(body.type, AssemblyType, 'tipo'),
        scheduledDate,
        streamUrl: optional(body.streamUrl, webAddress),
        agenda,
        rules: rules(body.rules),
        documents: [],
        convocation: 'FIRST',
        status: 'DRAFT',
      });
      return { assembly: show(assembly) };
    }),

    'POST /assemblies/:id/convene': step(
      'DRAFT',
      'CONVENED',
      (assembly, by) => tellOwners('Convocatoria a asamblea', assembly, by),
      (assembly) => {
        const { scheduledDate } = assembly;
        if (hasPassed(scheduledDate)) {
          fail(409, `Era para el ${dateOf(scheduledDate)}, y ese día ya pasó: crea otra asamblea.`, 'PAST_DATE');
        }
        needCountable(assembly);
      },
    ),
    'POST /assemblies/:id/start': step('CONVENED', 'IN_PROGRESS', (assembly, by) =>
      tellOwners('La asamblea comenzó', assembly, by),
    ),
    'POST /assemblies/:id/end': step('IN_PROGRESS', 'COMPLETED', settle),

    'POST /assemblies/:id/second-call': onlyRole(MANAGERS, ({ user, params, body }) => {
      const first = assemblies.need(params.id, user);
      const scheduledDate = instant(body.scheduledDate);
      // Looked up before the checks of status and date, so that a repeated call succeeds even if
      // the first assembly has ended in the meantime.
      const former = assemblies.get(first.secondCallAssemblyId);
      if (former?.scheduledDate === scheduledDate) return; // the same call came before
      if (former) fail(409, `Ya tiene una 2.ª convocatoria: ${dateOf(former.scheduledDate)}.`, 'EXISTS');
      if (first.convocation !== 'FIRST' || first.status !== 'IN_PROGRESS') {
        fail(409, 'Solo una asamblea en curso, en su 1.ª convocatoria, puede tener una segunda.', 'WRONG_STATUS');
      }
      // Both ends are allowed: a difference of 0 or of exactly ten days passes, one millisecond
      // outside doesn't.
      const later = Date.parse(scheduledDate) - Date.parse(first.scheduledDate);
      if (later < 0 || later > SECOND_CALL_WITHIN) {
        fail(400, 'Elige una fecha y hora entre la primera convocatoria y 10 días después.', 'INVALID');
      }
      // Needed besides the range: if the first call was three days ago, a date one day after it is
      // in range but gone.
      if (hasPassed(scheduledDate)) fail(400, 'Ese día ya pasó: elige otro.', 'PAST_DATE');
      needCountable(first);
      const second = secondCallOf(first, scheduledDate, user._id);
      // From here on a repeat is recognised. The first assembly keeps its status and has to be
      // ended by its own route.
      first.secondCallAssemblyId = second._id;
      tellOwners('Asamblea: 2.ª convocatoria', second, user._id);
    }),
  };
}
