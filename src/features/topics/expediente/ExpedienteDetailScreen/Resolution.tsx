/*
 * Collects optional grounds and sends one of two decisions on a measure in the status EN_VOTACION.
 * A press passes the whole `DECISIONS` entry to `run`, so the question, the busy state and the
 * request all draw on the same object. In any other status the card gives way to the unsent
 * grounds, or to nothing.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { expedienteAPI } from '@/api/expediente';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Unsent } from '@/kit/conversation/Unsent';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import type { PartProps } from './useMeasure';

/**
 * `value` is what the server gets and what the re-read record is compared with. `label` serves as
 * button, question title and confirm button alike, `warning` as the question's message.
 */
const DECISIONS = [
  {
    value: 'ACCEPTED',
    icon: 'check',
    color: COLORS.success,
    label: 'detail.resolveAccept',
    warning: 'detail.resolveConfirmAcceptBody',
  },
  {
    value: 'REJECTED',
    icon: 'x',
    color: COLORS.danger,
    label: 'detail.resolveReject',
    warning: 'detail.resolveConfirmRejectBody',
  },
] as const;

/**
 * Lets the administration accept or reject the defence. This closes the measure and can't be undone. Afterwards it only
 * shows the grounds that were still being written when somebody else decided.
 */
export function Resolution({ expediente, settle }: PartProps) {
  const { t } = useTranslation('expediente');
  const [note, setNote] = useState('');
  // Blank grounds are sent as `undefined` rather than as an empty string. The second argument of
  // `settle` recognises the decision by its value alone, not by the grounds.
  const { run, busy, isBusy } = useAction(
    ({ value }: (typeof DECISIONS)[number]) =>
      settle(
        expedienteAPI.resolve(expediente._id, value, note.trim() || undefined),
        ({ resolution }) => resolution === value,
      ),
    {
      // Keyed by value so that just the pressed button shows the spinner, while `busy` disables
      // both buttons and the input.
      busyKey: ({ value }) => value,
      ask: ({ value, label, warning }) => ({
        title: t(label),
        message: t(warning),
        confirmText: t(label),
        destructive: value === 'REJECTED',
      }),
      about: () => expediente.title,
      // Emptying the note makes `isUnsent` false, so grounds that were delivered aren't offered
      // again as unsent.
      done: () => setNote(''),
      success: t('detail.resolvedToast'),
      failure: t('detail.resolveError'),
    },
  );
  // After a lost response, the grounds that were given may be these very ones.
  const isUnsent = !!note.trim() && !busy && note.trim() !== expediente.resolutionNote;
  // Has to run before the early return below: React requires the hooks to be the same on every
  // render, and the grounds need guarding after the status has changed too.
  useUnsavedChanges(isUnsent);
  // `isUnsent` is `false` when nothing is left over, and React renders nothing for it.
  if (expediente.status !== 'EN_VOTACION') {
    return isUnsent && <Unsent text={note} files={[]} onDiscard={() => setNote('')} />;
  }
  return (
    <Card title={t('detail.resolveTitle')}>
      <Text style={styles.hint}>{t('detail.resolveHint')}</Text>
      <Input
        value={note}
        onChange={setNote}
        disabled={busy}
        accessibilityLabel={t('detail.resolveNotePlaceholder')}
        placeholder={t('detail.resolveNotePlaceholder')}
        multiline
        autoCapitalize="sentences"
      />
      {DECISIONS.map((decision) => (
        <Button
          key={decision.value}
          title={t(decision.label)}
          icon={decision.icon}
          variant="outline"
          color={decision.color}
          fullWidth
          disabled={busy}
          loading={isBusy(decision.value)}
          onPress={() => void run(decision)}
        />
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({ hint: TEXTS.small });
