/*
 * Lets the guard describe a problem at a point by text, voice note or both, rate it and send it.
 * The report itself lives in the parent: each field passes up just what changed through
 * `onChange`, while this step owns the recorder and remembers whether a send came too early.
 * Pressing send first ends a running recording, then checks that there is text or a note, and only
 * then hands the finished issue to `onSend`.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import type { ControlPoint } from '@/api/patrol';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { useRecorder } from '@/kit/useRecorder';
import { getStatusMeta } from '@/kit/values/status';
import { SeverityField } from '../SeverityField';
import { SendError, type SendFailure } from './SendError';
import { canSubmitNovedad, type Issue } from './useSendScan';
import { VoiceNoteField } from './VoiceNoteField';

interface Props {
  point: ControlPoint;
  photo: string;
  issue: Issue;
  onChange: (fields: Partial<Issue>) => void;
  failure: SendFailure | null;
  busy: boolean;
  /**
   * Takes the issue as an argument because a note that was just finished may not be in the
   * parent's state yet.
   */
  onSend: (issue: Issue) => void;
  onBack: () => void;
}

export function IssueStep({ point, photo, issue, onChange, failure, busy, onSend, onBack }: Props) {
  const { t } = useTranslation('patrol');
  // Set by the first send without text or note and never cleared. The error also needs `!isReady`,
  // so it goes away once something is typed and returns if the field is emptied again.
  const [wasTooSoon, setWasTooSoon] = useState(false);
  const tellNoSound = () => void showMessage(t('error'), t('scan.recordStartError'));
  const recorder = useRecorder({
    onRecorded: (note) => onChange({ note }),
    onRefused: () => void showMessage(t('scan.permissionRequired'), t('scan.micPermMsg')),
    onFailed: tellNoSound,
  });
  // A running recording counts as content before its note exists. Otherwise a blank description,
  // such as two spaces, trims to nothing and needs a note.
  const isReady = recorder.isRecording || canSubmitNovedad(issue.description, issue.note?.uri);
  const send = useAction(async () => {
    // Sending while still recording ends the voice note and sends it along.
    const note = recorder.isRecording ? await recorder.stop() : issue.note;
    // `recorder` is the one of the render that this press came from, so this asks whether a
    // recording was under way at the press. If it gave no note, nothing is sent, not even a typed
    // description.
    if (recorder.isRecording && !note) return tellNoSound();
    if (canSubmitNovedad(issue.description, note?.uri)) onSend({ ...issue, note });
    else setWasTooSoon(true);
  });
  return (
    <FormScreen
      footer={
        <>
          <Button
            title={t('scan.sendReport')}
            icon="triangle-alert"
            size="large"
            fullWidth
            loading={busy || send.busy}
            premature={!isReady}
            onPress={send.run}
            style={{ backgroundColor: getStatusMeta('patrolSeverity', 'HIGH').color }}
          />
          <Button title={t('back')} variant="text" disabled={busy} onPress={onBack} />
        </>
      }
    >
      <View style={styles.head}>
        <Image source={{ uri: photo }} resizeMethod="resize" style={styles.photo} />
        <View style={styles.texts}>
          <Heading>{point.name}</Heading>
          <IconLine icon="map-pin">{point.location}</IconLine>
        </View>
      </View>
      <Input
        label={t('scan.issueDescLabel')}
        placeholder={t('scan.issueDescPlaceholder')}
        value={issue.description}
        onChange={(description) => onChange({ description })}
        disabled={busy}
        multiline
        autoCapitalize="sentences"
        error={wasTooSoon && !isReady ? t('scan.issueRequired') : null}
        help={t('scan.issueRequired')}
      />
      <VoiceNoteField
        label={t('scan.audioOptional')}
        value={issue.note}
        onChange={(note) => onChange({ note })}
        recorder={recorder}
        disabled={busy}
      />
      <SeverityField
        filled
        label={t('scan.severityLabel')}
        value={issue.severity}
        onChange={(severity) => onChange({ severity })}
        disabled={busy}
      />
      <SendError failure={failure} />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  photo: { width: 64, height: 64, borderRadius: RADIUS.md, backgroundColor: COLORS.surface },
  texts: { flex: 1, gap: SPACING.xs },
});
