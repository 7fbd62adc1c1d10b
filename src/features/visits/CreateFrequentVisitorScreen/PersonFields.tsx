import { useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { FieldLabel } from '../../../kit/FieldFrame';
import { ChoiceChip } from '../../../kit/FilterChips';
import { Heading } from '../../../kit/Heading';
import { Input } from '../../../kit/Input';
import { RELATIONSHIP_KEYS, relLabel } from '../frequentVisitor';
import { NoteField } from '../NoteField';
import type { Form } from './frequentVisitorForm';

type PersonForm = Pick<Form, 'name' | 'document' | 'phone' | 'relationship' | 'note'>;
interface Props {
  form: PersonForm;
  onChange: (fields: Partial<PersonForm>) => void;
  nameError?: string;
}

/** Who a frequent visitor is. */
export function PersonFields({ form, onChange, nameError }: Props) {
  const { t } = useTranslation('owner');
  const document = useRef<TextInputInstance>(null);
  const phone = useRef<TextInputInstance>(null);

  return (
    <View>
      <Heading style={styles.title}>{t('createFrequentVisitor.visitorInfo')}</Heading>
      <Input
        label={t('createFrequentVisitor.fullName')}
        placeholder={t('createFrequentVisitor.fullNamePlaceholder')}
        required
        value={form.name}
        onChangeText={(name) => onChange({ name })}
        error={nameError}
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => document.current?.focus()}
      />
      <Input
        ref={document}
        label={t('createFrequentVisitor.document')}
        placeholder={t('createFrequentVisitor.documentPlaceholder')}
        value={form.document}
        onChangeText={(text) => onChange({ document: text })}
        autoCapitalize="characters"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => phone.current?.focus()}
      />
      <Input
        ref={phone}
        label={t('createFrequentVisitor.phone')}
        placeholder={t('createFrequentVisitor.phonePlaceholder')}
        value={form.phone}
        onChangeText={(text) => onChange({ phone: text })}
        keyboardType="phone-pad"
        autoComplete="tel"
        textContentType="telephoneNumber"
      />

      <FieldLabel label={t('createFrequentVisitor.relationship')} />
      <View role="radiogroup" aria-label={t('createFrequentVisitor.relationship')} style={styles.chips}>
        {Object.keys(RELATIONSHIP_KEYS).map((stored) => {
          const selected = stored === form.relationship;
          return (
            <ChoiceChip
              key={stored}
              role="radio"
              label={relLabel(stored)}
              selected={selected}
              onPress={() => onChange({ relationship: selected ? '' : stored })}
            />
          );
        })}
      </View>

      <NoteField
        counted
        label={t('createFrequentVisitor.note')}
        placeholder={t('createFrequentVisitor.notePlaceholder')}
        value={form.note}
        onChangeText={(note) => onChange({ note })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: SPACING.lg },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginBottom: 20 },
});
