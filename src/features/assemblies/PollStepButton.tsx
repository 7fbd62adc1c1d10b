/*
 * Offers a manager the one step that a poll can take next, and reports the press through `onStep`
 * without sending anything. The poll's status picks the step, and the step picks the title and the
 * look.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { Poll } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { useAssemblyPermissions } from './useAssemblyPermissions';
import type { PollStep } from './usePollSteps';

/**
 * A status that isn't listed here has no next step, so the button disappears.
 */
const NEXT: Partial<Record<Poll['status'], PollStep>> = { PENDING: 'openPoll', OPEN: 'closePoll' };

export interface PollStepProps {
  poll: Poll;
  busy: boolean;
  onStep: (step: PollStep) => void;
}

interface Props extends PollStepProps {
  /** The page that it stands on, whose texts it takes. */
  page: 'detail' | 'live';
  style?: StyleProp<ViewStyle>;
}

/** For managers: opens or closes a poll. */
export function PollStepButton({ page, poll, busy, onStep, style }: Props) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  const step = NEXT[poll.status];
  // Stands below the hooks, which React needs to run in the same order on each render.
  if (!canManage || !step) return null;
  // "live" and "openPoll" give the key `live.openPoll`, so both pages need texts for both steps.
  const title = t(`${page}.${step}`);
  return (
    <Button
      title={title}
      accessibilityLabel={`${title}: ${poll.title}`}
      variant={step === 'openPoll' ? 'primary' : 'outline'}
      size="small"
      loading={busy}
      onPress={() => onStep(step)}
      style={style}
    />
  );
}
