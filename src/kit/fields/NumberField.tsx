import { memo, useState } from 'react';
import { keepNumber, readNumber } from '@/i18n/format';
import { Input, type InputProps } from './Input';

interface Props extends Omit<InputProps, 'value' | 'onChange' | 'clean'> {
  /** Null where none is typed. */
  value: number | null;
  onChange: (value: number | null) => void;
  /** How many an amount may have; a whole number has none. */
  decimals?: number;
}

/** A number. The text stays as it was typed: "1,250" is 1250, "12,5" is 12.5. */
export const NumberField = memo(function NumberField({ value, onChange, decimals = 0, ...field }: Props) {
  const [typed, setTyped] = useState('');
  return (
    <Input
      keyboardType={decimals ? 'decimal-pad' : 'number-pad'}
      {...field}
      value={readNumber(typed) === value ? typed : String(value ?? '')}
      clean={(text) => keepNumber(text, decimals)}
      onChange={(text) => {
        setTyped(text);
        onChange(readNumber(text));
      }}
    />
  );
});
