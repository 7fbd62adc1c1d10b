import { Input, type InputProps } from '../../../kit/Input';
import { keepTemp } from './temperature';

/** Its text is selected when it is entered, so that another temperature is simply typed over it. */
export const TempField = (props: InputProps) => (
  <Input {...props} keyboardType="decimal-pad" clean={keepTemp} selectTextOnFocus />
);
