/*
 * A controlled plate input that keeps no text itself: the parent holds the value, gets changes
 * through onChangeText, and locks the field with disabled, which becomes editable={false}.
 */
import { useTranslation } from '../../../i18n/text';
import { Input } from '../../../kit/Input';

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  disabled: boolean;
}

export function PlateField({ value, onChangeText, disabled }: Props) {
  const { t } = useTranslation('security');
  return (
    <Input
      label={t('registerVisit.plateLabel')}
      placeholder={t('registerVisit.platePlaceholder')}
      value={value}
      onChangeText={onChangeText}
      autoCapitalize="characters"
      autoCorrect={false}
      autoComplete="off"
      editable={!disabled}
    />
  );
}
