/*
 * Shows the personal part of the frequent visitor form: name, document, phone, relationship and
 * note. It keeps no state, since `field` supplies each input with what ties it to the form under
 * that key. What is added here is labels, placeholders and typing behaviour.
 */
import { useTranslation } from '@/i18n/text';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import type { FormPart } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { RELATIONSHIP_KEYS, relLabel } from '../frequentVisitor';
import { NoteField } from '../NoteField';
import type { Form } from './frequentVisitorForm';

/** Who a frequent visitor is. */
export function PersonFields({ form: { field } }: { form: FormPart<Form> }) {
  // The order of props matters below: what stands after a spread wins over it, so FIELDS.phone may
  // override what field('phone') gives, and the labels override both. The relationship chips store
  // the keys of RELATIONSHIP_KEYS and only show their translated labels, so a new relationship is
  // added in that table and not here.
  const { t } = useTranslation('owner');
  return (
    <Fields>
      <Heading>{t('createFrequentVisitor.visitorInfo')}</Heading>
      <Input
        {...field('name')}
        label={t('createFrequentVisitor.fullName')}
        placeholder={t('createFrequentVisitor.fullNamePlaceholder')}
        required
        autoCapitalize="words"
        autoCorrect={false}
      />
      <Input
        {...field('document')}
        label={t('createFrequentVisitor.document')}
        placeholder={t('createFrequentVisitor.documentPlaceholder')}
        autoCapitalize="characters"
        autoCorrect={false}
      />
      <Input
        {...field('phone')}
        {...FIELDS.phone}
        label={t('createFrequentVisitor.phone')}
        placeholder={t('createFrequentVisitor.phonePlaceholder')}
      />

      <ChoiceChips
        {...field('relationship')}
        clearable
        label={t('createFrequentVisitor.relationship')}
        options={Object.keys(RELATIONSHIP_KEYS).map((value) => ({ value, label: relLabel(value) }))}
      />
      <NoteField
        {...field('note')}
        counted
        label={t('createFrequentVisitor.note')}
        placeholder={t('createFrequentVisitor.notePlaceholder')}
      />
    </Fields>
  );
}
