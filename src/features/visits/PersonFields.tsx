/*
 * Draws the inputs that describe a person: name, document, phone, relationship and note. It holds
 * no values itself: each one comes from form, and each edit goes out through onChange as an object
 * with just the changed field, which the parent has to merge and pass back. The only things kept
 * here are two refs, used to move the focus from one input to the next.
 */
import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View, type TextInput } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Input } from '../../kit/Input';
import { RELATIONSHIP_KEYS, relLabel } from './frequentVisitor';
import type { Form } from './frequentVisitorForm';

/**
 * Only the part of the form that this component reads and may change; the compiler rejects other
 * fields in onChange.
 */
type PersonForm = Pick<Form, 'name' | 'document' | 'phone' | 'relationship' | 'note'>;
interface Props {
  form: PersonForm;
  /**
   * Gets one field at a time, such as { phone: '6' }. A parent that replaced its form with this
   * object would lose the other fields.
   */
  onChange: (fields: Partial<PersonForm>) => void;
  /**
   * Only the name can show an error, and it is also the only input marked as required.
   */
  nameError?: string;
}

/**
 * Serves both the input's limit and the counter below it, so the two cannot drift apart. The
 * length counts UTF-16 units, so many emoji take up two or more.
 */
const NOTE_MAX = 500;

/** Who a frequent visitor is. */
export function PersonFields({ form, onChange, nameError }: Props) {
  const { t } = useTranslation('owner');
  // The keyboard's next key leads from name to document and from there to phone, where the chain
  // ends. With submitBehavior="submit" the input does not blur by itself, so the keyboard stays up
  // while the focus moves.
  const document = useRef<TextInput>(null);
  const phone = useRef<TextInput>(null);

  return (
    <View>
      <Text role="heading" style={styles.title}>
        {t('createFrequentVisitor.visitorInfo')}
      </Text>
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

      <Text style={styles.label}>{t('createFrequentVisitor.relationship')}</Text>
      <View role="radiogroup" aria-label={t('createFrequentVisitor.relationship')} style={styles.chips}>
        {Object.keys(RELATIONSHIP_KEYS).map((stored) => {
          // At most one chip is selected. Pressing it again sends '' and so clears the
          // relationship, which plain radio buttons would not allow. What goes into the form is
          // the key, while relLabel supplies the text on the chip; a relationship that is not
          // among the keys leaves all chips unselected.
          const selected = stored === form.relationship;
          return (
            <Pressable
              key={stored}
              role="radio"
              aria-checked={selected}
              onPress={() => onChange({ relationship: selected ? '' : stored })}
              style={[styles.chip, selected && styles.chipOn]}
            >
              <Text style={[styles.chipText, selected && styles.chipTextOn]}>{relLabel(stored)}</Text>
            </Pressable>
          );
        })}
      </View>

      <Input
        label={t('createFrequentVisitor.note')}
        placeholder={t('createFrequentVisitor.notePlaceholder')}
        multiline
        numberOfLines={3}
        maxLength={NOTE_MAX}
        value={form.note}
        onChangeText={(note) => onChange({ note })}
      />
      <Text style={styles.counter}>
        {form.note.length}/{NOTE_MAX}
      </Text>
    </View>
  );
}

/**
 * The negative top margin of counter pulls it up towards the note input, into the space above it.
 */
const styles = StyleSheet.create({
  title: { ...TYPOGRAPHY.h4, color: COLORS.text, marginBottom: SPACING.lg },
  label: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary, marginBottom: SPACING.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginBottom: 20 },
  chip: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  chipOn: { backgroundColor: COLORS.accent, borderColor: COLORS.accent },
  chipText: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  chipTextOn: { color: COLORS.onAccent },
  counter: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary, textAlign: 'right', marginTop: -SPACING.md },
});
