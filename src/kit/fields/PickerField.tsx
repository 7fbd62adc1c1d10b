/*
 * Joins a PickerBox to the FieldFrame around it. What the box reports through `onUnusable` becomes
 * the error of both, ahead of the one the form passes in. The frame's link empties the value with
 * '', and is there only while the field is clearable, not required, filled and enabled.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from '@/i18n/text';
import { fieldA11yLabel, FieldFrame, PRESS_LANDS, type FieldProps } from './FieldFrame';
import { PickerBox, type PickerBoxProps } from './PickerBox';

export interface Clearable {
  placeholder?: string;
  /** Offers a link that empties the field; a required field never has it. */
  clearable?: boolean;
}

interface Props
  extends FieldProps<string>, Pick<Clearable, 'clearable'>, Pick<PickerBoxProps, 'mode' | 'min' | 'max' | 'shown'> {
  spokenValue: string;
}

/** What date and time fields share. */
export function PickerField({
  label,
  required,
  clearable,
  help,
  style,
  accessibilityLabel,
  spokenValue,
  ...box
}: Props) {
  const { t } = useTranslation();
  const { value, onChange, disabled } = box;
  const [unusable, setUnusable] = useState('');
  const [told, setTold] = useState('');
  // The box gets `unusable` at once, the frame only after PRESS_LANDS. An emptied report goes with
  // a timer of 0. A newer report cancels the pending timer, so an outdated one is never shown.
  useEffect(() => {
    const timer = setTimeout(() => setTold(unusable), unusable ? PRESS_LANDS : 0);
    return () => clearTimeout(timer);
  }, [unusable]);
  const error = told || box.error;
  const mayClear = clearable && !required;
  return (
    <FieldFrame
      label={label}
      required={required}
      error={error}
      help={help}
      style={style}
      onClear={mayClear && value && !disabled ? () => onChange('') : undefined}
    >
      <PickerBox
        {...box}
        error={unusable || error}
        onUnusable={setUnusable}
        clearable={mayClear}
        spoken={accessibilityLabel ?? fieldA11yLabel(label, required, spokenValue, t('field.requiredHint'))}
      />
    </FieldFrame>
  );
}
