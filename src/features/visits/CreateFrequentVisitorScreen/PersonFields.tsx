import { StyleSheet, View } from 'react-native';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { FieldLabel } from '../../../kit/FieldFrame';
import { ChoiceChip } from '../../../kit/FilterChips';
import { Heading } from '../../../kit/Heading';
import { Input } from '../../../kit/Input';
import type { FormPart } from '../../../kit/useForm';
import { RELATIONSHIP_KEYS, relLabel } from '../frequentVisitor';
import { NoteField } from '../NoteField';
import type { Form } from './frequentVisitorForm';

/** Who a frequent visitor is. */
export function PersonFields({ form: { field, values, set } }: { form: FormPart<Form> }) {
  const { t } = useTranslation('owner');
  return (
    <View>
      <Heading style={styles.title}>{t('createFrequentVisitor.visitorInfo')}</Heading>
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
        label={t('createFrequentVisitor.phone')}
        placeholder={t('createFrequentVisitor.phonePlaceholder')}
        keyboardType="phone-pad"
        autoComplete="tel"
        textContentType="telephoneNumber"
      />

      <FieldLabel label={t('createFrequentVisitor.relationship')} />
      <View role="radiogroup" aria-label={t('createFrequentVisitor.relationship')} style={styles.chips}>
        {Object.keys(RELATIONSHIP_KEYS).map((stored) => {
          const selected = stored === values.relationship;
          return (
            <ChoiceChip
              key={stored}
              role="radio"
              label={relLabel(stored)}
              selected={selected}
              onPress={() => set({ relationship: selected ? '' : stored })}
            />
          );
        })}
      </View>

      <NoteField
        {...field('note')}
        counted
        label={t('createFrequentVisitor.note')}
        placeholder={t('createFrequentVisitor.notePlaceholder')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: SPACING.lg },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginBottom: 20 },
});
