/*
 * Shows one of three faces in the same frame: a stop bar with the running time while recording, a
 * player with a delete button once there is a note, and otherwise a button that starts a
 * recording. The recorder comes from the form, which also receives the finished note and passes it
 * back as `value`. Playback belongs to this field alone.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame, type FieldProps } from '@/kit/fields/FieldFrame';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { RemoveButton } from '@/kit/RemoveButton';
import { ShrinkingPressable } from '@/kit/ShrinkingPressable';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { usePlayer } from '@/kit/usePlayer';
import { formatSeconds, type useRecorder, type VoiceNote } from '@/kit/useRecorder';

interface Props extends FieldProps<VoiceNote | null> {
  /**
   * Owned by the form, as its send button must be able to stop a running recording and take the
   * note along.
   */
  recorder: ReturnType<typeof useRecorder>;
}

/** Records a voice note: on a round, in the dark and with one hand, guards speak faster than they type. */
export function VoiceNoteField({ label, value: note, onChange, recorder, disabled }: Props) {
  // Recording is tested before the note, so the stop bar wins if both are there. The record button
  // appears only without a note, so the old one has to be deleted before a new one is made. The
  // stop bar ignores `disabled`, so a recording can be ended even while the form is busy.
  const { t } = useTranslation('patrol');
  const player = usePlayer();
  const press = useDoubleTapGuard(); // else a double tap on "stop" also deletes the note
  return (
    <FieldFrame label={label}>
      {recorder.isRecording ? (
        <ShrinkingPressable
          shrinkTo={0.98}
          role="button"
          aria-label={t('scan.stopRecording')}
          onPress={press(() => void recorder.stop())}
          style={() => [styles.row, styles.recording]}
        >
          <View style={styles.dot} />
          <Text style={styles.text}>{t('scan.recording', { duration: formatSeconds(recorder.seconds) })}</Text>
          <Icon name="square" size={22} color={COLORS.danger} />
        </ShrinkingPressable>
      ) : note ? (
        <View style={styles.row}>
          <IconButton
            icon={player.playing ? 'square' : 'play'}
            variant="filled"
            accessibilityLabel={t(player.playing ? 'scan.stopAudio' : 'scan.playAudio')}
            onPress={() => (player.playing ? player.stop() : player.play(note.uri))}
          />
          <Text style={styles.text}>{formatSeconds(note.seconds)}</Text>
          <RemoveButton
            quiet
            accessibilityLabel={t('scan.deleteAudio')}
            disabled={disabled}
            onPress={press(() => {
              // The play button leaves with the note, so a sound still playing could no longer be
              // stopped by hand.
              player.stop();
              onChange(null);
            })}
          />
        </View>
      ) : (
        <Button
          title={t('scan.recordAudio')}
          icon="mic"
          variant="secondary"
          fullWidth
          disabled={disabled}
          onPress={press(() => void recorder.start())}
        />
      )}
    </FieldFrame>
  );
}

/**
 * `recording` comes after `row` in the style list, so its border and tint win over the plain ones.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 56,
    paddingVertical: SPACING.xs,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  recording: { borderColor: COLORS.danger, backgroundColor: withAlpha(COLORS.danger, 0.14) },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: COLORS.danger },
  text: { ...TEXTS.plain, flex: 1 },
});
