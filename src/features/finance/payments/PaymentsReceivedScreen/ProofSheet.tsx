/*
 * Lets the administration look at one proof and set its status. The footer offers those of
 * REFLEJADO, REVISAR and ENVIADO that the proof does not have yet. A press passes the double-tap
 * guard and runs the change action, which calls setStatus; that asks the server and has a lookup
 * ready for a lost answer. The result goes to the parent through onChanged, as the sheet keeps no
 * copy of the proof. ProofFile shows the file itself below the details.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { comprobantesAPI, type PaymentProof, type PaymentProofStatus } from '@/api/comprobantes';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatMoment, formatPeriod, panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button, type ButtonProps } from '@/kit/Button';
import { scanOf } from '@/kit/files/file';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { Sheet } from '@/kit/layout/Sheet';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { getStatusBadge } from '@/kit/values/status';
import { ownerName, unitLabel } from './proof';

interface Props {
  /**
   * Comes from the parent's list, so the badge and the buttons follow whatever status it has
   * there.
   */
  proof: PaymentProof;
  onChanged: (id: string, status: PaymentProofStatus) => void;
  onClose: () => void;
}

/** Succeeds also where the server has the new status already and only its response got lost. */
async function setStatus({ _id, submittedAt }: PaymentProof, status: PaymentProofStatus) {
  // Finds out whether the change got through although its answer did not. It gives an object
  // shaped like a normal answer if the proof now has the wanted status, and undefined if not.
  const look = async () => {
    // The same day as start and end keeps the list short. It has to be the day in Panama: a proof
    // sent there at 23:30 already carries the next day's date in UTC.
    const day = panamaDateKey(submittedAt);
    const { proofs } = await comprobantesAPI.adminList({ from: day, to: day });
    // The id alone would not do: a proof that is found with another status shows that the wanted
    // one is not in force.
    const proof = proofs?.find((each) => each._id === _id && each.status === status);
    return proof && { proof };
  };
  // The lookup is passed on uncalled, for the case of failure. Both ways lead to an object with a
  // proof, so the callers need not know which one was taken.
  const answer = await comprobantesAPI.setStatus(_id, status).catch(afterLostAnswer(look));
  return answer.proof;
}

/** A proof with its file, and the buttons to confirm it or to mark it for review. */
export function ProofSheet({ proof, onChanged, onClose }: Props) {
  const { t } = useTranslation('adminOps');
  const change = useAction((status: PaymentProofStatus) => setStatus(proof, status), {
    // The status is the key, so each button can tell whether its own change is the one running.
    busyKey: (status) => status,
    about: () => unitLabel(proof),
    // The status that the server reports goes before the one asked for, here and in done. The
    // latter is used only when the answer holds no proof.
    success: (set, status) => t(`payments.toast.${set?.status ?? status}`, { unit: unitLabel(proof) }),
    failure: () => t('payments.alerts.statusError'),
    done: (set, status) => onChanged(proof._id, set?.status ?? status),
  });
  const press = useDoubleTapGuard(proof.status); // a colleague's decision replaces the buttons, too
  // Gives false for the status that the proof already has, and React renders nothing for it. While
  // a change runs, the buttons are all disabled, but only the pressed one shows as loading.
  const buttonFor = (status: PaymentProofStatus, button: Pick<ButtonProps, 'title' | 'icon' | 'variant'>) =>
    proof.status !== status && (
      <Button
        {...button}
        fullWidth
        loading={change.isBusy(status)}
        disabled={change.busy}
        onPress={press(() => void change.run(status))}
      />
    );

  return (
    <Sheet
      visible
      title={t('payments.detailTitle')}
      closeLabel={t('payments.close')}
      onClose={onClose}
      footer={
        <>
          {buttonFor('REFLEJADO', { title: t('payments.confirm'), icon: 'circle-check' })}
          {buttonFor('REVISAR', { title: t('payments.review'), icon: 'triangle-alert', variant: 'outline' })}
          {buttonFor('ENVIADO', { title: t('payments.backToPending'), icon: 'undo-2', variant: 'text' })}
        </>
      }
    >
      <View style={styles.about}>
        <Badge {...getStatusBadge('payment', proof.status)} />
        <Text style={styles.owner}>{ownerName(proof)}</Text>
        <Text style={styles.text}>{unitLabel(proof, 'long')}</Text>
        {!!proof.period && (
          <Text style={styles.text}>{t('payments.period', { period: formatPeriod(proof.period) })}</Text>
        )}
        <Text style={styles.text}>{t('payments.sentOn', { date: formatMoment(proof.submittedAt, 'numeric') })}</Text>
      </View>
      <ProofFile proof={proof} />
    </Sheet>
  );
}

/**
 * A PDF gets a plain button, a picture a thumbnail that opens it in the viewer with a caption.
 * Without a usable file, nothing is rendered.
 */
function ProofFile({ proof }: { proof: PaymentProof }) {
  const { t } = useTranslation('adminOps');
  const { open, viewer } = useFileViewer();
  const scan = scanOf(proof.fileUrl, proof.fileType);
  // Stands below the hooks on purpose: they must run in the same order on each render, with or
  // without a file.
  if (!scan) return null;
  if (scan.isPdf) {
    return (
      <Button title={t('payments.openPdf')} icon="file-text" variant="outline" onPress={() => void open(scan.file)} />
    );
  }
  const owner = ownerName(proof);
  // The owner, then the short form of the unit, such as "A 5-5B". Both have a fallback text, so
  // neither side of the dot is left empty.
  const caption = [owner, unitLabel(proof)].join(' · ');
  return (
    <>
      <Pressable
        role="button"
        aria-label={t('payments.viewProofA11y', { owner })}
        onPress={() => void open(scan.file, { caption, isPicture: true })}
        style={({ pressed }) => [styles.file, pressed && styles.pressed]}
      >
        <View style={styles.picture}>
          <Thumbnail isPicture whole file={scan.file}>
            <Icon name="image" size={34} color={COLORS.textTertiary} />
          </Thumbnail>
        </View>
        <Text style={styles.link}>{t('payments.viewProof')}</Text>
      </Pressable>
      {viewer}
    </>
  );
}

const styles = StyleSheet.create({
  about: { gap: SPACING.xs },
  owner: { ...TYPOGRAPHY.h4, color: COLORS.text },
  text: TEXTS.quiet,
  file: { gap: SPACING.sm, alignItems: 'center' },
  pressed: { opacity: 0.7 },
  picture: {
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    height: 260,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  link: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.textAccent },
});
