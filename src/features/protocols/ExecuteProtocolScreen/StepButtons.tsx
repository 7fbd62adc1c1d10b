import type { ProtocolStep } from '../../../api/protocols';
import { useTranslation } from '../../../i18n/text';
import { Button, type ButtonVariant } from '../../../kit/Button';
import { isDecision } from './run';

const LOOKS: Record<string, ButtonVariant | undefined> = { success: 'primary', danger: 'danger' };

interface Props {
  step: ProtocolStep;
  /** The way that is being sent. */
  sending: number | null;
  disabled: boolean;
  /** Something is still missing: a press tells what. */
  premature: boolean;
  onPress: (way: number) => void;
}

/** One button goes on; a decision has one for each way. */
export function StepButtons({ step: { type, transitions = [] }, sending, disabled, premature, onPress }: Props) {
  const { t } = useTranslation('protocols');
  const draw = (way: number, title: string, look: Partial<Parameters<typeof Button>[0]>) => (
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
  if (isDecision(type)) {
    return transitions.map(({ label, style = '' }, way) => draw(way, label, { variant: LOOKS[style] ?? 'outline' }));
  }
  return transitions[0]?.nextStepId
    ? draw(0, t('execute.continue'), { icon: 'arrow-right', iconPosition: 'right' })
    : draw(0, t('execute.finish'), { icon: 'check' });
}
