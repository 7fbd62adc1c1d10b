/*
 * Shows a control point's QR card in a dialog and shares that card as an image. The parent decides
 * by the point it passes whether the dialog is open, so the component stays mounted without one,
 * and the card must cope with a missing point. The buttons exist only while there is a point,
 * which is why both handlers can rely on it.
 */
import { useRef } from 'react';
import { View, type ViewInstance } from 'react-native';
import type { ControlPoint } from '@/api/patrol';
import { recordOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { QrShareCard } from '@/kit/codes/QrShareCard';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { shareQrImage } from '@/kit/values/share';
import { useAuth } from '@/session/session';

interface Props {
  /** The dialog is open as long as there is one. */
  point?: ControlPoint;
  onClose: () => void;
  onEdit: (point: ControlPoint) => void;
}

/** The code that is fixed at a point, to be shared as a picture. */
export function PointCode({ point, onClose, onEdit }: Props) {
  const { t } = useTranslation('adminUsers');
  const { user } = useAuth();
  // Refers to the View around the card, which is what gets shared. Its collapsable={false}
  // matters: Android may otherwise flatten a plain wrapper away, leaving no native view to take a
  // picture of.
  const card = useRef<ViewInstance>(null);
  const share = useAction(async ({ name }: ControlPoint) => {
    const message = t('patrol.shareMessage', { name });
    // A falsy result means that nothing was shared, and doesn't throw, so the message for it has
    // to be shown here.
    const isShared = await shareQrImage(card, { dialogTitle: t('patrol.shareDialog'), message });
    if (!isShared) toast.error(t('patrol.shareError'));
  });
  return (
    <CardDialog
      visible={!!point}
      onClose={onClose}
      title={t('patrol.qrTitle')}
      closeLabel={t('patrol.close')}
      footer={
        point && (
          <ButtonRow
            buttons={[
              { title: t('patrol.edit'), icon: 'pencil', variant: 'outline', onPress: () => onEdit(point) },
              { title: t('patrol.share'), icon: 'share-2', loading: share.busy, onPress: () => share.run(point) },
            ]}
          />
        )
      }
    >
      <View ref={card} collapsable={false}>
        <QrShareCard
          qrValue={point?.qrCode}
          propertyName={recordOf(user?.propertyId)?.name}
          title={point?.name}
          lines={[point?.location]}
          hint={t('patrol.qrHint')}
          size={200}
        />
      </View>
    </CardDialog>
  );
}
