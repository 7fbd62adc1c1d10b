/*
 * Shows two buttons side by side, one for sharing and one for publishing. `running` picks the one
 * that shows progress, while `disabled` holds for both.
 */
import { memo } from 'react';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';

interface Props {
  running?: 'share' | 'publish';
  disabled: boolean;
  onShare: () => unknown;
  onPublish: () => unknown;
}

/** The buttons that share and publish the finished sheet. */
export const Actions = memo(function Actions({ running, disabled, onShare, onPublish }: Props) {
  const { t } = useTranslation('adminOps');
  return (
    <ButtonRow
      buttons={[
        {
          title: t('comunicado.share'),
          variant: 'secondary',
          icon: 'share-2',
          loading: running === 'share',
          disabled,
          // `void` drops what the handler gives back, even a promise, so the handlers have to deal
          // with their own failures.
          onPress: () => void onShare(),
        },
        {
          title: t('comunicado.publish'),
          icon: 'send',
          loading: running === 'publish',
          disabled,
          onPress: () => void onPublish(),
        },
      ]}
    />
  );
});
