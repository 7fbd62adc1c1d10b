import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Poll } from '../../../api/assembly';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Button } from '../../../kit/Button';
import { Card } from '../../../kit/Card';
import { Icon } from '../../../kit/Icon';
import { lineLimit } from '../../../kit/letters';
import { getStatusBadge } from '../../../kit/status';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import type { PollStep } from '../usePollSteps';

interface Props {
  poll: Poll;
  busy: boolean;
  onPress: () => void;
  onStep: (step: PollStep) => void;
}

/** A question put to the vote; managers open and close it here. */
export function PollRow({ poll, busy, onPress, onStep }: Props) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  const { title, status, majorityRule } = poll;
  const rule = majorityRule?.description || majorityRule?.legalReference;
  const step = status === 'PENDING' ? 'openPoll' : status === 'OPEN' ? 'closePoll' : undefined;
  return (
    <Card gap={SPACING.md}>
      <Pressable
        role="button"
        aria-label={title}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {title}
          </Text>
          {!!rule && (
            <Text numberOfLines={lineLimit(2)} style={styles.rule}>
              {rule}
            </Text>
          )}
        </View>
        <Icon name="chevron-right" size={20} color={COLORS.textTertiary} />
      </Pressable>
      <View style={styles.foot}>
        <Badge size="small" {...getStatusBadge('poll', status)} />
        {canManage && step && (
          <Button
            title={t(`live.${step}`)}
            accessibilityLabel={`${t(`live.${step}`)}: ${title}`}
            variant={step === 'openPoll' ? 'primary' : 'outline'}
            size="small"
            loading={busy}
            onPress={() => onStep(step)}
          />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.text },
  rule: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
});
