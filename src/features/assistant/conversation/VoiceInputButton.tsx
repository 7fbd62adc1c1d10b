/*
 * Records at the first press; at the second it stops, has the sound transcribed and hands the text
 * to its parent. useRecorder holds the recording, while useAction covers the stop and the
 * transcription, with their busy state and failures. Together they decide between three looks:
 * ready, recording and busy.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, Platform, Pressable, StyleSheet } from 'react-native';
import { aiAPI } from '@/api/ai';
import { Multipart, type FilePart } from '@/api/multipart';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { showMessage } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { answerOf } from '@/kit/loading/asyncDataError';
import { useRecorder } from '@/kit/useRecorder';

const useNativeDriver = Platform.OS !== 'web';

/** A scale for the button that pulsates while something is being recorded. */
function useBeat(isBeating: boolean) {
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isBeating) return;
    const to = (toValue: number) => Animated.timing(scale, { toValue, duration: 500, useNativeDriver });
    // Grows to 1.2 and back in 500 ms each, so one beat takes a second.
    const beat = Animated.loop(Animated.sequence([to(1.2), to(1)]));
    beat.start();
    return () => {
      // Stopping leaves the scale wherever the beat was, for instance at 1.1, so it is set back
      // afterwards.
      beat.stop();
      scale.setValue(1);
    };
  }, [isBeating, scale]);
  return scale;
}

interface Props {
  onTranscription: (text: string) => void;
  disabled?: boolean;
}

/** Turns speech into text for the message field. It sends nothing: the person reads it first. */
export default function VoiceInputButton({ onTranscription, disabled = false }: Props) {
  const { t } = useTranslation('components');
  const fail = (message: string, title = t('voiceInput.errorTitle')) => void showMessage(title, message);
  // These three report trouble with the recording itself. Failures of the transcription are told
  // by the action below.
  const recorder = useRecorder({
    onRefused: () => fail(t('voiceInput.permissionMessage'), t('voiceInput.permissionTitle')),
    onFailed: () => fail(t('voiceInput.startError')),
    onLost: () => fail(t('voiceInput.processError')),
  });

  // "audio.m4a" is sent as audio/m4a even if the recorder called it audio/mp4. A name without an
  // ending counts as m4a, too.
  const transcribeAudio = async ({ uri, name }: FilePart) => {
    // The server expects the type that the name's ending says. Browsers give an .m4a another one.
    const type = `audio/${/\.(\w+)$/.exec(name)?.[1] ?? 'm4a'}`;
    return (await aiAPI.speechToText(new Multipart({ audio: { uri, name, type } }))).text;
  };
  const stopping = useAction(
    async () => {
      const recording = await recorder.stop();
      // Without a recording nothing is uploaded, and an empty transcription leaves the message
      // field as it was.
      const text = recording && (await transcribeAudio(recording));
      if (text) onTranscription(text);
    },
    {
      show: 'dialog',
      failureTitle: t('voiceInput.errorTitle'),
      // Returning null means that the dialog has already been shown, here with a title of its own,
      // so no second one follows.
      failure: ({ status, cause }) => {
        if (status === 501 || status === 503) {
          fail(t('voiceInput.unavailableMessage'), t('voiceInput.unavailableTitle'));
          return null;
        }
        // The reason is checked to be text before it is shown, and only that of a 400 is passed
        // on: a 500 with "Oops" gives the general message.
        const reason = answerOf<{ error: unknown }>(cause)?.error;
        return status === 400 && typeof reason === 'string' ? reason : t('voiceInput.transcribeError');
      },
    },
  );

  const { busy } = stopping;
  // Busy comes first: the recorder may still count as recording while it is being stopped, but the
  // button then shows the spinner and stands still.
  const isRecording = recorder.isRecording && !busy;
  const scale = useBeat(isRecording);
  const handlePress = () => void (recorder.isRecording ? stopping.run() : recorder.start());
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <Pressable
        role="button"
        aria-label={t(isRecording ? 'voiceInput.stop' : busy ? 'voiceInput.processing' : 'voiceInput.start')}
        aria-disabled={disabled || busy}
        aria-busy={busy}
        disabled={disabled || busy}
        onPress={handlePress}
        style={[styles.button, isRecording && styles.recording, disabled && !busy && styles.disabled]}
      >
        {busy ? (
          <ActivityIndicator size="small" color={COLORS.accent} />
        ) : isRecording ? (
          <Icon name="square" size={18} color={COLORS.textInverse} fill={COLORS.textInverse} />
        ) : (
          <Icon name="mic" size={22} color={COLORS.accent} />
        )}
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    marginVertical: 2, // centred beside the field, which is 48 high
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: COLORS.surfaceLight,
  },
  recording: { backgroundColor: COLORS.danger },
  disabled: { opacity: 0.5 },
});
