/*
 * Lets the owner type the listing's description or have the server write it from what the form
 * holds. The text that comes back is put into the form like typed text, so it can be edited
 * afterwards and replaces what was there.
 */
import { ActivityIndicator, View } from 'react-native';
import { brokerAPI } from '@/api/broker';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import type { FormPart } from '@/kit/forms/useForm';
import { LabelledHint } from './fields';
import { listingOf, type ListingValues } from './values';

/** The listing's description. The server can write it from the form's other fields. */
export function Description({ form, unitId }: { form: FormPart<ListingValues>; unitId: string }) {
  const { t } = useTranslation('broker');
  const { values, busy } = form;
  // Sends the values of the current render, saved or not, in the form that listingOf gives them.
  const write = useAction(() => brokerAPI.describe(unitId, listingOf(values)), {
    failure: t('form.descFail'),
    // An answer without text counts as a failure: it gets the same message, and the description
    // already in the field is kept.
    done: ({ description }) => {
      if (description) form.set({ description });
      else toast.error(t('form.descFail'));
    },
  });
  // A description of nothing but spaces counts as empty, so the button offers to write one rather
  // than to write it again.
  const title = t(values.description.trim() ? 'form.descRegen' : 'form.descGen');
  return (
    <View style={{ gap: SPACING.md }}>
      <LabelledHint label={t('form.description')}>{t('form.descAiHint')}</LabelledHint>
      <Button
        title={write.busy ? t('form.descGenerating') : title}
        icon={write.busy ? <ActivityIndicator /> : 'sparkles'}
        variant="outline"
        disabled={busy || write.busy}
        onPress={write.run}
      />
      <Input
        {...form.field('description')}
        accessibilityLabel={t('form.description')}
        placeholder={t('form.descPh')}
        multiline
        numberOfLines={5}
      />
    </View>
  );
}
