/*
 * Shows one resident of a unit as a card with a status badge and a single action that fits their
 * status. The status comes from two flags of the record and picks a matching pair of badge and
 * button, so the two cannot disagree. The card keeps no state: the parent supplies the callbacks
 * and says when an action is running.
 */
import { StyleSheet, Text } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { UnitResident } from '@/api/residents';
import { COLORS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { PersonCard } from './PersonCard';

export type Standing = 'PENDING' | 'ACTIVE' | 'INACTIVE';
/**
 * Pending acceptance wins over the active flag. A record with isActive true and pendingAcceptance
 * true is PENDING, so it gets the invitation button and counts as pending in the screen's filters
 * too.
 */
export const standingOf = ({ pendingAcceptance, isActive }: UnitResident): Standing =>
  pendingAcceptance ? 'PENDING' : isActive ? 'ACTIVE' : 'INACTIVE';

interface Props {
  resident: UnitResident;
  /** While one of the actions below runs for this resident. */
  busy: boolean;
  onOpen: () => void;
  onInvite: () => void;
  onDeactivate: () => void;
  onReactivate: () => void;
}

export function ResidentCard({ resident, busy, onOpen, onInvite, onDeactivate, onReactivate }: Props) {
  const { t } = useTranslation('owner');
  const name = fullNameOf(resident);
  // Keyed by Standing, so a new standing without an entry here fails the type check at the lookup
  // below. The pending button leaves its spoken label undefined, whereas the other two put the
  // resident's name in theirs.
  const looks = {
    PENDING: {
      badge: <Badge size="small" variant="warning" text={t('manageResidents.pendingBadge')} />,
      button: { title: t('manageResidents.sendWhatsApp'), spoken: undefined, onPress: onInvite },
    },
    ACTIVE: {
      badge: <Badge size="small" variant="success" text={t('common.activeBadge')} />,
      button: {
        title: t('manageResidents.deactivate'),
        spoken: t('manageResidents.deactivateA11y', { name }),
        onPress: onDeactivate,
      },
    },
    INACTIVE: {
      badge: <Badge size="small" variant="neutral" text={t('common.inactiveBadge')} />,
      button: {
        title: t('manageResidents.reactivate'),
        spoken: t('manageResidents.reactivateA11y', { name }),
        onPress: onReactivate,
      },
    },
  };
  const standing = standingOf(resident);
  const { badge, button } = looks[standing];
  // A pending resident can't be opened for editing and gets a hint instead. Dimming is separate:
  // it follows isActive alone.
  const isPending = standing === 'PENDING';
  return (
    <PersonCard
      person={resident}
      badge={badge}
      dimmed={!resident.isActive}
      open={isPending ? undefined : { label: t('manageResidents.editA11y', { name }), onPress: onOpen }}
      noEmail={t('manageResidents.noEmail')}
    >
      {isPending && <Text style={styles.hint}>{t('manageResidents.pendingHint')}</Text>}
      <Button
        title={button.title}
        accessibilityLabel={button.spoken}
        variant="outline"
        size="small"
        fullWidth
        loading={busy}
        onPress={button.onPress}
      />
    </PersonCard>
  );
}

const styles = StyleSheet.create({ hint: { ...TYPOGRAPHY.bodySm, fontStyle: 'italic', color: COLORS.warning } });
