/*
 * Checks an announcement and turns it into the request. The two belong together: fieldsOf relies
 * on a day and time that check let through, and drops visitors without a name, which check allows
 * just for blank rows.
 */
import type { VisitType } from '@/api/enums';
import type { VisitFields, VisitorFields } from '@/api/visits';
import type { Translate } from '@/i18n/text';
import type { FormErrors } from '@/kit/forms/useForm';
import { panamaToISO } from '@/kit/values/panamaTime';
import { isBlank } from '../visit';

export interface Announcement {
  visitType: VisitType;
  /** As the fields hold them: "2027-03-09" and "14:30", in Panama. */
  day: string;
  time: string;
  note: string;
  visitors: VisitorFields[];
}

export function check({ day, time, visitors }: Announcement, t: Translate<'visits'>): FormErrors<Announcement> {
  // Decides which message the first row gets. If nobody has a name, that row asks for at least one
  // visitor; otherwise a row is asked for its name if something else in it is filled in.
  const isAnybodyNamed = visitors.some(({ name }) => name.trim());
  return {
    day: !day && t('create.dateRequired'),
    time: !/^([01]\d|2[0-3]):[0-5]\d$/.test(time.trim()) && t('create.invalidTime'),
    visitors: visitors.map((visitor, at) => {
      if (at === 0 && !isAnybodyNamed) return { name: t('create.minVisitor') };
      return { name: !visitor.name.trim() && !isBlank(visitor) && t('create.nameRequired') };
    }),
  };
}

/** What the server is sent. Visitors left blank stay out of it. */
export function fieldsOf({ visitType, day, time, note, visitors }: Announcement): VisitFields {
  // The `!` holds after a passed `check`. The time is trimmed here as it is there, so " 14:30"
  // passes both.
  return {
    visitType,
    expectedDate: panamaToISO(day, time.trim())!,
    visitors: visitors.filter(({ name }) => name.trim()),
    ...(note.trim() && { note: note.trim() }),
  };
}
