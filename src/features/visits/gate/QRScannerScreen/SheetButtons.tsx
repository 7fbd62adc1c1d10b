/*
 * Puts a cancel button and a confirming one in a row; while `busy`, cancelling is disabled and the
 * other button shows that it is loading.
 */
import { useTranslation } from '../../../../i18n/text';
import { ButtonRow } from '../../../../kit/ButtonRow';

interface Props {
  title: string;
  busy?: boolean;
  onPress: () => void;
  onCancel: () => void;
}

export function SheetButtons({ title, busy, onPress, onCancel }: Props) {
  const { t } = useTranslation('security');
  return (
    <ButtonRow
      buttons={[
        { title: t('common.cancel'), variant: 'outline', disabled: busy, onPress: onCancel },
        { title, loading: busy, onPress },
      ]}
    />
  );
}
