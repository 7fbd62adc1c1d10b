/*
 * Shows the form that creates, changes or deletes one provider. The route picks the mode: a record
 * is opened for editing, while `isNew` starts empty, and having a record or not later picks update
 * or create on save and shows or hides the delete button. Values go from the record through
 * `formOf` into the fields, and back through `fieldsOf` to the API. Saving and deleting are
 * separate actions, and each keeps the other's button disabled while it is busy.
 */
import { providersAPI, type Provider, type ProviderFields } from '@/api/providers';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { DeleteButton } from '@/kit/DeleteButton';
import { looksLikeEmail } from '@/kit/fields/email';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { EntryCard } from '@/kit/forms/EntryCard';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Heading } from '@/kit/Heading';
import { HandedOn } from '@/kit/loading/HandedOn';
import type { ScreenProps } from '@/kit/routing/screens';
import { fieldsOf, formOf, NO_CONTACT } from './provider';

/**
 * Looks the provider up by `_id` in the whole list. The result is undefined when the provider is
 * no longer there, while a failed request rejects, so "gone" and "could not ask" stay apart.
 */
const reread = async ({ _id }: Provider) => (await providersAPI.list()).providers?.find((each) => each._id === _id);

export default function ProviderEditScreen({ navigation, route }: ScreenProps<'ProviderEdit'>) {
  // `isNew` wins over `provider`: with both set, no record is handed on.
  const { provider, isNew } = route.params;
  return (
    <HandedOn record={isNew ? undefined : provider} reread={reread}>
      {(record) => <ProviderForm record={record} onDone={() => navigation.goBack()} />}
    </HandedOn>
  );
}

function ProviderForm({ record, onDone }: { record?: Provider; onDone: () => void }) {
  const { t } = useTranslation('adminOps');
  // When the answer to a create gets lost, sending it again could add the provider twice. `list`
  // and `isSame` give the means to recognise one that has already arrived.
  const create = useSendOnce<ProviderFields, Provider, void>({
    kind: 'provider',
    send: providersAPI.create,
    list: async () => (await providersAPI.list()).providers,
    // The sender doesn't know the `_id` of a new provider yet, so the exact name is compared, as
    // it left `fieldsOf`.
    isSame: (provider, sent) => provider.name === sent.name,
    nameOf: ({ name }) => name,
  });

  const form = useForm(formOf, {
    record,
    reread,
    check: ({ name, contacts }) => ({
      name: !name.trim() && t('providers.edit.alerts.missingNameMessage'),
      contacts: contacts.map(({ email }) => ({
        email: !!email.trim() && !looksLikeEmail(email) && t('providers.edit.emailInvalid'),
      })),
    }),
    // The parentheses matter: without them `await` would bind to `record` alone, and a failed
    // request would escape the form.
    send: async (values) => {
      const fields = fieldsOf(values);
      await (record ? providersAPI.update(record._id, fields) : create(fields));
    },
    about: ({ name }) => name,
    success: t('providers.edit.saved'),
    failure: t('providers.edit.alerts.saveError'),
    whenInFront: onDone,
  });
  // Takes the record and not the form's values, so the question names the provider as it is
  // stored, even after the name field was edited.
  const remove = useAction(({ _id }: Provider) => providersAPI.remove(_id), {
    ask: ({ name }) => ({
      title: t('providers.edit.confirmDeleteTitle'),
      message: t('providers.edit.confirmDeleteMessage', { name }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t('providers.edit.deleted'),
    failure: t('providers.edit.alerts.deleteError'),
    whenInFront: onDone,
  });

  const { field } = form;
  // Cards are keyed by the entry's own key, not its position; `at` only gives the visible number.
  // The remove label is passed while there are at least two contacts.
  const contacts = form.entries('contacts');
  return (
    <FormScreen
      footer={
        <Button
          title={t('common.save')}
          size="large"
          fullWidth
          loading={form.busy}
          disabled={remove.busy}
          onPress={form.submit}
        />
      }
    >
      <Fields card>
        <Input
          {...field('name')}
          label={t('providers.edit.name')}
          placeholder={t('providers.edit.namePlaceholder')}
          required
          autoCapitalize="words"
        />
        <Input
          {...field('service')}
          label={t('providers.edit.service')}
          placeholder={t('providers.edit.servicePlaceholder')}
          autoCapitalize="sentences"
        />
        <SwitchRow {...field('hasContract')} label={t('providers.edit.hasContract')} />
        <Input
          {...field('periodicity')}
          label={t('providers.edit.periodicity')}
          placeholder={t('providers.edit.periodicityPlaceholder')}
          autoCapitalize="sentences"
        />
      </Fields>
      <Heading icon="users">{t('providers.edit.contacts')}</Heading>
      {contacts.map((contact, at) => (
        <EntryCard
          key={contact.key}
          entry={contact}
          title={t('providers.edit.contactNum', { num: at + 1 })}
          removeLabel={contacts.length > 1 ? t('providers.edit.removeContactA11y', { num: at + 1 }) : undefined}
        >
          <Input {...contact.field('name')} label={t('providers.edit.contactName')} autoCapitalize="words" />
          <Input {...contact.field('phone')} label={t('providers.edit.contactPhone')} keyboardType="phone-pad" />
          <Input
            {...FIELDS.email}
            {...contact.field('email')}
            autoComplete="off"
            label={t('providers.edit.contactEmail')}
          />
        </EntryCard>
      ))}
      <Button
        title={t('providers.edit.addContact')}
        icon="plus"
        variant="outline"
        fullWidth
        disabled={form.busy}
        onPress={() => form.add('contacts', NO_CONTACT)}
      />
      <Fields card>
        <Input
          {...field('notes')}
          label={t('providers.edit.notes')}
          placeholder={t('providers.edit.notesPlaceholder')}
          multiline
          autoCapitalize="sentences"
        />
      </Fields>
      {record && (
        <DeleteButton
          title={t('providers.edit.deleteAction')}
          loading={remove.busy}
          disabled={form.busy}
          onPress={() => remove.run(record)}
        />
      )}
    </FormScreen>
  );
}
