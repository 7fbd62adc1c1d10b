/*
 * Draws a card with two controlled choices: a folding list for the audience and a row of two
 * buttons for the priority. The chosen values live in the parent: a press goes out through the
 * callbacks and returns as new props, which redraw the header, the list and the buttons. The one
 * thing kept here is whether the list is unfolded. The disabled flag overrules that, so the list
 * can't stay open once choosing has ended.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { MessagePriority, TargetAudience } from '@/api/enums';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { RadioRows } from '@/kit/fields/RadioRows';
import { radiosOf } from '@/kit/fields/radios';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';

/** The guards have no entry of their own: a notice that also hangs in the building is never for them alone. */
const AUDIENCES = ['OWNERS_RESIDENTS', 'ALL', 'OWNERS', 'RESIDENTS'] as const satisfies readonly TargetAudience[];
/**
 * Derived from the list above, so a value added there is accepted by the props at once. It also
 * needs a text under `comunicado.audience`, because the keys are put together from the value.
 */
export type NoticeAudience = (typeof AUDIENCES)[number];
/**
 * Drawn from left to right in this order. The buttons below tell only URGENT apart, so a third
 * value would get the normal wording and accent colour until that branch is extended.
 */
const PRIORITIES = ['NORMAL', 'URGENT'] as const;

interface Props {
  audience: NoticeAudience;
  onAudience: (audience: NoticeAudience) => void;
  priority: MessagePriority;
  onPriority: (priority: MessagePriority) => void;
  /** Set once the notice is published. */
  disabled: boolean;
}

/** Chooses who receives the notice, and its priority. */
export function Recipients({ audience, onAudience, priority, onPriority, disabled }: Props) {
  const { t } = useTranslation('adminOps');
  // Not reset when `disabled` arrives. What is drawn tests both flags instead, which folds an open
  // list without an effect.
  const [isOpen, setOpen] = useState(false);
  const radio = radiosOf(PRIORITIES, { value: priority, onChange: onPriority, disabled });
  const chosen = t(`comunicado.audience.${audience}`);
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Heading>{t('comunicado.recipients')}</Heading>
      <Pressable
        role="button"
        aria-label={`${t('comunicado.recipients')}: ${chosen}`}
        aria-expanded={isOpen && !disabled}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => setOpen(!isOpen)}
        style={[styles.row, disabled && styles.off]}
      >
        <Text style={styles.chosen}>{chosen}</Text>
        <Icon name={isOpen && !disabled ? 'chevron-up' : 'chevron-down'} color={COLORS.textSecondary} />
      </Pressable>
      {isOpen && !disabled && (
        <RadioRows
          accessibilityLabel={t('comunicado.recipients')}
          options={AUDIENCES.map((value) => ({ value, title: t(`comunicado.audience.${value}`) }))}
          value={audience}
          onChange={(next) => {
            // Reports the choice first, then folds the list; the header shows the new audience
            // when the parent passes it back.
            onAudience(next);
            setOpen(false);
          }}
        />
      )}
      <View role="radiogroup" aria-label={t('comunicado.priorityLabel')} style={styles.priorities}>
        {PRIORITIES.map((value) => {
          const isUrgent = value === 'URGENT';
          // One colour serves border, filling and text. A checked URGENT button is filled with the
          // error colour under inverse text; unchecked, it has just the border and the words in
          // that colour.
          const color = isUrgent ? COLORS.error : COLORS.accent;
          const checked = priority === value;
          return (
            <Pressable
              key={value}
              {...radio(value)}
              style={[
                styles.priority,
                { borderColor: color },
                checked && { backgroundColor: color },
                disabled && styles.off,
              ]}
            >
              <Text style={[styles.priorityText, { color: checked ? COLORS.textInverse : color }]}>
                {isUrgent ? t('comunicado.priorityUrgent') : t('comunicado.priorityNormal')}
              </Text>
            </Pressable>
          );
        })}
      </View>
      <IconLine icon="calendar">{t('comunicado.calendarAutoHint')}</IconLine>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
    borderWidth: 1,
    borderColor: COLORS.border,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.inputBackground,
  },
  chosen: { ...TEXTS.plain, flex: 1 },
  off: { opacity: 0.5 },
  priorities: { flexDirection: 'row', gap: SPACING.md },
  priority: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: RADIUS.md,
  },
  priorityText: { ...TYPOGRAPHY.button, fontFamily: FONTS.semiBold },
});
