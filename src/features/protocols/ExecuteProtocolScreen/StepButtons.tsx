import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import type { ProtocolStep } from '@/api/protocols';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button, type ButtonProps } from '@/kit/Button';
import { useKeyboardIsOpen } from '@/kit/layout/keyboard';

type Look = Partial<ButtonProps>;

const LOOKS: Partial<Record<string, Look>> = {
  success: { variant: 'primary' },
  danger: { variant: 'outline', color: COLORS.danger },
};

interface Props {
  step: ProtocolStep;
  /** Which of the step's transitions is being sent. */
  sending: number | null;
  disabled: boolean;
  /** Looks disabled, as something is still missing; a press tells what. */
  premature: boolean;
  onPress: (way: number) => void;
}

/** One button to go on, or one for each option of a decision. */
export function StepButtons({ step: { type, transitions = [] }, sending, disabled, premature, onPress }: Props) {
  const { t } = useTranslation('protocols');
  const { height } = useWindowDimensions();
  const isTyping = useKeyboardIsOpen();
  const renderButton = (way: number, title: string, look: Look) => (
    <Button
      key={way}
      title={title}
      size="large"
      fullWidth
      loading={sending === way}
      disabled={disabled}
      premature={premature}
      onPress={() => onPress(way)}
      {...look}
    />
  );
  if (type === 'DECISION' && transitions.length) {
    // Many options scroll, so that the instructions and the notes above them stay visible.
    return (
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={[styles.ways, { maxHeight: height / (isTyping ? 5 : 2) }]}
        contentContainerStyle={styles.list}
      >
        {transitions.map(({ label, style = '' }, way) =>
          renderButton(way, label, LOOKS[style] ?? { variant: 'outline' }),
        )}
      </ScrollView>
    );
  }
  return transitions[0]?.nextStepId
    ? renderButton(0, t('execute.continue'), { icon: 'arrow-right', iconPosition: 'right' })
    : renderButton(0, t('execute.finish'), { icon: 'check' });
}

const styles = StyleSheet.create({ ways: { flexGrow: 0 }, list: { gap: SPACING.md } });
