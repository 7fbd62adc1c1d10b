import { useCallback, useMemo } from 'react';
import { useTranslation } from '@/i18n/text';
import { Combo } from '@/kit/fields/Combo';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { useLatest } from '@/kit/useLatest';
import { useFlow } from './flow';

interface Props extends Pick<FieldProps<string | null>, 'onChange' | 'disabled' | 'label'> {
  value: string | null | undefined;
  /** The step that it leads on from, which can't lead to itself. */
  from: string;
}

/** Stands for the end in the list of choices; records hold null. */
const END = '__end';

/** Where a way leads: to another step, or to the end. */
export function TargetField({ from, value, onChange, ...field }: Props) {
  const { t } = useTranslation('protocols');
  const { choices } = useFlow();
  const options = useMemo(
    () => [...choices.filter((choice) => choice.value !== from), { value: END, label: t('create.endProtocol') }],
    [choices, from, t],
  );
  const latest = useLatest(onChange);
  const choose = useCallback((target: string) => latest.current(target === END ? null : target), [latest]);
  return <Combo {...field} value={value || END} options={options} onChange={choose} />;
}
