/*
 * Lets a manager pick the majority rule of a poll from the presets or choose a rule of their own.
 * The field itself is a button that opens and closes a list of radio rows below it. A choice goes
 * up through `onChange` as a key, and the key that comes back as `value` decides the name on the
 * button and the notice with the preset's legal details. Only the open state lives here.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { MajorityPreset } from '@/api/assembly';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FieldFrame, fieldStyles, useHint, type FieldProps } from '@/kit/fields/FieldFrame';
import { RadioRows } from '@/kit/fields/RadioRows';
import { Icon } from '@/kit/Icon';
import { show } from '@/kit/layout/scrolling';
import { Notice } from '@/kit/Notice';
import { wordFor } from '../assembly';
import { CUSTOM } from './pollForm';

interface Props extends FieldProps<string | null> {
  presets: Record<string, MajorityPreset>;
}

/** Scrolls to the list of rules, which mostly opens below the screen's edge. */
const showRules = (rules: ViewInstance | null) => void (rules && show(rules));

/** The majority that a poll needs. The rules open below the field, each with its article of the law. */
export function MajorityField({ presets, value, onChange, error, disabled, ref }: Props) {
  const { t } = useTranslation('assemblies');
  // Opening mounts the list, and its ref callback `showRules` then scrolls to it. That callback
  // stands outside the component on purpose: React calls a ref function again when its identity
  // changes, so one written inline could scroll on every render. On closing it gets null and does
  // nothing.
  const [isOpen, setOpen] = useState(false);
  const { id, hint } = useHint(error);
  // Stays undefined for a key that `presets` doesn't hold, as while they are empty, and then no
  // notice is drawn. The name falls back to the key itself.
  const chosen = value === null ? undefined : presets[value];
  const name =
    value === null
      ? t('createPoll.selectMajorityRule')
      : value === CUSTOM
        ? t('createPoll.custom')
        : chosen?.label || value;
  // The presets keep the order of their record, and the manager's own rule comes last. It is on
  // offer even when there are no presets.
  const options = [
    ...Object.entries(presets).map(([key, { label, legalReference, percentage }]) => ({
      value: key,
      title: label || key,
      hint: t('createPoll.presetSummary', { legalReference, percentage }),
    })),
    { value: CUSTOM, title: t('createPoll.custom'), hint: t('createPoll.customDescription') },
  ];
  return (
    <View style={styles.parts}>
      <FieldFrame label={t('createPoll.majorityRule')} required error={error} id={id}>
        <Pressable
          ref={ref}
          role="button"
          aria-label={`${t('createPoll.majorityRule')}: ${name}`}
          aria-expanded={isOpen}
          aria-disabled={disabled}
          {...hint}
          disabled={disabled}
          onPress={() => setOpen(!isOpen)}
          style={[
            fieldStyles.box,
            isOpen && fieldStyles.focused,
            !!error && fieldStyles.error,
            disabled && fieldStyles.disabled,
          ]}
        >
          <Icon name="scale" color={COLORS.accent} />
          <Text style={[fieldStyles.value, value === null && fieldStyles.placeholder]}>{name}</Text>
          <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color={COLORS.textSecondary} />
        </Pressable>
      </FieldFrame>
      {isOpen && (
        <RadioRows
          ref={showRules}
          accessibilityLabel={t('createPoll.presetsA11y')}
          options={options}
          value={value}
          disabled={disabled}
          onChange={(key) => {
            onChange(key);
            // Closing takes the rows away, so the notice for the new choice moves up to just below
            // the field.
            setOpen(false);
          }}
        />
      )}
      {chosen && (
        <Notice
          tone="info"
          icon="scale"
          title={chosen.legalReference}
          text={[
            chosen.description,
            t('createPoll.presetDetail', {
              percentage: chosen.percentage,
              basis: wordFor('majorityBasis', chosen.basis),
            }),
          ].join('\n')}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ parts: { gap: SPACING.sm } });
