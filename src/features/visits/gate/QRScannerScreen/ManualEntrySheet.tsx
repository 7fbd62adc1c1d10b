import { useTranslation } from '../../../../i18n/text';
import { FormButtons } from '../../../../kit/FormButtons';
import { Input } from '../../../../kit/Input';
import { Sheet } from '../../../../kit/Sheet';
import { useForm } from '../../../../kit/useForm';
import type { IdentityDocument } from './identityDocument';

interface Props {
  onContinue: (visitor: IdentityDocument) => void;
  onClose: () => void;
}

/** For visitors with neither a pass nor a document that can be read. */
export function ManualEntrySheet({ onContinue, onClose }: Props) {
  const { t } = useTranslation('security');
  const { field, dirty, submit } = useForm(
    { name: '', document: '' },
    {
      check: ({ name, document }) => ({
        document: !name.trim() && !document.trim() && t('scanner.manualNameOrDocRequired'),
      }),
      send: ({ name, document }) =>
        onContinue({
          name: name.trim() || t('common.defaultVisitor'),
          nameIsDefault: !name.trim(),
          document: document.trim(),
        }),
    },
  );

  return (
    <Sheet
      visible
      onClose={onClose}
      dirty={dirty}
      title={t('scanner.manualEntry')}
      footer={<FormButtons title={t('common.continue')} onSubmit={submit} onCancel={onClose} />}
    >
      <Input
        {...field('name')}
        label={t('scanner.visitorNameLabel')}
        placeholder={t('common.egVisitorName')}
        autoCapitalize="words"
      />
      <Input
        {...field('document')}
        label={t('scanner.documentLabel')}
        placeholder={t('scanner.documentPlaceholder')}
        autoCapitalize="characters"
        autoCorrect={false}
        returnKeyType="done"
        onSubmitEditing={submit}
      />
    </Sheet>
  );
}
