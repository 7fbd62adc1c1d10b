/*
 * Draws one building as a card: its state, contact details, an active switch and buttons for its
 * administrators, editing and deletion. It holds no state and sends nothing; presses go out
 * through the callbacks, and the outcome returns as a new `property` and two busy flags. The
 * details run through `Detail`, which drops those without a text. The switch and the buttons have
 * the building's name in their spoken labels, because the same controls are repeated from card to
 * card.
 */
import { StyleSheet, View } from 'react-native';
import type { Property } from '@/api/records';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';

/**
 * The two flags are separate, so that saving the switch and deleting the building show at their
 * own control.
 */
interface Props {
  property: Property;
  /** Its switch is being saved. */
  switching: boolean;
  removing: boolean;
  /**
   * Carries no value: the caller works out the new state from the `property` it passed in.
   */
  onToggle: () => void;
  onRemove: () => void;
  onOpenAdmins: () => void;
  onEdit: () => void;
}

export function PropertyCard({ property, switching, removing, onToggle, onRemove, onOpenAdmins, onEdit }: Props) {
  const { t } = useTranslation('superadmin');
  // A missing `isActive` counts as inactive, for badge and switch alike. City and country are
  // joined without the empty ones: "Colón" without a country stays "Colón", with no stray comma,
  // and neither of them gives "", which `Detail` leaves out.
  const { name, isActive = false, address, city, country, phone, email } = property;
  return (
    <Card gap={SPACING.md} style={styles.card}>
      <View>
        <CardHead title={name} lines={2}>
          <Badge
            size="small"
            variant={isActive ? 'success' : 'neutral'}
            text={t(isActive ? 'manageProperties.statusActive' : 'manageProperties.statusInactive')}
          />
        </CardHead>
      </View>
      <View style={styles.details}>
        <Detail icon="map-pin" label={t('manageProperties.metaAddress')}>
          {address}
        </Detail>
        <Detail icon="building-2" label={t('manageProperties.metaCity')}>
          {[city, country].filter(Boolean).join(', ')}
        </Detail>
        <Detail icon="phone" label={t('manageProperties.metaPhone')}>
          {phone}
        </Detail>
        <Detail icon="mail" label={t('manageProperties.metaEmail')} lines={1}>
          {email}
        </Detail>
      </View>
      <View style={styles.line}>
        <SwitchRow
          label={t('manageProperties.activeSwitch')}
          accessibilityLabel={t('manageProperties.activeSwitchA11y', { name })}
          value={isActive}
          busy={switching}
          onChange={onToggle}
        />
      </View>
      <ButtonRow
        buttons={[
          {
            title: t('manageProperties.actionAdmins'),
            accessibilityLabel: t('manageProperties.adminsA11y', { name }),
            icon: 'users',
            size: 'small',
            onPress: onOpenAdmins,
          },
          {
            title: t('manageProperties.actionEdit'),
            accessibilityLabel: t('manageProperties.editA11y', { name }),
            icon: 'pencil',
            size: 'small',
            variant: 'outline',
            onPress: onEdit,
          },
        ]}
      />
      <View style={[styles.line, styles.end]}>
        <Button
          title={t('manageProperties.deleteAction')}
          accessibilityLabel={t('manageProperties.deleteA11y', { name })}
          icon="trash"
          size="small"
          variant="danger"
          loading={removing}
          onPress={onRemove}
          style={styles.remove}
        />
      </View>
    </Card>
  );
}

interface DetailProps {
  icon: IconName;
  /** What the icon means, for screen readers. */
  label: string;
  /**
   * Left undefined except for the e-mail address, which is held to one line.
   */
  lines?: number;
  children?: string;
}

/**
 * The `!!` matters: with `children &&` alone an empty string would be returned as it is, and React
 * Native wants strings inside a Text. `accessible` makes icon and text one element, so the label
 * has to contain the text as well.
 */
const Detail = ({ icon, label, lines, children }: DetailProps) =>
  !!children && (
    <View accessible role="group" aria-label={`${label}: ${children}`}>
      <IconLine icon={icon} lines={lines}>
        {children}
      </IconLine>
    </View>
  );

/**
 * `line` draws the separator above both the switch and the delete button; `end` is added for the
 * latter alone.
 */
const styles = StyleSheet.create({
  // As high as its neighbours; `details` grows, so that the buttons of a row are level.
  card: { flexGrow: 1 },
  details: { flexGrow: 1, gap: SPACING.sm },
  line: { paddingTop: SPACING.sm, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: COLORS.border },
  end: { alignItems: 'flex-end' },
  remove: { marginRight: -SPACING.lg, marginBottom: -SPACING.sm }, // its text ends level with the card's
});
