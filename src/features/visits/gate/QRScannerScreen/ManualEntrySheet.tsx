import { useRef, useState } from 'react';
import type { TextInputInstance } from 'react-native';
import { useTranslation } from '../../../../i18n/text';
import { Input } from '../../../../kit/Input';
import { Sheet } from '../../../../kit/Sheet';
import type { IdentityDocument } from './identityDocument';
import { SheetButtons } from './SheetButtons';

interface Props {
  onContinue: (visitor: IdentityDocument) => void;
  onClose: () => void;
}

/** For visitors with neither a pass nor a document that can be read. */
export function ManualEntrySheet({ onContinue, onClose }: Props) {
  const { t } = useTranslation('security');
  const [name, setName] = useState('');
  const [document, setDocument] = useState('');
  const [tried, setTried] = useState(false);
  const documentField = useRef<TextInputInstance>(null);

  const typed = { name: name.trim(), document: document.trim() };
  const blank = !typed.name && !typed.document;
  const confirm = () => {
    setTried(true);
    if (blank) return;
    onContinue({ ...typed, name: typed.name || t('common.defaultVisitor'), nameIsDefault: !typed.name });
  };

  return (
    <Sheet
      visible
      onClose={onClose}
      dirty={!blank}
      title={t('scanner.manualEntry')}
      footer={<SheetButtons title={t('common.continue')} onPress={confirm} onCancel={onClose} />}
    >
      <Input
        label={t('scanner.visitorNameLabel')}
        placeholder={t('common.egVisitorName')}
        value={name}
        onChange={setName}
        autoCapitalize="words"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => documentField.current?.focus()}
      />
      <Input
        ref={documentField}
        label={t('scanner.documentLabel')}
        placeholder={t('scanner.documentPlaceholder')}
        value={document}
        onChange={setDocument}
        error={tried && blank ? t('scanner.manualNameOrDocRequired') : undefined}
        autoCapitalize="characters"
        autoCorrect={false}
        returnKeyType="done"
        onSubmitEditing={confirm}
      />
    </Sheet>
  );
}
