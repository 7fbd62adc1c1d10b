import { memo, useState } from 'react';
import { amountText, keepNumber, readAmount, readNumber, sanitizeAmount } from '@/i18n/format';
import { Input, type InputProps } from './Input';

interface Props extends Omit<InputProps, 'value' | 'onChange' | 'clean'> {
  /** Null while the field is empty. */
  value: number | null;
  onChange: (value: number | null) => void;
  /** The most decimal places; none unless set. */
  decimals?: number;
  /** An amount of money, which may have thousands: "385.000" is 385000. */
  money?: boolean;
}

/** A number. The text stays as it was typed: "12,5" is 12.5. */
export const NumberField = memo(function NumberField({ value, onChange, decimals = 0, money, ...field }: Props) {
  const [typed, setTyped] = useState('');
  const read = money ? readAmount : readNumber;
  const keep = (text: string) => {
    if (!money) return keepNumber(text, decimals);
    const kept = sanitizeAmount(text);
    // Without its last digit, "1,250,000" would be another amount: what separates thousands gives way first.
    return kept.length > (field.maxLength ?? Infinity) ? kept.replace(/[.,](?=\d{3}(?!\d))/g, '') : kept;
  };
  const stored = value === null ? '' : money ? amountText(value) : String(value);
  return (
    <Input
      keyboardType={decimals || money ? 'decimal-pad' : 'number-pad'}
      {...field}
      value={read(typed) === value ? typed : stored}
      clean={keep}
      onChange={(text) => {
        setTyped(text);
        onChange(read(text));
      }}
    />
  );
});
