/*
 * Shows one frequent visitor in a list: who it is, what access they have and when they last came.
 * The card keeps no state; it turns the visitor's fields into texts and reports presses through
 * its callbacks. The body, the action button and the menu button are siblings in the card, not
 * nested, so each press reaches one handler. Being active or not decides the colours and what the
 * action button does.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor } from '@/api/frequentVisitors';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Avatar, AVATAR_SIZE } from '@/kit/Avatar';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { relLabel, shortDay } from '../frequentVisitor';
import { compactSchedule } from '../schedule';

interface Props {
  visitor: FrequentVisitor;
  /**
   * Called by a press on the body, and by the button too while the visitor is active.
   */
  onOpen: () => void;
  onMenu: () => void;
  /**
   * Reached only from an inactive visitor's button; an active one's button opens the pass instead.
   */
  onReactivate: () => void;
  /**
   * Shows the spinner on the button. The parent has to set it for this visitor alone, not for the
   * whole list.
   */
  reactivating: boolean;
}

export function FrequentVisitorCard({ visitor, onOpen, onMenu, onReactivate, reactivating }: Props) {
  const { t } = useTranslation('owner');
  // A missing accessCount is shown as 0, and the last access is added only when there is one.
  const { name, document, relationship, isActive, accessType, schedule, validUntil, accessCount, lastAccessAt } =
    visitor;
  const isPermanent = accessType === 'PERMANENT';
  // Used for the visible title and, followed by the name, for the accessibility label, so that a
  // screen reader can tell the same button on different cards apart.
  const action = t(isActive ? 'freqVisitors.viewQr' : 'freqVisitors.reactivate');
  // Two parts "A" and "B" from compactSchedule become "A · B". A permanent pass gives '', and so
  // does a schedule without parts, and the line is then left out. The !! in front of such texts
  // below matters: a bare '' would become a child of a View, where React Native accepts no
  // strings.
  const hours = isPermanent ? '' : compactSchedule(schedule, shortDay).join(' · ');

  return (
    <Card variant="elevated" noPadding>
      <Pressable role="button" onPress={onOpen} style={({ pressed }) => [styles.body, pressed && styles.pressed]}>
        <Avatar name={name} dimmed={!isActive} />
        <View style={styles.texts}>
          <View style={styles.head}>
            <CardHead title={name} subtitle={relLabel(relationship)} lines={2} dimmed={!isActive}>
              <Badge
                size="small"
                variant={isActive ? 'success' : 'neutral'}
                text={t(isActive ? 'common.activeBadge' : 'common.inactiveBadge')}
              />
            </CardHead>
          </View>
          {!!document && <Text style={styles.small}>{t('freqVisitors.documentLabel', { document })}</Text>}
          <View style={styles.access}>
            <Icon
              name={isPermanent ? 'calendar-check' : 'clock'}
              size={16}
              color={isPermanent ? COLORS.success : COLORS.warning}
            />
            <Text style={styles.fact}>
              {t(isPermanent ? 'freqVisitors.accessPermanent' : 'freqVisitors.accessScheduled')}
            </Text>
          </View>
          {!!hours && <Text style={styles.small}>{hours}</Text>}
          {!!validUntil && (
            <Text style={styles.small}>
              {t('freqVisitors.validUntil')} <Text style={styles.strong}>{formatDate(validUntil)}</Text>
            </Text>
          )}
          <Text style={styles.small}>
            {t('common.accessCount', { count: accessCount ?? 0 })}
            {!!lastAccessAt && t('freqVisitors.lastAccessSuffix', { date: formatDate(lastAccessAt) })}
          </Text>
        </View>
      </Pressable>
      <Button
        title={action}
        accessibilityLabel={`${action}: ${name}`}
        variant="secondary"
        size="small"
        loading={reactivating}
        onPress={isActive ? onOpen : onReactivate}
        style={styles.button}
      />
      <IconButton
        icon="ellipsis-vertical"
        variant="ghost"
        accessibilityLabel={t('freqVisitors.moreActionsFor', { name })}
        onPress={onMenu}
        style={styles.menu}
      />
    </Card>
  );
}

/**
 * Side of the square menu button. The heading's right padding is worked out from it, so a wider
 * button also pushes the name and badge further away.
 */
const MENU = 44;
/**
 * The menu lies over the top right corner and takes no room in the layout, which is why head has
 * to keep that corner free. The button's left margin adds up the body's padding, the avatar and
 * the gap, so it starts exactly where the texts start; a change to one of those in body belongs
 * here too.
 */
const styles = StyleSheet.create({
  body: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: SPACING.md,
    padding: SPACING.lg,
    paddingBottom: SPACING.sm,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, gap: SPACING.xs },
  head: { paddingRight: MENU - SPACING.md },
  small: TEXTS.small,
  strong: { fontFamily: FONTS.semiBold, color: COLORS.text },
  access: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, marginTop: SPACING.xs },
  fact: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  button: { alignSelf: 'flex-start', marginLeft: SPACING.lg + AVATAR_SIZE + SPACING.md, marginBottom: SPACING.lg },
  menu: { position: 'absolute', top: SPACING.sm, right: SPACING.xs, width: MENU, height: MENU },
});
