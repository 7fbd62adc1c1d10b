/*
 * Presets the form's Input for number plates with texts, capitals and keyboard settings. The
 * caller's props are spread last, so a label or placeholder passed in replaces the one here.
 */
import { useTranslation } from '@/i18n/text';
import { Input, type InputProps } from '@/kit/fields/Input';

const inCapitals = (text: string) => text.toUpperCase();

/** A number plate, in capitals however it is typed. */
export function PlateField(field: InputProps) {
  const { t } = useTranslation('security');
  return (
    <Input
      label={t('registerVisit.plateLabel')}
      placeholder={t('registerVisit.platePlaceholder')}
      clean={inCapitals}
      autoCapitalize="characters"
      autoCorrect={false}
      autoComplete="off"
      {...field}
    />
  );
}
