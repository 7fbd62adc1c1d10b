import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import { comprobantesAPI, type PaymentProof } from '../../../../api/comprobantes';
import type { ProofFile } from '../../../../api/multipart';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { formatPeriod } from '../../../../i18n/format';
import { useTranslation } from '../../../../i18n/text';
import { ButtonRow } from '../../../../kit/ButtonRow';
import { Card } from '../../../../kit/Card';
import { pickFiles, type FileSource } from '../../../../kit/files/pickFiles';
import { Icon } from '../../../../kit/Icon';
import { useAction } from '../../../../kit/useAction';
import { useSendOnce } from '../../../../kit/useSendOnce';
import { useUnsavedChanges } from '../../../../kit/useUnsavedChanges';

interface Chosen extends ProofFile {
  name?: string;
}

interface Props {
  /** The month that is paid. */
  period?: string;
  onSent: () => Promise<void>;
}

/** Takes a photo, picture or PDF, shows it, and sends it once the owner has seen that it is the right one. */
export function SendProof({ period, onSent }: Props) {
  const { t } = useTranslation('owner');
  const [chosen, setChosen] = useState<Chosen | null>(null);
  const sendOnce = useSendOnce<ProofFile, PaymentProof, PaymentProof | void>({
    kind: 'payment proof',
    send: async (file) => (await comprobantesAPI.upload(file)).proof,
    list: async () => (await comprobantesAPI.getMine()).proofs,
    // The server keeps the file under a name of its own: another one of the same kind can only be told by its time.
    isSame: (one, other) =>
      'uri' in one && 'uri' in other ? one.uri === other.uri : (one.fileType === 'pdf') === (other.fileType === 'pdf'),
    madeAt: ({ submittedAt }) => submittedAt,
  });
  const send = useAction(({ uri, fileType }: Chosen) => sendOnce({ uri, fileType }), {
    show: 'dialog',
    failureTitle: t('paymentNotices.uploadError'),
    success: t('paymentNotices.sentToast'),
    done: async () => {
      setChosen(null);
      await onSent();
    },
  });
  useUnsavedChanges(!!chosen && !send.busy);

  const choose = async (way: FileSource) => {
    const [file] = await pickFiles(way);
    if (!file) return;
    setChosen(
      way.from === 'documents'
        ? { uri: file.uri, fileType: 'pdf', name: file.name }
        : { uri: file.uri, fileType: 'image' },
    );
  };
  const refused = (message: string) => ({ title: t('paymentNotices.permissionTitle'), message });

  if (!chosen) {
    return (
      <ButtonRow
        buttons={[
          {
            title: t('paymentNotices.camera'),
            icon: 'camera',
            variant: 'outline',
            onPress: () =>
              void choose({ from: 'camera', quality: 0.85, refused: refused(t('paymentNotices.cameraPermission')) }),
          },
          {
            title: t('paymentNotices.image'),
            icon: 'images',
            variant: 'outline',
            onPress: () =>
              void choose({ from: 'gallery', quality: 0.85, refused: refused(t('paymentNotices.photosPermission')) }),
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
  const question = period
    ? t('paymentNotices.confirmTitle', { period: formatPeriod(period) })
    : t('paymentNotices.confirmTitleNoPeriod');
  return (
    <Card title={question}>
      <Text style={styles.hint}>{t('paymentNotices.confirmHint')}</Text>
      {chosen.fileType === 'pdf' ? (
        <View style={styles.document}>
          <Icon name="file-text" size={28} color={COLORS.accent} />
          <Text numberOfLines={2} style={styles.name}>
            {chosen.name || t('paymentNotices.pdfSelected')}
          </Text>
        </View>
      ) : (
        <Image
          source={{ uri: chosen.uri }}
          resizeMode="contain"
          accessible
          aria-label={t('paymentNotices.previewA11y')}
          style={styles.picture}
        />
      )}
      <ButtonRow
        buttons={[
          {
            title: t('paymentNotices.chooseAnother'),
            variant: 'outline',
            disabled: send.busy,
            onPress: () => setChosen(null),
          },
          { title: t('paymentNotices.send'), loading: send.busy, onPress: () => send.run(chosen) },
        ]}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  document: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  name: { ...TYPOGRAPHY.body, flex: 1, color: COLORS.text },
  picture: { height: 280, borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight },
});
