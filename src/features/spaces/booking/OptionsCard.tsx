/*
 * Offers the choices on whether other people may come along, and renders nothing when none of them
 * applies. What is shown follows from the reading and from two settings of the space, while the
 * answers are written to the shared form. Once the booking is an open event, the same form is
 * handed on to EventForm for the details.
 */
import { StyleSheet, Text } from 'react-native';
import type { Space } from '@/api/spaces';
import { COLORS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import type { Choices, Reading } from './draft';
import { EventForm } from './EventForm';

interface Props {
  form: FormPart<Choices>;
  space: Space;
  reading: Reading;
  isAdmin: boolean;
}

/** Whether others may come: to share the area, or to a class or event. */
export function OptionsCard({ form, space, reading, isAdmin }: Props) {
  const { t } = useTranslation('reservations');
  const { selection, isPartial, isOpenEvent, isRental, asksSpots, spotsMax } = reading;
  // Only an explicit false forbids; a setting that is undefined or null counts as allowed. A
  // partial booking rules out both switches, and an open event also hides the exclusive one.
  const maySayExclusive = !isPartial && !isOpenEvent && !isRental && space.allowPartial !== false;
  const mayBeEvent = !isPartial && space.allowEvents !== false;
  if (!isPartial && !maySayExclusive && !mayBeEvent) return null;

  // Stays falsy outside a partial booking or without a selection, and then the spots field has no
  // help text.
  const capacity = isPartial && selection?.first.capacity;
  // The event switch replaces the onChange from its spread. Turning it on also sets exclusive to
  // false in the same change, because the exclusive switch disappears then and could not be turned
  // off by hand; turning the event off again leaves exclusive false.
  return (
    <Card gap={16}>
      {isPartial && <Text style={styles.warning}>{t('create.options.partialWarn')}</Text>}
      {maySayExclusive && (
        <SwitchRow
          {...form.field('exclusive')}
          label={t('create.options.exclusiveLabel')}
          help={t('create.options.exclusiveHint')}
        />
      )}
      {asksSpots && (
        <Input
          {...form.field('spots')}
          label={t('create.options.spotsLabel')}
          placeholder="1"
          required
          keyboardType="number-pad"
          help={capacity ? t('create.options.spotsRemaining', { remaining: spotsMax, capacity }) : undefined}
        />
      )}
      {mayBeEvent && (
        <SwitchRow
          {...form.field('isOpenEvent')}
          onChange={(isOn) => form.set(isOn ? { isOpenEvent: true, exclusive: false } : { isOpenEvent: false })}
          label={t('create.options.openEventLabel')}
          help={t('create.options.openEventHint')}
        />
      )}
      {isOpenEvent && <EventForm form={form} space={space} places={reading.places} isAdmin={isAdmin} />}
    </Card>
  );
}

const styles = StyleSheet.create({ warning: { ...TYPOGRAPHY.bodySm, color: COLORS.warningLight } });
