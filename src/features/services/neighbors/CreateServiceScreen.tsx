/*
 * Holds the form for a directory service, used for posting and editing alike. The screen passes a
 * handed-on listing through `HandedOn`, and the inner form turns it into field values with
 * `formOf`. On submit the values are checked, turned back into fields by `fieldsOf`, and sent as
 * an update or as a new post. The operator's role adds the promotion switch and its expiry, and
 * once the form has succeeded the screen goes back.
 */
import { View } from 'react-native';
import { idOf } from '@/api/refs';
import { serviceCatalogAPI, type ServiceListing } from '@/api/serviceCatalog';
import { SERVICE_CATEGORIES } from '@/api/serviceWords';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Combo } from '@/kit/fields/Combo';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FilesField } from '@/kit/files/FilesField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { bringIntoSight } from '@/kit/layout/scrolling';
import { HandedOn } from '@/kit/loading/HandedOn';
import type { ScreenProps } from '@/kit/routing/screens';
import { serviceCategoryName } from '@/kit/values/serviceCategory';
import { useAuth } from '@/session/session';
import { fieldsOf, formOf, type Until } from './serviceForm';

/**
 * Shared by `HandedOn` and the form, so both fetch the record in the same way, by its id.
 */
const reread = ({ _id }: ServiceListing) => serviceCatalogAPI.get(_id);

/** Posts a service in the building's directory, or edits one. The operator can promote it in all buildings. */
export default function CreateServiceScreen({ navigation, route }: ScreenProps<'CreateService'>) {
  // Without route params both are undefined, which opens an empty form for a new service.
  const { listing, forcePromo } = route.params ?? {};
  return (
    <HandedOn record={listing} reread={reread}>
      {(current) => <ServiceForm listing={current} forcePromo={forcePromo} onDone={() => navigation.goBack()} />}
    </HandedOn>
  );
}

interface Props {
  /**
   * Present when editing. It decides between update and create, and between the two sets of button
   * and success texts.
   */
  listing?: ServiceListing;
  /**
   * Passed on to `formOf` along with the stored listing, and counted as a promoted start.
   */
  forcePromo?: boolean;
  onDone: () => void;
}

function ServiceForm({ listing, forcePromo, onDone }: Props) {
  const { t } = useTranslation('services');
  const { user, hasRole } = useAuth();
  // Governs the promotion fields on the screen and is also passed to `fieldsOf`, so the fields
  // that are sent depend on the role too.
  const isOperator = hasRole(['SUPER_ADMIN']);
  // Tells a promotion that was there on opening from one switched on by hand. In the second case
  // the expiry choice appears below the switch while the form is in use, and is scrolled into
  // sight.
  const startsPromoted = listing?.isPromotional || forcePromo;
  const post = useSendOnce({
    kind: 'service',
    send: serviceCatalogAPI.create,
    // The directory also lists what others posted. Narrowing it to this user's own services keeps
    // a neighbour's listing with an equal name and category from being taken for the one just
    // sent.
    list: async () => (await serviceCatalogAPI.list()).filter(({ createdBy }) => idOf(createdBy) === user?._id),
    // Name and category decide, the phone does not: two posts named "Clases" in one category are
    // the same here even if their numbers differ.
    isSame: (service, sent) => service.name === sent.name && service.category === sent.category,
    nameOf: ({ name }) => name,
  });
  // Takes a function instead of fixed values, so that values can be worked out from whichever
  // stored record it is given. The pairs under `together` depend on each other: `categoryOther` is
  // shown only for the category `OTRO`, and `until` only while `promotional` is on.
  const form = useForm((stored?: ServiceListing) => formOf(stored, forcePromo), {
    record: listing,
    reread,
    together: [
      ['category', 'categoryOther'],
      ['promotional', 'until'],
    ],
    // A field passes when its entry is false. Trimming makes a name or phone of mere spaces count
    // as empty; the category comes from a list and needs no trimming.
    check: ({ name, category, phone }) => ({
      name: !name.trim() && t('form.nameRequired'),
      category: !category && t('form.categoryRequired'),
      phone: !phone.trim() && t('form.phoneRequired'),
    }),
    // An edit names its record by id. A new service has no id yet, so it goes through `post`,
    // which can recognise it among the user's services.
    send: (values) => {
      const fields = fieldsOf(values, isOperator);
      return listing ? serviceCatalogAPI.update(listing._id, fields) : post(fields);
    },
    about: ({ name }) => name,
    failure: t('form.error'),
    success: t(listing ? 'form.savedChanges' : 'form.published'),
    whenInFront: onDone,
  });
  const { field, values, busy } = form;

  // The value completes the translation key, so `3m` reads `form.expiry3m`. A new period needs a
  // text under that name and a place in `Until`.
  const ends: { value: Until; label: string }[] = [
    { value: 'indefinite', label: t('form.expiryIndefinite') },
    ...(['1m', '3m', '6m', '12m'] as const).map((value) => ({ value, label: t(`form.expiry${value}`) })),
  ];
  // Keeping the present end is offered first, and only where there is one. The date comes from the
  // form's own record instead of the `listing` prop, so the label matches the record the form
  // works with.
  if (form.record?.expiresAt) {
    ends.unshift({ value: 'keep', label: t('form.expiryKeep', { date: formatDate(form.record.expiresAt) }) });
  }
  return (
    <FormScreen
      footer={
        <Button
          title={t(listing ? 'form.save' : 'form.submit')}
          size="large"
          fullWidth
          loading={busy}
          onPress={form.submit}
        />
      }
    >
      <Input
        {...field('name')}
        label={t('form.name')}
        placeholder={t('form.namePlaceholder')}
        required
        autoCapitalize="words"
      />
      <Combo
        {...field('category')}
        label={t('form.category')}
        placeholder={t('form.categoryPlaceholder')}
        required
        options={SERVICE_CATEGORIES.map((value) => ({ value, label: serviceCategoryName(value) }))}
      />
      {values.category === 'OTRO' && (
        <Input
          {...field('categoryOther')}
          label={t('form.categoryOther')}
          placeholder={t('form.categoryOtherPlaceholder')}
        />
      )}
      <Input
        {...field('phone')}
        {...FIELDS.phone}
        label={t('form.phone')}
        placeholder={t('form.phonePlaceholder')}
        required
      />
      <Input {...field('email')} {...FIELDS.email} label={t('form.email')} placeholder={t('form.emailPlaceholder')} />
      <Input
        {...field('website')}
        label={t('form.website')}
        placeholder={t('form.websitePlaceholder')}
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Input
        {...field('address')}
        label={t('form.address')}
        placeholder={t('form.addressPlaceholder')}
        autoComplete="street-address"
        textContentType="fullStreetAddress"
      />
      <Input {...field('comment')} label={t('form.comment')} placeholder={t('form.commentPlaceholder')} multiline />
      <FilesField
        {...field('images')}
        label={t('form.image')}
        size={110}
        replaces
        present={listing?.image}
        removeLabel={() => t('form.removeImage')}
        ways={[
          {
            from: 'gallery',
            title: t(values.images.length || listing?.image ? 'form.changeImage' : 'form.addImage'),
            unnamed: 'service.jpg',
            refused: { title: t('form.photoPermissionTitle'), message: t('form.photoPermission') },
            failed: t('form.imageError'),
          },
        ]}
      />
      {isOperator && (
        <>
          <SwitchRow {...field('promotional')} label={t('form.promotional')} help={t('form.promotionalHint')} />
          {values.promotional && (
            <View ref={startsPromoted ? undefined : bringIntoSight}>
              <Combo {...field('until')} label={t('form.expiry')} options={ends} />
            </View>
          )}
        </>
      )}
    </FormScreen>
  );
}
