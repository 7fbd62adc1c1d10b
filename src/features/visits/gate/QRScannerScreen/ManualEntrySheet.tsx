/*
 * Takes a visitor's name and document by hand and passes them on as an `IdentityDocument`, the
 * shape that a scanned document also yields. Nothing is registered here: `send` just calls
 * `onContinue`, and the caller decides what comes next.
 */
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FormSheet } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import type { IdentityDocument } from './identityDocument';

interface Props {
  onContinue: (visitor: IdentityDocument) => void;
  onClose: () => void;
}

/** For visitors with neither a pass nor a document that can be read. */
export function ManualEntrySheet({ onContinue, onClose }: Props) {
  const { t } = useTranslation('security');
  const form = useForm(
    { name: '', document: '' },
    {
      // Either field is enough, and blanks count as empty: a name of two spaces without a document
      // is refused, "Ana" alone passes. The message hangs on `document`, though the rule covers
      // both.
      check: ({ name, document }) => ({
        document: !name.trim() && !document.trim() && t('scanner.manualNameOrDocRequired'),
      }),
      // With only a document typed, the default word becomes the name and `nameIsDefault` is true,
      // so the next form can ask for a look at it.
      send: ({ name, document }) =>
        onContinue({
          name: name.trim() || t('common.defaultVisitor'),
          nameIsDefault: !name.trim(),
          document: document.trim(),
        }),
    },
  );

  return (
    <FormSheet form={form} title={t('scanner.manualEntry')} submit={t('common.continue')} onClose={onClose}>
      <Input
        {...form.field('name')}
        label={t('scanner.visitorNameLabel')}
        placeholder={t('common.egVisitorName')}
        autoCapitalize="words"
      />
      <Input
        {...form.field('document')}
        label={t('scanner.documentLabel')}
        placeholder={t('scanner.documentPlaceholder')}
        autoCapitalize="characters"
        autoCorrect={false}
        returnKeyType="done"
        onSubmitEditing={form.submit}
      />
    </FormSheet>
  );
}
