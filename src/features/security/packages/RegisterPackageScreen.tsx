/*
 * Registers an arrived parcel: unit, recipients, sender and optional details. The form's values
 * pass `check`, are turned into the request by `fieldsOf` and go out through `register`, which is
 * given the means to find a parcel that was already made from the same input. `RecipientSelector`
 * depends on the chosen unit and reports whether anybody will be told, which decides the success
 * message. Afterwards the form gives way to the new parcel's page.
 */
import { useState } from 'react';
import type { FilePart } from '@/api/multipart';
import { packagesAPI, type PackageFields } from '@/api/packages';
import { idOf, recordOf } from '@/api/refs';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { RecipientSelector, type Recipients } from '@/kit/fields/RecipientSelector';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { FilesField } from '@/kit/files/FilesField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/**
 * The start values, and through `typeof EMPTY` also the type of the form; the casts keep `null`,
 * 'ALL' and the empty list from narrowing it. `photos` is a list because the file field works with
 * one, though a parcel takes a single photo.
 */
const EMPTY = {
  unitId: null as string | null,
  recipients: 'ALL' as Recipients,
  senderName: '',
  description: '',
  photos: [] as readonly FilePart[],
  trackingNumber: '',
  notes: '',
};

/**
 * Call this with checked values: `unitId!` relies on `check` having refused a missing unit. 'ALL'
 * becomes `undefined`, so no list of recipients is sent, and `photos[0]` is `undefined` when no
 * photo was added.
 */
function fieldsOf({ unitId, recipients, photos, ...texts }: typeof EMPTY): PackageFields {
  return {
    ...trimmed(texts),
    unitId: unitId!,
    recipientIds: recipients === 'ALL' ? undefined : recipients,
    photo: photos[0],
  };
}

/** The front desk's form for a parcel that has arrived. */
export default function RegisterPackageScreen({ navigation }: ScreenProps<'RegisterPackage'>) {
  const { t } = useTranslation('packages');
  const { user } = useAuth();
  const units = useBuildingUnits();
  // Affects nothing but the wording of the success message. The parcel is registered either way,
  // but the message must not claim that somebody was told.
  const [isNobodyNotified, setNobodyNotified] = useState(false);
  // Beside the request itself, this describes how to recognize its result among existing parcels.
  // Unit, sender and tracking number must all agree, and a missing tracking number equals an empty
  // one. Two parcels from one shop to one unit, numbered 'A1' and 'A2', are therefore different,
  // while two without numbers match.
  const register = useSendOnce({
    kind: 'parcel',
    send: packagesAPI.register,
    recordIn: (answer) => answer.package,
    list: async () => {
      const { packages = [] } = await packagesAPI.getAll();
      // Narrows the search to parcels that this user took in, so that an equal one received by a
      // colleague is not mistaken for this one.
      return packages.filter(({ receivedBy }) => idOf(receivedBy) === user?._id);
    },
    // A shop may send the same unit several parcels on one day.
    isSame: (parcel, sent) =>
      idOf(parcel.unitId) === sent.unitId &&
      parcel.senderName === sent.senderName &&
      (parcel.trackingNumber ?? '') === (sent.trackingNumber ?? ''),
    madeAt: ({ receivedAt }) => receivedAt,
    // A sender and a unit give 'sender, unit'. If the unit yields no text, `filter` drops it and
    // no comma is left dangling.
    nameOf: ({ senderName, unitId }) => [senderName, formatUnit(recordOf(unitId))].filter(Boolean).join(', '),
  });
  const form = useForm(EMPTY, {
    // A string is the field's error and `false` means that it is in order. A sender of nothing but
    // spaces is refused, which matches the trimming in `fieldsOf`.
    check: ({ unitId, senderName }) => ({
      unitId: !unitId && t('register.errorSelectUnit'),
      senderName: !senderName.trim() && t('register.errorSenderRequired'),
    }),
    send: (values) => register(fieldsOf(values)),
    // Decides whether there is input worth keeping. `recipients` is taken out and ignored, so
    // changing it alone does not count; `text?.` is needed because `unitId` starts as `null`.
    changed: ({ recipients, photos, ...texts }) =>
      photos.length > 0 || Object.values(texts).some((text) => text?.trim()),
    show: 'dialog',
    failureTitle: t('register.errorRegister'),
    about: ({ senderName }) => senderName,
    success: t(isNobodyNotified ? 'register.registeredUntold' : 'register.registeredToast'),
    // `replace` puts the parcel's page in the place of the form, so going back does not return to
    // a form that was already sent. Without a parcel to show, it leaves the form instead.
    whenInFront: (parcel) => (parcel ? navigation.replace('PackageDetail', { package: parcel }) : navigation.goBack()),
  });
  const { field, values, busy } = form;
  // Shared by the camera and the gallery, which differ below in source and labels.
  const photo = {
    unnamed: 'package.jpg',
    refused: { title: t('register.photoPermissionTitle'), message: t('register.photoPermission') },
  };

  return (
    <FormScreen
      footer={<Button title={t('register.submit')} size="large" fullWidth loading={busy} onPress={form.submit} />}
    >
      <Fields card>
        <UnitField
          {...field('unitId')}
          units={units}
          failure={t('register.unitsLoadError')}
          label={t('register.sectionDestinationUnit')}
          placeholder={t('register.selectUnit')}
          required
        />
      </Fields>
      <RecipientSelector {...field('recipients')} unitId={values.unitId} onNobody={setNobodyNotified} />

      <Card title={t('register.sectionPackageInfo')} gap={SPACING.lg}>
        <Input
          {...field('senderName')}
          label={t('register.inputSender')}
          placeholder={t('register.placeholderSender')}
          required
          maxLength={120}
          autoCapitalize="words"
          autoCorrect={false}
        />
        <Input
          {...field('description')}
          label={t('register.inputDescription')}
          placeholder={t('register.placeholderDescription')}
          autoCapitalize="sentences"
        />
        <FilesField
          {...field('photos')}
          label={t('register.photoLabel')}
          size={140}
          ways={[
            { ...photo, from: 'camera', title: t('register.takePhoto') },
            { ...photo, from: 'gallery', title: t('register.addPhoto'), label: t('register.addPhotoA11y') },
          ]}
          removeLabel={() => t('register.removePhoto')}
        />
        <Input
          {...field('trackingNumber')}
          label={t('register.inputTrackingNumber')}
          placeholder={t('register.placeholderTrackingNumber')}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <Input
          {...field('notes')}
          label={t('register.inputNotes')}
          placeholder={t('register.placeholderNotes')}
          multiline
          autoCapitalize="sentences"
        />
      </Card>
      <Notice icon="qr-code" text={t('register.infoBox')} />
    </FormScreen>
  );
}
