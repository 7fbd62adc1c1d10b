/*
 * Lets an owner pick a proof of payment and upload it. One form value, chosen, decides what is
 * shown: null gives the buttons for the sources, a file gives ChosenProof. Submitting goes through
 * sendOnce, which also gets the means to list the owner's proofs and compare them with the file
 * being sent.
 */
import { comprobantesAPI } from '@/api/comprobantes';
import type { ProofFile } from '@/api/multipart';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { pickFiles, type FileSource } from '@/kit/files/pickFiles';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { ChosenProof, type Chosen } from './ChosenProof';

interface Props {
  /** The month that is paid. */
  period?: string;
  onSent: () => Promise<void>;
}

/**
 * The form's value at the start, after a drop and after a sent proof; each time the source buttons
 * come back.
 */
const NOTHING = { chosen: null };

/** Takes a photo, a picture or a PDF, and sends it once the owner has seen that it is the right one. */
export function SendProof({ period, onSent }: Props) {
  const { t } = useTranslation('owner');
  const sendOnce = useSendOnce({
    kind: 'payment proof',
    send: (file: ProofFile) => comprobantesAPI.upload(file),
    list: async () => (await comprobantesAPI.getMine()).proofs,
    // The server renames files: a proof can be recognised only by its kind and time.
    isSame: (proof, sent) => (proof.fileType === 'pdf') === (sent.fileType === 'pdf'),
    madeAt: ({ submittedAt }) => submittedAt,
    // Names a proof by the two things that are known of it, its kind and its time.
    nameOf: ({ submittedAt, fileType }) =>
      `${t(fileType === 'pdf' ? 'paymentNotices.pdf' : 'paymentNotices.image')}, ${formatMoment(submittedAt)}`,
  });
  const form = useForm<{ chosen: Chosen | null }, unknown>(NOTHING, {
    changed: ({ chosen }) => !!chosen,
    // The name stays behind: only the uri and the kind are uploaded. The assertions hold because
    // the send button exists only while a file is chosen.
    send: ({ chosen }) => sendOnce({ uri: chosen!.uri, fileType: chosen!.fileType }),
    show: 'dialog',
    failureTitle: t('paymentNotices.uploadError'),
    success: t('paymentNotices.sentToast'),
    done: async () => {
      // Cleared before the parent is awaited, so the sent file leaves the screen without waiting
      // for the reload.
      form.set(NOTHING);
      await onSent();
    },
  });
  const { chosen } = form.values;

  const choose = async (way: FileSource) => {
    // Only the first file counts. When none comes back, the form stays as it was.
    const [file] = await pickFiles({ quality: 0.85, ...way });
    if (!file) return;
    const { uri, name } = file;
    // The kind follows from the source, not from the file: documents are limited to PDFs in the
    // call below.
    form.set({ chosen: { uri, name, fileType: way.from === 'documents' ? 'pdf' : 'image' } });
  };
  const refused = (message: string) => ({ title: t('paymentNotices.permissionTitle'), message });

  return chosen ? (
    <ChosenProof
      proof={chosen}
      period={period}
      sending={form.busy}
      onSend={form.submit}
      onDrop={() => form.set(NOTHING)}
    />
  ) : (
    <ButtonRow
      buttons={[
        {
          title: t('paymentNotices.camera'),
          icon: 'camera',
          variant: 'outline',
          onPress: () => void choose({ from: 'camera', refused: refused(t('paymentNotices.cameraPermission')) }),
        },
        {
          title: t('paymentNotices.image'),
          icon: 'images',
          variant: 'outline',
          onPress: () => void choose({ from: 'gallery', refused: refused(t('paymentNotices.photosPermission')) }),
        },
        {
          title: t('paymentNotices.pdf'),
          icon: 'file-text',
          variant: 'outline',
          onPress: () => void choose({ from: 'documents', kinds: ['pdf'] }),
        },
      ]}
    />
  );
}
