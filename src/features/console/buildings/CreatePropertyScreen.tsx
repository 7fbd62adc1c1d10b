/*
 * Creates a building from a form of its basic details. Submitting passes the values through
 * `fieldsOf` to `create`, which sends them together with fixed first settings. The answer's
 * `property` then decides the message and the way on: with an id the administrators' screen opens
 * for the new building, without one the screen goes back.
 */
import { propertiesAPI, type PropertyFields } from '@/api/properties';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { ScreenProps } from '@/kit/routing/screens';
import { EMPTY_PROPERTY_BASICS, validatePropertyBasics, type PropertyBasics } from './basics';
import { PropertyBasicFields } from './PropertyBasicFields';

/** What a new building begins with. */
const SETTINGS = { maxAdvanceReservationDays: 30, allowBrokerListings: true };

function fieldsOf(values: PropertyBasics): PropertyFields & { name: string } {
  // Phone and email are taken out so that a blank one can become undefined: "" turns into
  // undefined, while "555" stays as it is. The other fields go on as trimmed.
  const { phone, email, ...fields } = trimmed(values);
  return { ...fields, phone: phone || undefined, email: email || undefined, settings: SETTINGS };
}

/** Adds a building to the service, and leads on to naming its administrators. */
export default function CreatePropertyScreen({ navigation }: ScreenProps<'CreateProperty'>) {
  const { t } = useTranslation('superadmin');
  const create = useSendOnce({
    kind: 'building',
    send: propertiesAPI.create,
    recordIn: ({ property }) => property,
    list: async () => (await propertiesAPI.getAll()).properties ?? [],
    // Name and address must both match exactly, so two buildings of the same name at different
    // addresses aren't taken for one another.
    isSame: (property, sent) => property.name === sent.name && property.address === sent.address,
    nameOf: ({ name }) => name,
  });
  const form = useForm(EMPTY_PROPERTY_BASICS, {
    check: (values) => validatePropertyBasics(values, t),
    changed: (values) => Object.values(values).some(Boolean),
    send: (values) => create(fieldsOf(values)),
    about: ({ name }) => name,
    success: (property) => t(property?._id ? 'createProperty.createdNext' : 'createProperty.createSuccess'),
    failure: t('createProperty.createError'),
    // `replace` takes the form out of the stack, so going back from the administrators doesn't
    // lead to the filled form again. If the answer has an id but no name, the typed name is passed
    // on.
    whenInFront: (property, { name }) =>
      property?._id
        ? navigation.replace('PropertyAdmins', { propertyId: property._id, propertyName: property.name || name.trim() })
        : navigation.goBack(),
  });
  return (
    <FormScreen footer={<FormButtons title={t('createProperty.submit')} busy={form.busy} onSubmit={form.submit} />}>
      <Card variant="outlined" title={t('propertyForm.basicInfo')} gap={SPACING.lg}>
        <PropertyBasicFields form={form} onSubmitLast={form.submit} />
      </Card>
    </FormScreen>
  );
}
