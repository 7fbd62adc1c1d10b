/*
 * Holds the values of the form for a new assembly and the pure functions that judge and translate
 * them. `emptyAssembly` gives the starting values, `checkAssembly` finds what is wrong, and
 * `fieldsOf` turns a form that passed into numbers, one moment in time and trimmed texts.
 * `pointsOf` decides which agenda points count, and the check and the sending both go through it,
 * so they can't disagree.
 */
import type { AssemblyFields, QuorumType } from '@/api/assembly';
import type { AssemblyType } from '@/api/enums';
import type { FilePart } from '@/api/multipart';
import type { Translate } from '@/i18n/text';
import type { FormErrors } from '@/kit/forms/useForm';
import { toDateKey } from '@/kit/values/dateKey';
import { panamaToISO } from '@/kit/values/panamaTime';

const DAY = 86_400_000;
/** The law wants an assembly to be called this many days ahead. */
const NOTICE = 5;

interface Point {
  title: string;
  description: string;
  doc: readonly FilePart[];
}
/**
 * One object shared by the forms and points that start from it: copy it with a spread, since a
 * change in place would show up in later forms.
 */
export const emptyPoint: Point = { title: '', description: '', doc: [] };

/** The form's values: numbers as texts, day and time in Panama. */
export interface AssemblyForm {
  title: string;
  description: string;
  type: AssemblyType;
  day: string;
  time: string;
  streamUrl: string;
  convocation: readonly FilePart[];
  agenda: Point[];
  quorumType: QuorumType;
  quorumFirst: string;
  quorumSecond: string;
  wait: string;
  onlyUpToDate: boolean;
  allowProxies: boolean;
  allowExternalProxies: boolean;
  maxProxies: string;
}

export function emptyAssembly(today = new Date()): AssemblyForm {
  // The Date constructor carries days past the month's end: 28 December plus 7 becomes 4 January.
  const inAWeek = new Date(today.getFullYear(), today.getMonth(), today.getDate() + 7);
  return {
    title: '',
    description: '',
    type: 'ORDINARY',
    day: toDateKey(inAWeek),
    time: '19:00',
    streamUrl: '',
    convocation: [],
    agenda: [emptyPoint],
    quorumType: 'OWNERS',
    quorumFirst: '50',
    quorumSecond: '20',
    wait: '60',
    onlyUpToDate: true,
    allowProxies: true,
    allowExternalProxies: true,
    maxProxies: '',
  };
}

/**
 * Takes digits only, so '', '5.5' and '-5' fail before they are turned into a number. Blanks
 * around it and leading zeros are fine: ' 007 ' counts as 7. Both limits are included.
 */
function isIntInRange(text: string, min: number, max = Infinity): boolean {
  const isWhole = /^\d+$/.test(text.trim());
  return isWhole && Number(text) >= min && Number(text) <= max;
}

const isFilled = ({ title }: Point) => !!title.trim();

/** The points that are sent: those with a title. */
export const pointsOf = ({ agenda }: AssemblyForm) => agenda.filter(isFilled);

/** Whether the assembly is called later than the law wants. */
export function isShortNotice({ day, time }: AssemblyForm, now = Date.now()): boolean {
  // Without a valid day and time this is NaN, which fails both comparisons and so gives false.
  // Three days ahead are 259,200,000 ms, under the limit of 432,000,000.
  const ahead = Date.parse(panamaToISO(day, time) ?? '') - now;
  return ahead > 0 && ahead < NOTICE * DAY;
}

/**
 * Leaves out choices and values with defaults, such as the quorum: only typed texts and picked
 * files count as work that could be lost.
 */
export const isBegun = ({ title, description, streamUrl, convocation, agenda }: AssemblyForm) =>
  [title, description, streamUrl].some((text) => text.trim()) ||
  convocation.length > 0 ||
  agenda.some((point) => isFilled(point) || point.description.trim() || point.doc.length > 0);

export function checkAssembly(form: AssemblyForm, t: Translate<'assemblies'>): FormErrors<AssemblyForm> {
  // Day and time make one moment, so a missing time is also reported under `day`.
  const moment = panamaToISO(form.day, form.time);
  return {
    title: !form.title.trim() && t('createAssembly.errTitleRequired'),
    day: !moment
      ? t('createAssembly.errDateRequired')
      : Date.parse(moment) <= Date.now() && t('createAssembly.errFutureDate'),
    agenda: !pointsOf(form).length && t('createAssembly.errAgendaRequired'),
    quorumFirst: !isIntInRange(form.quorumFirst, 1, 100) && t('createAssembly.errQuorumFirst'),
    quorumSecond: !isIntInRange(form.quorumSecond, 1, 100) && t('createAssembly.errQuorumSecond'),
    wait: !isIntInRange(form.wait, 1) && t('createAssembly.errWaitTime'),
    maxProxies:
      form.allowProxies &&
      !!form.maxProxies.trim() &&
      !isIntInRange(form.maxProxies, 1) &&
      t('createAssembly.errMaxProxies'),
  };
}

/** What the server is sent of a form without errors. */
export function fieldsOf(form: AssemblyForm): AssemblyFields {
  const { type, day, time, quorumType, onlyUpToDate, allowProxies } = form;
  // A blank text becomes undefined instead of an empty string.
  const filled = (text: string) => text.trim() || undefined;
  // Relies on `checkAssembly` having passed: the moment is taken to exist and the numbers to be
  // whole. Points are numbered after the untitled ones are dropped, so the order has no gaps. An
  // empty `maxProxies` gives 0, which `||` turns into null, meaning no limit is sent.
  return {
    title: form.title.trim(),
    description: filled(form.description),
    type,
    scheduledDate: panamaToISO(day, time)!,
    streamUrl: filled(form.streamUrl),
    agenda: pointsOf(form).map(({ title, description }, at) => ({
      order: at + 1,
      title: title.trim(),
      description: filled(description),
    })),
    rules: {
      quorumType,
      quorumFirstCall: Number(form.quorumFirst),
      quorumSecondCall: Number(form.quorumSecond),
      quorumWaitMinutes: Number(form.wait),
      onlyUpToDateCanVote: onlyUpToDate,
      onlyUpToDateCountForQuorum: onlyUpToDate,
      allowProxies,
      allowExternalProxies: allowProxies && form.allowExternalProxies,
      maxProxiesPerPerson: (allowProxies && Number(form.maxProxies)) || null,
    },
  };
}
