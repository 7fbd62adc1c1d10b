import { useRef } from 'react';
import { StyleSheet, View, type TextInputInstance } from 'react-native';
import type { VisitorFields } from '../../api/visits';
import { SPACING } from '../../config/theme';
import { text } from '../../i18n/text';
import { Button } from '../../kit/Button';
import { Card } from '../../kit/Card';
import { Heading } from '../../kit/Heading';
import { Input, type InputProps } from '../../kit/Input';
import { PlateField } from './PlateField';

/** Residents and guards are asked the same, each in their own words. */
const WORDS = {
  resident: {
    title: 'visits:create.visitorNumber',
    remove: 'visits:create.remove',
    removeA11y: 'visits:create.removeA11y',
    name: ['visits:create.nameLabel', 'visits:create.namePlaceholder'],
    document: ['visits:create.documentLabel', 'visits:create.documentPlaceholder'],
    phone: ['visits:create.phoneLabel', 'visits:create.phonePlaceholder'],
    plate: ['visits:create.plateLabel', 'visits:create.platePlaceholder'],
  },
  guard: {
    title: 'security:common.visitorNumber',
    remove: 'security:common.remove',
    removeA11y: 'security:registerVisit.removeVisitorA11y',
    name: ['security:registerVisit.fullNameLabel', 'security:common.egVisitorName'],
    document: ['security:registerVisit.documentLabel', 'security:registerVisit.documentPlaceholder'],
    phone: ['security:registerVisit.phoneLabel', 'security:registerVisit.phonePlaceholder'],
    plate: ['security:registerVisit.plateLabel', 'security:registerVisit.platePlaceholder'],
  },
} as const;

interface Props {
  words: keyof typeof WORDS;
  /** Counted from 1. */
  number: number;
  visitor: VisitorFields;
  onChange: (fields: Partial<VisitorFields>) => void;
  /** Absent for the only visitor. */
  onRemove?: () => void;
  /** Without the title and the plate, for a visit that asks for its plate elsewhere. */
  plain?: boolean;
  error?: string;
  disabled: boolean;
}

/** One person of a visit that is being put down. */
export function VisitorForm({ words, number, visitor, onChange, onRemove, plain, error, disabled }: Props) {
  const keys = WORDS[words];
  const title = text(keys.title, { number });
  const documentField = useRef<TextInputInstance>(null);
  const field = (name: 'name' | 'document' | 'phone' | 'plate', required = false) => {
    const label = text(keys[name][0]);
    return {
      label,
      required,
      // Among several visitors, whose it is.
      accessibilityLabel:
        onRemove && [label, required && text('components:input.required'), title].filter(Boolean).join(', '),
      placeholder: text(keys[name][1]),
      value: visitor[name],
      onChange: (value: string) => onChange({ [name]: value }),
      autoCorrect: false,
      autoComplete: 'off', // the phone's owner is somebody else
      disabled,
    } satisfies InputProps;
  };

  return (
    <Card style={styles.card}>
      {!plain && (
        <View style={styles.head}>
          <Heading>{title}</Heading>
          {onRemove && (
            <Button
              title={text(keys.remove)}
              accessibilityLabel={text(keys.removeA11y, { number })}
              variant="ghost"
              size="small"
              disabled={disabled}
              onPress={onRemove}
              style={styles.remove}
            />
          )}
        </View>
      )}
      <Input
        {...field('name', number === 1)}
        error={error}
        autoCapitalize="words"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => documentField.current?.focus()}
      />
      <Input ref={documentField} {...field('document')} autoCapitalize="characters" />
      <Input {...field('phone')} keyboardType="phone-pad" />
      {!plain && <PlateField {...field('plate')} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, paddingBottom: 0 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    marginBottom: SPACING.sm,
  },
  // Its text, not its touch area, ends where the fields do.
  remove: { marginRight: -SPACING.lg },
});
