/*
 * Leads the guard from code to photo to verdict and sends the result. Which step shows follows
 * from state alone: without `found` it scans, without `evidence` it takes the photo, and after
 * that `hasIssue` picks the report form or the check. Both last steps send through the same
 * action, with null for a point in order, and share its `busy` and `failure`.
 */
import { useState } from 'react';
import { IncidentSeverity } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import type { ScreenProps } from '@/kit/routing/screens';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { IssueStep } from './IssueStep';
import { PhotoStep } from './PhotoStep';
import { ScanStep } from './ScanStep';
import type { SendFailure } from './SendError';
import { usePointScanner, type FoundPoint } from './usePointScanner';
import { useSendScan, type Evidence, type Issue } from './useSendScan';
import { VerifyStep } from './VerifyStep';

/** One point of a round: its code, a photo of how the guard found it, and whether all was in order. */
export default function ScanPatrolPointScreen({ navigation, route }: ScreenProps<'ScanPatrolPoint'>) {
  const { t } = useTranslation('patrol');
  const { found, reset, ...scanner } = usePointScanner();
  const [torch, setTorch] = useState(false);
  const [evidence, setEvidence] = useState<Evidence | null>(null);
  const [hasIssue, setHasIssue] = useState(false);
  // Kept here and not in `IssueStep`, which is unmounted on the way back to the check: text,
  // severity and note are still there when the guard returns to it.
  const [issue, setIssue] = useState<Issue>({ description: '', severity: IncidentSeverity.MEDIUM, note: null });
  const [failure, setFailure] = useState<SendFailure | null>(null);
  const press = useDoubleTapGuard();

  const sendScan = useSendScan(route.params.roundId);
  const send = useAction(
    (found: FoundPoint, evidence: Evidence, issue: Issue | null) => {
      // Clears the last message first, so an old failure doesn't stand there during the new try.
      setFailure(null);
      return sendScan(found, evidence, issue);
    },
    {
      failure: (problem) => {
        const isCutOff = problem.kind === 'network';
        // A network failure gets a fixed text. For others `said` comes first, with a general text
        // when it is missing.
        const message = isCutOff ? t('scan.sendError') : (problem.said ?? t('scan.registerError'));
        setFailure({ isCutOff, message });
        return null;
      },
      success: (_, { point }) => t('scan.pointRegisteredMsg', { name: point.name }),
      whenInFront: () => navigation.goBack(),
    },
  );

  // Starts with the photo: before that, leaving loses no more than a scanned code.
  useUnsavedChanges(!!evidence, {
    title: t('scan.discardTitle'),
    message: t('scan.discardMsg'),
    confirmText: t('scan.discard'),
    cancelText: t('scan.keepEditing'),
  });

  if (!found) {
    return (
      <ScanStep
        onCode={scanner.scan}
        isLooking={scanner.isLooking}
        error={scanner.error}
        torch={torch}
        onTorch={setTorch}
        onBack={() => navigation.goBack()}
      />
    );
  }
  const { point } = found;
  if (!evidence) {
    return (
      <PhotoStep
        point={point}
        torch={torch}
        onPhoto={(photo) => setEvidence({ photo, takenAt: new Date().toISOString() })}
        onCancel={reset}
      />
    );
  }
  const step = { point, photo: evidence.photo.uri, failure, busy: send.busy };
  return hasIssue ? (
    <IssueStep
      {...step}
      issue={issue}
      onChange={(fields) => setIssue((was) => ({ ...was, ...fields }))}
      onSend={(issue) => send.run(found, evidence, issue)}
      onBack={press(() => setHasIssue(false))}
    />
  ) : (
    <VerifyStep
      {...step}
      onInOrder={() => send.run(found, evidence, null)}
      onIssue={press(() => {
        // A failed "all in order" says nothing about the report that starts here, so its message
        // isn't carried over.
        setFailure(null);
        setHasIssue(true);
      })}
    />
  );
}
