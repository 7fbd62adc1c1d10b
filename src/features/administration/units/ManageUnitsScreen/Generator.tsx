/*
 * A form that describes units by rules of floors, towers and models and has the server create them
 * in bulk. Entries are checked rule by rule, converted and sent together with an optional building
 * name. After success the rules are reset, the parent reloads its list and a message reports the
 * numbers. Each rule is drawn by a box that works on its own form entry.
 */
import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { unitsAPI } from '@/api/units';
import { SPACING, TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { EntryCard } from '@/kit/forms/EntryCard';
import { useForm, type FormEntry } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { emptyRule, readRule, wrongWith, type Rule } from './rules';

/** Makes a building's units by rules. It keeps its own state: typing must not re-render thousands of listed units. */
export const Generator = memo(function Generator({ onDone }: { onDone: () => Promise<void> }) {
  const { t } = useTranslation('adminUsers');
  // Starts with one empty rule, so that there is a box to fill in at once.
  const form = useForm(
    { building: '', rules: [emptyRule] },
    {
      // Returns one object of errors per rule, in the same order, so that messages land in the
      // right box. A field without a problem keeps its empty value, as translation happens only
      // when wrongWith names a text.
      check: ({ rules }) => ({
        rules: rules.map((rule) => {
          // No error is reported for floorTo: a problem with the range appears at floorFrom.
          const { floorFrom, towers, models } = wrongWith(rule);
          return { floorFrom: floorFrom && t(floorFrom), towers: towers && t(towers), models: models && t(models) };
        }),
      }),
      // A building name of blanks is trimmed to nothing and sent as undefined. The rules are held
      // as typed text and are converted by readRule just before sending.
      send: ({ building, rules }) =>
        unitsAPI.bulkCreate({ building: building.trim() || undefined, rules: rules.map(readRule) }),
      failure: t('units.generateError'),
      done: async ({ created, skipped, total }) => {
        // Only the rules are passed here, as a fresh copy of the empty one.
        form.set({ rules: [{ ...emptyRule }] });
        // Awaited before the message, so that the list has been reloaded by the time the numbers
        // are announced.
        await onDone();
        await showMessage(t('units.generated'), t('units.generatedMessage', { created, skipped, total }));
      },
      leave: false,
    },
  );
  const rules = form.entries('rules');

  return (
    <Card gap={SPACING.lg}>
      <Heading icon="layers">{t('units.bulkTitle')}</Heading>
      <Text style={styles.help}>{t('units.bulkHelp')}</Text>
      <Input
        {...form.field('building')}
        label={t('units.buildingLabel')}
        placeholder={t('units.buildingPlaceholder')}
        autoCapitalize="words"
      />
      {rules.map((rule, at) => (
        <RuleBox key={rule.key} rule={rule} number={at + 1} isOnly={rules.length === 1} />
      ))}
      <Button
        title={t('units.addRule')}
        icon="plus"
        variant="text"
        disabled={form.busy}
        onPress={() => form.add('rules', emptyRule)}
      />
      <Button title={t('units.generate')} fullWidth loading={form.busy} onPress={form.submit} />
    </Card>
  );
});

interface RuleProps {
  rule: FormEntry<Rule>;
  number: number;
  /**
   * The last remaining rule gets no remove label, so the form is not offered a way to end up
   * without rules.
   */
  isOnly: boolean;
}

function RuleBox({ rule, number, isOnly }: RuleProps) {
  const { t } = useTranslation('adminUsers');
  // Takes over what the form provides for a field, except its change handler. The replacement
  // writes the whole rule: typing 5 into floorTo sends the other three values unchanged along with
  // the new floorTo.
  const field = (name: keyof Rule) => {
    const { onChange, ...own } = rule.field(name);
    // An error may concern several fields ("from" is after "to"), so that any change of the rule clears it.
    return { ...own, onChange: (value: string) => rule.set({ ...rule.values, [name]: value }) };
  };
  // Shared by both floor fields. Input is reduced to digits and limited to three characters, so
  // the highest floor that can be typed is 999.
  const floors = { required: true, clean: onlyDigits, keyboardType: 'number-pad', maxLength: 3 } as const;
  // Shared by towers and models. Automatic correction is off because it could turn short codes
  // into words.
  const names = { required: true, autoCapitalize: 'characters', autoCorrect: false } as const;
  return (
    <EntryCard
      entry={rule}
      title={t('units.ruleLabel', { number })}
      removeLabel={isOnly ? undefined : t('units.removeRuleA11y', { number })}
    >
      <FieldRow>
        <Input
          {...field('floorFrom')}
          {...floors}
          label={t('units.floorFromLabel')}
          placeholder={t('units.floorFromPlaceholder')}
        />
        <Input
          {...field('floorTo')}
          {...floors}
          label={t('units.floorToLabel')}
          placeholder={t('units.floorToPlaceholder')}
        />
      </FieldRow>
      <Input
        {...field('towers')}
        {...names}
        label={t('units.towersLabel')}
        placeholder={t('units.towersPlaceholder')}
      />
      <Input
        {...field('models')}
        {...names}
        onNext={undefined}
        label={t('units.modelsLabel')}
        placeholder={t('units.modelsPlaceholder')}
      />
    </EntryCard>
  );
}

const styles = StyleSheet.create({
  help: TEXTS.small,
});
