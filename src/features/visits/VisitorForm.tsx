import type { VisitorFields } from '@/api/visits';
import { text } from '@/i18n/text';
import { Fields } from '@/kit/fields/Fields';
import { Input, type InputProps } from '@/kit/fields/Input';
import { EntryCard } from '@/kit/forms/EntryCard';
import type { FormEntry } from '@/kit/forms/useForm';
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
  visitor: FormEntry<VisitorFields>;
  /** Counted from 1. */
  number: number;
  /** False for the only visitor. */
  removable: boolean;
  /** Without the title and the plate, for a visit that asks for its plate elsewhere. */
  plain?: boolean;
}

/** The fields of one visitor, in the forms that announce or register a visit. */
export function VisitorForm({ words, visitor, number, removable, plain }: Props) {
  const keys = WORDS[words];
  const title = text(keys.title, { number });
  const field = (name: 'name' | 'document' | 'phone' | 'plate', required = false) => {
    const label = text(keys[name][0]);
    const spoken = [label, required && text('components:input.required'), title].filter(Boolean).join(', ');
    return {
      ...visitor.field(name),
      label,
      required,
      accessibilityLabel: removable ? spoken : undefined, // among several visitors, whose it is
      placeholder: text(keys[name][1]),
      autoCorrect: false,
      autoComplete: 'off', // the phone's owner is somebody else
    } satisfies InputProps;
  };

  const person = (
    <>
      <Input {...field('name', number === 1)} autoCapitalize="words" />
      <Input {...field('document')} autoCapitalize="characters" />
      <Input {...field('phone')} keyboardType="phone-pad" />
    </>
  );
  if (plain) return <Fields card>{person}</Fields>;
  return (
    <EntryCard
      entry={visitor}
      title={title}
      removeText={text(keys.remove)}
      removeLabel={removable ? text(keys.removeA11y, { number }) : undefined}
    >
      {person}
      <PlateField {...field('plate')} />
    </EntryCard>
  );
}
