/*
 * Draws the form for handing over a parcel and keeps no state of its own. The parcel and
 * `onChange` go to `useHandOver`, which returns the form, the members of the unit and the current
 * choice. The button and the "done" key of the name field both submit that form.
 */
import { StyleSheet, Text } from 'react-native';
import type { Package } from '@/api/packages';
import { fullNameOf, idOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { RadioRows } from '@/kit/fields/RadioRows';
import { ErrorBanner } from '@/kit/loading/states';
import { OTHER, useHandOver } from './useHandOver';

interface Props {
  parcel: Package;
  /** Called with the parcel as the server has it now. */
  onChange: (parcel: Package) => void;
}

/** Who takes the parcel: somebody of the unit, or another person by name. */
export function HandOver({ parcel, onChange }: Props) {
  const { t } = useTranslation('packages');
  // `choice` is set after the props of the field `chosen` and so replaces its value. The same
  // `choice` decides whether the name is asked for, which keeps the marked row and the name field
  // in step.
  const { form, members, options, choice } = useHandOver(parcel, onChange);
  // Only adds a hint to the row of the person the parcel is meant for; it doesn't select that row.
  const recipientId = idOf(parcel.recipientId);
  // The row for another person doesn't depend on `options`, so it is there even while the members
  // load or after that has failed. The loading text is for the first load only.
  return (
    <Card title={t('detail.deliverTitle')} gap={SPACING.lg}>
      {members.loading && !members.loaded && <Text style={styles.text}>{t('detail.loadingMembers')}</Text>}
      {members.error && (
        <ErrorBanner
          message={t('detail.deliverMembersError')}
          error={members.error}
          retrying={members.loading}
          onRetry={members.reload}
        />
      )}
      <RadioRows
        {...form.field('chosen')}
        value={choice}
        accessibilityLabel={t('detail.deliverTitle')}
        options={[
          ...options.map((person) => ({
            value: person._id,
            title: fullNameOf(person),
            hint: person._id === recipientId ? t('detail.intendedRecipient') : undefined,
          })),
          { value: OTHER, title: t('detail.deliverOther') },
        ]}
      />
      {choice === OTHER && (
        <Input
          {...form.field('name')}
          {...FIELDS.fullName}
          label={t('detail.deliverOtherName')}
          placeholder={t('detail.deliverOtherPlaceholder')}
          required
          maxLength={120}
          enterKeyHint="done"
          onSubmitEditing={form.submit}
        />
      )}
      <Button
        title={t('detail.deliver')}
        icon="circle-check"
        size="large"
        fullWidth
        loading={form.busy}
        onPress={form.submit}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
