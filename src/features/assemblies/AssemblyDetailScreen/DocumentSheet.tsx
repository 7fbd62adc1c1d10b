/*
 * Collects a kind and an optional label for a new assembly document, then picks and uploads the
 * file in a single press. The choices live in local state and are read when the upload runs, so
 * they have to be set before the file is picked. `pick` gets a file and hands it to `upload`,
 * whose busy flag locks the fields and both buttons until it settles. After success the sheet
 * closes and the caller refreshes its data.
 */
import { useState } from 'react';
import type { AssemblyDocumentKind } from '@/api/assembly';
import type { FilePart } from '@/api/multipart';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { pickAssemblyDoc, useAssemblyDocUpload } from '../documents';

interface Props {
  assemblyId: string;
  onClose: () => void;
  onAttached: () => unknown;
}

/** Asks what kind of document it is, then for the file, which is uploaded as soon as it is chosen. */
export function DocumentSheet({ assemblyId, onClose, onAttached }: Props) {
  const { t } = useTranslation('assemblies');
  // Begins with a real kind, so there is a valid value to send even if the chips are never
  // touched.
  const [kind, setKind] = useState<AssemblyDocumentKind>('GENERAL');
  // Optional: a label of spaces is trimmed to an empty string, both for the upload and for the
  // `dirty` check.
  const [label, setLabel] = useState('');
  const uploadAssemblyDoc = useAssemblyDocUpload();
  const upload = useAction(
    (file: FilePart) => uploadAssemblyDoc({ assemblyId, file, kind, linkedLabel: label.trim() }),
    {
      about: ({ name }) => name,
      success: t('detail.docUploaded'),
      failure: t('detail.docUploadError'),
      // Closes before it refreshes, so that the sheet doesn't stay up while the assembly is loaded
      // again.
      done: async () => {
        onClose();
        await onAttached();
      },
    },
  );
  const pick = async () => {
    // Without a file nothing is sent, and the sheet stays open with its kind and label kept for
    // another try.
    const file = await pickAssemblyDoc(t('detail.docUploadError'));
    if (file) await upload.run(file);
  };

  return (
    <CardDialog
      visible
      onClose={onClose}
      busy={upload.busy}
      dirty={!!label.trim()}
      title={t('detail.docUpload')}
      footer={
        <>
          <Button title={t('detail.docPick')} icon="upload" fullWidth loading={upload.busy} onPress={pick} />
          <Button title={t('common:cancel')} variant="ghost" fullWidth disabled={upload.busy} onPress={onClose} />
        </>
      }
    >
      <ChoiceChips
        label={t('detail.docKindLabel')}
        options={[
          { value: 'GENERAL', label: t('detail.docKindGeneral') },
          { value: 'CONVOCATION', label: t('detail.docKindConvocation') },
          { value: 'POINT', label: t('detail.docKindPoint') },
        ]}
        value={kind}
        onChange={setKind}
        disabled={upload.busy}
      />
      <Input
        label={t('detail.docLinkLabel')}
        placeholder={t('detail.docLinkPlaceholder')}
        autoCapitalize="sentences"
        value={label}
        onChange={setLabel}
        disabled={upload.busy}
      />
    </CardDialog>
  );
}
