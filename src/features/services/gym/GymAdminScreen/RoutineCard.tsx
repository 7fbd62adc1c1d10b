/*
 * Draws one routine as a card for the administration: its title and status, a line with group and
 * step count, and the buttons to preview, publish or remove it. The card keeps no state of its
 * own. Presses go out through the callbacks, and what is under way comes back in as props, so the
 * parent decides what happens and when the buttons work again.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { GymRoutine } from '@/api/gym';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { lineLimit } from '@/kit/layout/letters';
import { RemoveButton } from '@/kit/RemoveButton';
import { textOr } from '@/kit/values/labels';
import { stepCountOf } from '../routine';

interface Props {
  routine: GymRoutine;
  /**
   * Shows the publish button as loading. It doesn't disable anything by itself; that is left to
   * busy.
   */
  isPublishing: boolean;
  /**
   * Disables publishing and removing, while the preview stays usable.
   */
  busy: boolean;
  onOpen: () => void;
  /**
   * Called for publishing and for unpublishing alike, without saying which: the handler has to
   * tell from the routine's status.
   */
  onPublish: () => void;
  onRemove: () => void;
}

export function RoutineCard({ routine, isPublishing, busy, onOpen, onPublish, onRemove }: Props) {
  const { t } = useTranslation('gym');
  const { title: name, group, status } = routine;
  // Every status but 'PUBLISHED' counts as a draft here, in the badge as well as in the button,
  // which then offers to publish.
  const isPublished = status === 'PUBLISHED';
  return (
    <Card gap={SPACING.sm}>
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {name}
          </Text>
          <Text style={styles.small}>
            {[textOr(`gym:groups.${group}`, group), stepCountOf(routine, t)].join(' · ')}
          </Text>
        </View>
        <Badge
          size="small"
          variant={isPublished ? 'success' : 'neutral'}
          text={t(`admin.status.${isPublished ? 'PUBLISHED' : 'DRAFT'}`)}
        />
      </View>
      <View style={styles.actions}>
        <Button
          title={t('admin.preview')}
          accessibilityLabel={t('admin.previewA11y', { name })}
          icon="eye"
          variant="text"
          size="small"
          onPress={onOpen}
        />
        <Button
          title={t(isPublished ? 'admin.unpublish' : 'admin.publish')}
          accessibilityHint={name}
          variant={isPublished ? 'outline' : 'secondary'}
          size="small"
          loading={isPublishing}
          disabled={busy}
          onPress={onPublish}
        />
        <RemoveButton
          accessibilityLabel={t('admin.removeRoutineA11y', { name })}
          disabled={busy}
          onPress={onRemove}
          style={styles.remove}
        />
      </View>
    </Card>
  );
}

/**
 * The texts take the width that the badge leaves. The automatic left margin pushes the remove
 * button to the far end of its line, also after the row has wrapped.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.sm },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  small: TEXTS.small,
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm, marginLeft: -SPACING.md },
  remove: { marginLeft: 'auto' },
});
