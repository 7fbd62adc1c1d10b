/*
 * Sums up a building's open topics or reports as counts, ranked priorities with a reason and a
 * next step, and a list of idle matters. Both routes go through `answer`, which brings the records
 * into one common shape and compares them with those behind the last digest. Only a refresh makes
 * a new digest; any other request returns the last one and tells whether it is stale. One digest
 * is kept per building and kind, and a refresh overwrites it.
 */
import type { AiSummaryDigest, AiSummaryPriority, AiSummaryRef, AiSummaryResponse } from '@/api/topics';
import { ADMINISTRATION, DAY, domain, HOUR, MANAGERS, only, table, unitLabel, type Me, type Store } from '../domain';
import { askAssistant, hasAssistant, needAssistant } from './aiConfig';
import { isOpen, reportTable } from './report';
import { lastMovementOf, topicTable } from './topics/records';

// Summaries of open topics and reports. Instead of an AI, a few rules write them from the records.

type Kind = 'topics' | 'reports';

/** An open topic or report. */
interface Matter extends AiSummaryRef {
  /**
   * At most one matter of each category becomes a priority; the rest are listed under it.
   */
  category: string;
  /**
   * Only topics set it. For reports it stays undefined, which counts as no open vote.
   */
  hasOpenVote?: boolean;
  movedAt: string;
}

interface StoredDigest {
  _id: string;
  propertyId: string;
  kind: Kind;
  summary: AiSummaryDigest;
  generatedAt: string;
  /** The records that it sums up, as JSON: once they differ, the summary is stale. */
  source: string;
}

/**
 * Idle means more than this many whole days: 7 days and 23 hours still count as 7, so a matter
 * becomes idle at 8 full days.
 */
const IDLE_DAYS = 7;
const FIRST = 5;

/**
 * The result is also saved as JSON to detect changes, so adding, removing or reordering fields
 * here makes digests stored before look stale.
 */
const openMatters: Record<Kind, (store: Store, propertyId: string) => Matter[]> = {
  topics: (store, propertyId) =>
    store
      .table(topicTable)
      .of(propertyId)
      .filter(({ status }) => status !== 'CERRADO')
      .map((topic) => ({
        id: topic._id,
        titulo: topic.title,
        status: topic.status,
        category: topic.category,
        hasOpenVote: topic.votes.some(({ status }) => status === 'OPEN'),
        movedAt: lastMovementOf(topic),
      })),
  // A report last moved with its latest message or, if it has none, when it was created. A new
  // status alone doesn't end its idleness.
  reports: (store, propertyId) =>
    store
      .table(reportTable)
      .of(propertyId)
      .filter(isOpen)
      .map((report) => ({
        id: report._id,
        titulo: report.description,
        unidad: unitLabel(store.units.named(report.unitId)),
        status: report.status,
        isUrgent: report.isUrgent,
        category: report.category,
        movedAt: report.messages.at(-1)?.sentAt ?? report.createdAt,
      })),
};

const counted = (count: number, one: string, many: string) => `${count} ${count === 1 ? one : many}`;

/**
 * Works only from its arguments, with `now` in milliseconds. `kind` affects wording and which
 * fields are filled, not the ranking.
 */
function digestOf(kind: Kind, matters: Matter[], now: number): AiSummaryDigest {
  const idleDays = ({ movedAt }: Matter) => Math.floor((now - Date.parse(movedAt)) / DAY);
  const isIdle = (each: Matter) => idleDays(each) > IDLE_DAYS;
  const count = (test: (each: Matter) => unknown) => matters.filter(test).length;
  const [fresh, inProcess] = [
    count((each) => each.status === 'ABIERTO'),
    count((each) => each.status === 'EN_PROCESO'),
  ];
  // The longest idle come first. `filter` makes a new array, so sorting it leaves `matters` in its
  // order.
  const idle = matters.filter(isIdle).sort((one, other) => idleDays(other) - idleDays(one));

  // The first rule that fits decides, so their order is the ranking, with 0 the most pressing. An
  // urgent report that is ABIERTO and has been idle for 10 days gets 0 and not 2, and its reason
  // speaks of urgency, not of the days.
  const judge = (each: Matter): [rank: number, urgency: AiSummaryPriority['urgencia'], why: string, next: string] => {
    if (each.isUrgent && each.status === 'ABIERTO') {
      return [0, 'alta', 'Es urgente y nadie lo ha tomado.', 'Tomar el caso y avisar a quien lo reportó.'];
    }
    if (each.isUrgent) return [1, 'alta', 'Es urgente.', 'Contar cómo va.'];
    if (isIdle(each)) {
      return [2, 'alta', `Lleva ${idleDays(each)} días sin movimiento.`, 'Decidir el próximo paso o cerrarlo.'];
    }
    if (each.hasOpenVote) return [3, 'media', 'Tiene una votación abierta.', 'Recordar el voto a quienes faltan.'];
    if (each.status === 'ABIERTO')
      return [4, 'media', 'Sigue abierto.', 'Marcarlo en proceso cuando alguien lo lleve.'];
    return [5, 'baja', 'Está en proceso.', kind === 'topics' ? 'Publicar una novedad.' : 'Contar cómo va.'];
  };

  // Sorts a copy, as `matters` belongs to the caller. Matters of equal rank keep the order of
  // their records.
  const ranked = [...matters].sort((one, other) => judge(one)[0] - judge(other)[0]);
  // If the ranked matters have categories A, B, A and C, the priorities are the first, second and
  // fourth, and the third is listed under the first.
  const prioridad = ranked
    // The first of each category.
    .filter(({ category }, at) => ranked.findIndex((each) => each.category === category) === at)
    .slice(0, FIRST)
    .map((each): AiSummaryPriority => {
      const [, urgencia, porQue, accionSugerida] = judge(each);
      // Includes the priority itself, as the first entry, because the ranked order is kept. The
      // limit of five doesn't shorten this list.
      const related = ranked
        .filter(({ category }) => category === each.category)
        .map(({ id, titulo, unidad, status, isUrgent }) => ({ id, titulo, unidad, status, isUrgent }));
      return {
        id: each.id,
        titulo: each.titulo,
        urgencia,
        porQue,
        accionSugerida,
        ...(kind === 'topics' ? { temas: related } : { reportes: related }),
      };
    });

  const all =
    kind === 'topics' ? counted(matters.length, 'tema', 'temas') : counted(matters.length, 'reporte', 'reportes');
  // One idle matter gives "Uno lleva", three give "3 llevan". Both variants begin with a space
  // because they are appended to a finished sentence.
  const idleSentence = idle.length
    ? ` ${idle.length === 1 ? 'Uno lleva' : `${idle.length} llevan`} más de ${IDLE_DAYS} días sin movimiento.`
    : ' Todo se ha movido en la última semana.';
  return {
    estadoGeneral: `Hay ${all} por resolver: ${counted(fresh, 'abierto', 'abiertos')} y ${inProcess} en proceso.${idleSentence}`,
    counts: {
      total: matters.length,
      abiertos: fresh,
      enProceso: inProcess,
      ...(kind === 'topics'
        ? { votaciones: count((each) => each.hasOpenVote) }
        : { urgentes: count((each) => each.isUrgent) }),
      sinMovimiento: idle.length,
    },
    prioridad,
    sinMovimiento: idle.map((each) => ({ id: each.id, titulo: each.titulo, dias: idleDays(each) })),
  };
}

/** The demo building has a summary of its topics from this morning, and none of its reports. */
const digestTable = table<StoredDigest>(({ store, building, clock }) => {
  // The digest is made from the records as they are now and merely dated three hours back. Its
  // source therefore matches, and it isn't stale until a topic changes.
  const matters = openMatters.topics(store, building._id);
  return [
    {
      propertyId: building._id,
      kind: 'topics',
      summary: digestOf('topics', matters, clock.now()),
      generatedAt: clock.iso(-3 * HOUR),
      source: JSON.stringify(matters),
    },
  ];
});

export const aiSummary = domain(({ store, clock }) => {
  const digests = store.table(digestTable);
  const answer = (kind: Kind, user: Me, refresh: boolean): AiSummaryResponse => {
    const { propertyId } = user;
    const matters = openMatters[kind](store, propertyId);
    // Holds the time of each last movement, not the idle days, so a digest doesn't become stale
    // just because days pass, even though its day counts are from when it was made.
    const source = JSON.stringify(matters);
    const last = digests.of(propertyId).find((each) => each.kind === kind);
    // Only a refresh requires the assistant. With it switched off, the last digest can still be
    // read, and `aiDisabled` tells the app.
    if (refresh) needAssistant(store, propertyId);
    const aiDisabled = !hasAssistant(store, propertyId) || undefined;
    // Comes before the stored digest is used, so an old one isn't shown when nothing is open, and
    // a refresh then stores nothing.
    if (!matters.length) return { empty: true, aiDisabled };
    // Without an earlier digest the summary is null and not stale: there is nothing that could be
    // out of date.
    if (!refresh) {
      return {
        summary: last?.summary ?? null,
        generatedAt: last?.generatedAt,
        stale: !!last && last.source !== source,
        aiDisabled,
      };
    }
    const summary = askAssistant(store, user, 'other', matters, () => digestOf(kind, matters, clock.now()));
    const made = { summary, generatedAt: clock.iso(), source };
    // Overwriting the last digest keeps a single one per kind, which the `find` above relies on to
    // get the latest.
    if (last) digests.change(last, made);
    else digests.add({ ...made, kind, propertyId });
    return { summary, generatedAt: made.generatedAt, stale: false };
  };
  // Only the exact value "1" refreshes. Such a GET also writes to the store.
  return {
    'GET /topics/ai-summary': only(MANAGERS, ({ user, query }) => answer('topics', user, query.refresh === '1')),
    'GET /reports/ai-summary': only(ADMINISTRATION, ({ user, query }) =>
      answer('reports', user, query.refresh === '1'),
    ),
  };
});
