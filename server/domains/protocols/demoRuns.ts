/*
 * Makes the demo's runs by replaying what guards did against the protocols that are already
 * stored. For each run it takes a snapshot of the protocol and follows the chosen transitions from
 * the first step; where that leads decides whether the run is completed or still open. The
 * protocols must therefore be in the store before this is called. All times count back from the
 * demo's clock, and runs that would end later than now are left out.
 */
import type { ExecutedStep } from '@/api/protocols';
import { picture, type Demo } from '../../demo';
import { addDays, instantAt, MINUTE, type New } from '../../domain';
import { protocolTable, snapshotOf, stepOf } from './records';
import type { StoredRun } from './runs';

/** What a guard did at a step; `way` is the label of the transition that they chose. */
type Done = Partial<ExecutedStep> & { way?: string };

const lamps = () =>
  picture(320, 240, (x, y) => {
    // Splits the picture into 6 by 4 cells and draws a disc around the middle of each. At x =
    // 0.25, for example, x * 6 is 1.5, whose remainder 0.5 is the centre of the second column.
    const isLamp = Math.hypot(((x * 6) % 1) - 0.5, ((y * 4) % 1) - 0.5) < 0.22;
    if (!isLamp) return [70, 76, 84];
    // The bounds enclose one cell, the fourth of the first row, so a single lamp is red and the
    // others are green.
    return x > 0.5 && x < 0.67 && y < 0.25 ? [232, 60, 48] : [84, 180, 92];
  });
const water = () =>
  picture(320, 240, (x, y) => {
    // The edge of the water is a wave between y = 0.43 and 0.67, and it stays within x = 0.08 and
    // 0.92.
    const isWet = y > 0.55 + 0.12 * Math.sin(x * 7) && Math.abs(x - 0.5) < 0.42;
    return isWet ? [96, 132, 150] : y > 0.45 ? [176, 168, 156] : [222, 216, 204];
  });

/** A week of shift changes and pool openings, some emergencies, and one protocol that is still being followed. */
export function demoRuns({ store, clock, uploads, building, people }: Demo): New<StoredRun>[] {
  const [panel, leak] = [uploads.keep(lamps, 'panel.png').url, uploads.keep(water, 'fuga.png').url];
  const protocols = store.table(protocolTable).of(building._id);

  // Each entry of done is one step in order, so there mustn't be more of them than the way has
  // steps: after the last one step is null and can't be read.
  const run = (name: string, executedBy: string, start: number, done: Done[], more: Partial<StoredRun> = {}) => {
    const protocolSnapshot = snapshotOf(protocols.find((protocol) => protocol.name === name)!);
    let step = stepOf(protocolSnapshot, protocolSnapshot.startStepId);
    const executedSteps = done.map(({ way, ...fields }, at) => {
      const { stepId, title, transitions, checklistItems } = step!;
      // Without a label the first transition is taken, which is enough for steps that have just
      // one. At a decision it means the first choice.
      const { label, nextStepId } = transitions.find((each) => each.label === way) ?? transitions[0];
      step = stepOf(protocolSnapshot, nextStepId);
      // Steps are three minutes apart, so a run from 06:02 has them at 06:05 and 06:08. A
      // checklist counts as fully ticked unless the entry says otherwise, because its fields come
      // last.
      return {
        stepId,
        stepTitle: title,
        completedAt: new Date(start + (at + 1) * 3 * MINUTE).toISOString(),
        selectedTransition: { label, nextStepId },
        checkedItems: checklistItems,
        ...fields,
      };
    });
    const startedAt = new Date(start).toISOString();
    // A step that is left over means the run is still open and has no end. The cancelled run also
    // stops halfway, so it passes its own status and endedAt in more, which replace these.
    return {
      propertyId: building._id,
      executedBy,
      protocolSnapshot,
      executedSteps,
      currentStepId: step?.stepId ?? null,
      status: step ? ('IN_PROGRESS' as const) : ('COMPLETED' as const),
      startedAt,
      endedAt: step ? undefined : executedSteps.at(-1)?.completedAt,
      createdAt: startedAt,
      ...more,
    };
  };

  const [byDay, byNight] = [people.guard._id, people.guard2._id];
  const at = (daysAgo: number, time: string) => Date.parse(instantAt(addDays(clock.day(), -daysAgo), time));
  // The index moves with the day, and the night shift takes the next one, so the two shifts of a
  // day never say the same. Seven days ago the day has 7 % 3 = 1 and the night 8 % 3 = 2.
  const NEWS = ['Sin novedades.', 'Queda un paquete de A-3A por entregar.', 'El portón abre lento.'];
  // Three days ago the pool stayed closed, which ends that run after two steps. Its third entry
  // has to go, or there would be no step for it.
  const shifts = [7, 6, 5, 4, 3, 2, 1, 0].flatMap((daysAgo) => [
    run('Cambio de turno', byDay, at(daysAgo, '06:02'), [{}, { textInput: NEWS[daysAgo % 3] }]),
    run('Apertura de la piscina', byDay, at(daysAgo, '07:30'), [
      { photoUrls: [leak] },
      daysAgo === 3 ? { way: 'No, dejar cerrada', notes: 'Se ve verde. Ya avisé al piscinero.' } : {},
      ...(daysAgo === 3 ? [] : [{}]),
    ]),
    run('Cambio de turno', byNight, at(daysAgo, '18:01'), [{}, { textInput: NEWS[(daysAgo + 1) % 3] }]),
  ]);
  const called = at(2, '14:40');
  const events = [
    run('Incendio', byDay, at(4, '20:12'), [
      {},
      { way: 'Falsa alarma', notes: 'Vapor de la ducha en A-4C.' },
      { photoUrls: [panel] },
      { textInput: 'Piso 4, torre A. La alarma se activó con vapor. Estaba la dueña.' },
    ]),
    run('Persona atrapada en el ascensor', byDay, called, [{ notes: 'Era una niña con su abuela.' }, {}], {
      status: 'ABORTED',
      abortReason: 'Cancelado por el guardia',
      endedAt: new Date(called + 8 * MINUTE).toISOString(),
    }),
    run('Corte de luz', byNight, at(1, '21:15'), [
      // An old version of the app stored a photo's address on the phone when it was offline.
      { photoUrls: ['file:///data/user/0/cache/ImagePicker/tablero.jpg', panel] },
      { way: 'No' },
      {},
      { checkedItems: ['Portón', 'Escaleras', 'Bombas de agua'], notes: 'El ascensor de la torre B no subió.' },
      { textInput: '60%' },
    ]),
  ];
  // Today's shifts are made too, whatever the hour. At noon, those of 06:02 and 07:30 stay, and
  // the one of 18:01 is dropped.
  const past = [...shifts, ...events].filter(({ endedAt = '' }) => endedAt < clock.iso());
  // Added after the filter, as it has no end. It began nine minutes ago, so its two steps, at
  // three and six minutes, are already past.
  return [
    ...past,
    run('Fuga de agua', byNight, clock.now() - 9 * MINUTE, [
      { textInput: 'Pasillo del piso 2, torre B' },
      { photoUrls: [leak] },
    ]),
  ];
}
