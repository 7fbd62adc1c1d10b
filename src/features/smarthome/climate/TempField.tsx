import { useRef } from 'react';
import { Platform, type TextInputInstance, type ViewInstance } from 'react-native';
import { Input, type InputProps } from '@/kit/fields/Input';
import { keepTemp } from './temperature';

interface Props extends Omit<InputProps, 'ref'> {
  ref?: (element: ViewInstance | null) => void;
  /** Stands there again when everything is deleted. */
  standard?: string;
}

/** Its text is selected when it is entered, so that another temperature is simply typed over it. */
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
        // So is what comes back: typed behind it, "18" would become "2418".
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
