import { useRef } from 'react';
import { Platform, type TextInputInstance, type ViewInstance } from 'react-native';
import { Input, type InputProps } from '@/kit/fields/Input';
import { keepTemp } from './temperature';

interface Props extends Omit<InputProps, 'ref'> {
  ref?: (element: ViewInstance | null) => void;
  /** Comes back when everything is deleted. */
  standard?: string;
}

/** A field for degrees. Focusing it selects its text, so that another temperature is simply typed over it. */
export function TempField({ ref, value, standard = '', onChange, ...props }: Props) {
  const field = useRef<ViewInstance>(null);
  return (
    <Input
      {...props}
      ref={(element) => {
        field.current = element;
        ref?.(element);
      }}
      value={value || standard}
      onChange={(text) => {
        onChange?.(text);
        // The standard that comes back is selected as well: typed behind it, "18" would become "2418".
        if (!text && standard) requestAnimationFrame(() => selectAll(field.current, standard.length));
      }}
      keyboardType="decimal-pad"
      clean={keepTemp}
      selectTextOnFocus
    />
  );
}

function selectAll(element: ViewInstance | null, length: number) {
  const field = element as (TextInputInstance & HTMLInputElement) | null;
  if (Platform.OS === 'web') field?.setSelectionRange(0, length);
  else field?.setSelection(0, length);
}
