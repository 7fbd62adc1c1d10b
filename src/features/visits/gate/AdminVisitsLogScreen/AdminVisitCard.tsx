/*
 * Draws one visit in the building's log: who comes, where to, when they are expected, whether they
 * have arrived, and who registered them. The card works out the place and the plate itself and
 * leaves the arrival and the people to two helpers. A visit with several visitors is treated
 * differently from one with a single visitor, both for the plate and for the arrivals. Missing
 * names and units are replaced by fallback texts.
 */
import { fullNameOf, recordOf } from '@/api/refs';
import type { Visit, Visitor } from '@/api/visits';
import { SPACING } from '@/config/theme';
import { formatMoment, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { getStatusBadge, getVisitTypeLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { namesOf } from '../../visit';

export function AdminVisitCard({ visit }: { visit: Visit }) {
  const { t } = useTranslation('adminUsers');
  const visitors = visit.visitors ?? [];
  const names = namesOf(visitors);
  // A visit to the administration shows no unit, even if the record has one. Elsewhere an empty
  // unit label falls through to the fallback.
  const place = visit.forAdministration
    ? t('visitsLog.forAdministration')
    : formatUnit(recordOf(visit.unitId)) || t('visitsLog.unitFallback');
  // With two or more visitors a single plate could not be matched to a person, so it is left out
  // here and Arrivals writes each one's plate beside the name. For one visitor, the plate of the
  // visit wins over the visitor's own.
  const plate = visitors.length > 1 ? '' : visit.plate || visitors[0]?.plate;

  return (
    <Card gap={SPACING.xs}>
      <CardHead title={names || t('visitsLog.visitorFallback')}>
        {!!visit.frequentVisitorId && <Badge text={t('visitsLog.frequentBadge')} variant="accent" size="small" />}
        <Badge {...getStatusBadge('visit', visit.status)} size="small" />
      </CardHead>
      <IconLine icon="map-pin">{`${place} · ${getVisitTypeLabel(visit.visitType)}`}</IconLine>
      <IconLine icon="clock">{t('visitsLog.expected', { date: formatMoment(visit.expectedDate, 'numeric') })}</IconLine>
      {!!plate && <IconLine icon="car">{t('visitsLog.plateShort', { plate })}</IconLine>}
      <Arrivals visit={visit} visitors={visitors} />
      <IconLine icon="users">
        <People visit={visit} />
      </IconLine>
      {!!visit.note && (
        <IconLine icon="sticky-note" lines={3}>
          {t('visitsLog.note', { note: visit.note })}
        </IconLine>
      )}
    </Card>
  );
}

/**
 * A group gets one line per visitor, a single visitor one line for the whole visit.
 */
function Arrivals({ visit: { checkedInAt, checkedInBy }, visitors }: { visit: Visit; visitors: Visitor[] }) {
  const { t } = useTranslation('adminUsers');
  if (visitors.length > 1) {
    // Until the visit is checked in or someone has arrived, a group adds no lines. After that
    // everybody is listed: if one of three has arrived, one line shows the arrival and two are
    // pending.
    if (!checkedInAt && !visitors.some(({ arrived }) => arrived)) return null;
    return visitors.map(({ name, plate, arrived, arrivedAt }, position) => {
      const arrival = arrived
        ? t('visitsLog.arrivedAt', { time: formatTime(arrivedAt) }).trim()
        : t('visitsLog.arrivalPending');
      return (
        <IconLine key={position} icon={arrived ? 'user-check' : 'clock'} tone={arrived ? 'success' : undefined}>
          {`${name} — ${arrival}${plate ? ` · ${t('visitsLog.plateShort', { plate })}` : ''}`}
        </IconLine>
      );
    });
  }
  if (!checkedInAt) return null;
  // The name decides the text: without a known guard, the wording that names nobody is used.
  const name = fullNameOf(checkedInBy);
  return (
    <IconLine icon="user-check" tone="success">
      {t(name ? 'visitsLog.checkedInBy' : 'visitsLog.checkedIn', { date: formatMoment(checkedInAt, 'numeric'), name })}
    </IconLine>
  );
}

/** Who is visited, and who registered the visit. */
function People({ visit }: { visit: Visit }) {
  const { t } = useTranslation('adminUsers');
  const creator = fullNameOf(visit.createdBy);
  const host = fullNameOf(visit.userId) || t('visitsLog.hostFallback');
  // Names both the person visited and whoever registered the visit, with a fallback if the latter
  // is unknown.
  const both = (name: string) =>
    t('visitsLog.hostAndCreator', { host: name, creator: creator || t('visitsLog.hostFallback') });

  // The administration comes before the missing residents, and both come before the host. Only an
  // ordinary visit with an unknown creator is shortened to the host alone.
  if (visit.forAdministration) return both(t('visitsLog.forAdministration'));
  if (visit.noResidents) return both(t('visitsLog.noResident'));
  return creator ? both(host) : t('visitsLog.host', { name: host });
}
