/*
 * Draws one administrator as a card with status, contact details, a supervisor switch and a button
 * for removal. It keeps no state: the switch shows `isSupervisor` as the record has it, so the
 * caller must update the record for it to move. `nameOf` gives the name for the title and for the
 * labels of both controls, which tell the cards apart for a screen reader.
 */
import { StyleSheet, View } from 'react-native';
import type { User } from '@/api/records';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { IconLine } from '@/kit/IconLine';
import { getStatusMeta } from '@/kit/values/status';
import { nameOf } from '../administrators';

/**
 * This screen's own wording for three statuses; the values are the last part of `propertyAdmins.`
 * text keys.
 */
const STATUS_TEXTS = { APPROVED: 'statusActive', PENDING: 'statusPending', REJECTED: 'statusRejected' } as const;

interface Props {
  administrator: User;
  /** The building's name. */
  property: string;
  /** The switch is being saved. */
  switching: boolean;
  removing: boolean;
  /**
   * Passes on the wanted state, true to grant and false to withdraw.
   */
  onSupervisor: (isSupervisor: boolean) => void;
  onRemove: () => void;
}

export function AdminCard({ administrator, property, switching, removing, onSupervisor, onRemove }: Props) {
  const { t } = useTranslation('superadmin');
  const { email, phone, status, isSupervisor = false } = administrator;
  const name = nameOf(administrator);
  const { variant, label } = getStatusMeta('membership', status);
  // The cast is for the type checker alone: another status gives undefined at runtime, and the
  // badge then takes the general `label`. PENDING gives 'statusPending' and so the text
  // `propertyAdmins.statusPending`. The variant comes from `getStatusMeta` either way.
  const statusText = STATUS_TEXTS[status as keyof typeof STATUS_TEXTS];
  return (
    <Card gap={SPACING.sm} style={styles.card}>
      <View>
        <CardHead title={name} lines={2}>
          <Badge size="small" variant={variant} text={statusText ? t(`propertyAdmins.${statusText}`) : label} />
        </CardHead>
      </View>
      <View style={styles.details}>
        <IconLine icon="mail" lines={1}>
          {email}
        </IconLine>
        <IconLine icon="phone">{phone}</IconLine>
      </View>
      <View style={styles.supervisor}>
        <SwitchRow
          label={t('propertyAdmins.supervisorLabel')}
          accessibilityLabel={t('propertyAdmins.supervisorA11y', { name })}
          help={t('propertyAdmins.supervisorHint')}
          value={isSupervisor}
          disabled={switching}
          onChange={onSupervisor}
        />
      </View>
      <Button
        title={t('propertyAdmins.remove')}
        accessibilityLabel={t('propertyAdmins.removeA11y', { name, property })}
        icon="user-minus"
        size="small"
        variant="danger"
        loading={removing}
        onPress={onRemove}
        style={styles.remove}
      />
    </Card>
  );
}

/**
 * `details` takes the spare height of a stretched card, which keeps the switch and the button at
 * its bottom.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1 },
  details: { flexGrow: 1, gap: SPACING.xs },
  supervisor: { paddingTop: SPACING.sm, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: COLORS.border },
  remove: { alignSelf: 'flex-end', marginRight: -SPACING.lg, marginBottom: -SPACING.sm }, // its text ends level with the card's
});
