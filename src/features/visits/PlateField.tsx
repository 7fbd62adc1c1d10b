import { useTranslation } from '../../i18n/text';
import { Input, type InputProps } from '../../kit/Input';

interface Props extends InputProps {
  onChangeText: (text: string) => void;
}

/** A number plate, in capitals however it is typed. */
export function PlateField({ onChangeText, ...field }: Props) {
  const { t } = useTranslation('security');
  return (
    <Input
      label={t('registerVisit.plateLabel')}
      placeholder={t('registerVisit.platePlaceholder')}
      autoCapitalize="characters"
      autoCorrect={false}
      autoComplete="off"
      {...field}
      onChangeText={(text) => onChangeText(text.toUpperCase())}
    />
  );
}
