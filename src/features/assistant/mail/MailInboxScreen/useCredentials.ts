import { useEffect, useState } from 'react';
import { mailAPI } from '@/api/mail';
import { useTranslation } from '@/i18n/text';
import { trimmed, useForm } from '@/kit/forms/useForm';
import type { Mailbox } from './useMailbox';

/** The keys of the building's own client at the mail provider. What is typed stays when the card is closed. */
export function useCredentials({ data: status, reloadQuietly }: Mailbox['status']) {
  const { t } = useTranslation('adminOps');
  const [editing, setEditing] = useState(false);
  const isOpen = !!status && (editing || !status.configured);
  /** A secret belongs to one client. Where the status doesn't name the client, the server decides. */
  const hasSecretOf = (clientId: string) =>
    !!status?.configured && (!status.clientId || status.clientId === clientId.trim());
  const form = useForm(
    { clientId: '', clientSecret: '' },
    {
      check: ({ clientId, clientSecret }) => ({
        clientId: !clientId.trim() && t('mail.setup.clientIdMissing'),
        clientSecret: !clientSecret.trim() && !hasSecretOf(clientId) && t('mail.setup.clientSecretMissing'),
      }),
      incomplete: (_, said) => said,
      send: (values) => {
        const { clientId, clientSecret } = trimmed(values);
        return mailAPI.saveConfig(clientId, clientSecret);
      },
      repeatable: true,
      failure: t('mail.setup.saveError'),
      success: t('mail.setup.saved'),
      done: () => {
        form.fill({ clientSecret: '' });
        setEditing(false);
        return reloadQuietly();
      },
      leave: isOpen ? undefined : false,
    },
  );

  const { dirty, fill } = form;
  const clientId = status?.clientId;
  useEffect(() => {
    if (clientId && !dirty) fill({ clientId });
    // eslint-disable-next-line react-hooks/exhaustive-deps -- what is typed afterwards isn't overwritten
  }, [clientId]);

  return { form, isOpen, editing, edit: () => setEditing(true), cancel: () => setEditing(false) };
}
export type Credentials = ReturnType<typeof useCredentials>;
