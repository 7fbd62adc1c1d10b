/*
 * Takes the names, phone and optional e-mail of a new resident, has them created, and then either
 * leaves the screen or shows a card with their invitation link. The options given to `useForm`
 * hold the rules: what is checked, when to ask about a missing e-mail, what is sent and what
 * follows. Sending goes through `useCreate`, which hands back the server's answer or, for a
 * resident found on the list, a new invitation. Once `result` is set, the card takes the form's
 * place.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { fullNameOf } from '@/api/refs';
import { residentsAPI, type ResidentFields, type UnitResident } from '@/api/residents';
import { fallBackTo } from '@/config/log';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Notice } from '@/kit/Notice';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { contactErrors, ContactFields, contactOf, whyRefused } from './ContactFields';
import { resultOf, type InviteResult } from './invitation';
import { InviteResultCard } from './InviteResultCard';

type NewResident = ResidentFields & { isTenant: boolean };
type Answer = Awaited<ReturnType<typeof residentsAPI.create>>;

/**
 * The line breaks keep the parts from running together: without them 'Ann' + 'aLee' would equal
 * 'Anna' + 'Lee'. A missing e-mail counts as an empty one.
 */
const whoIs = ({ firstName, lastName, email = '' }: ResidentFields | UnitResident) =>
  [firstName, lastName, email].join('\n');

/** Adds a resident to the owner's unit: only once, even if an answer gets lost and the form is sent again. */
function useCreate() {
  // Holds the server's full answer, since `create` itself gives back only a resident found on the
  // list. It is a ref because it is read right after the request in the same call, where a state
  // would still have its old value.
  const answer = useRef<Answer>({});
  const create = useSendOnce<NewResident, UnitResident, void>({
    kind: 'resident',
    // `void` makes the result undefined, so that a resident coming out of `create` can only mean
    // one that was found.
    send: async (fields) => void (answer.current = await residentsAPI.create(fields)),
    list: async () => (await residentsAPI.getMyResidents()).residents ?? [],
    isSame: (resident, sent) => whoIs(resident) === whoIs(sent),
    nameOf: fullNameOf,
    about: ({ email }) => email, // an e-mail has only one account
  });
  return async (fields: NewResident): Promise<Answer> => {
    // If the new invitation fails, the answer is `{}`: there is no link, so the form reports the
    // resident as created and the screen goes back.
    const found = await create(fields);
    // An earlier request had created them, but the answer with their link got lost: get another link.
    return found ? residentsAPI.sendInvite(found._id).catch(fallBackTo({})) : answer.current;
  };
}

/** Somebody who is to live in the owner's unit, with or without access to the app. */
export default function CreateResidentScreen({ navigation }: ScreenProps<'CreateResident'>) {
  const { t } = useTranslation('owner');
  const [result, setResult] = useState<InviteResult>();
  const create = useCreate();
  const form = useForm(
    { firstName: '', lastName: '', phone: '', email: '', isTenant: false },
    {
      check: (values) => contactErrors(values),
      // The switch alone doesn't count as a change, nor do blanks. Once the card is shown, there
      // is nothing left to lose.
      changed: ({ isTenant, ...texts }) => !result && Object.values(texts).some((text) => text.trim()),
      // Blanks count as no e-mail here, just as `contactOf` leaves such an e-mail out. Declining
      // leads to the e-mail's field instead of sending.
      ask: ({ email }) =>
        email.trim()
          ? null
          : {
              title: t('createResident.noEmailWarnTitle'),
              message: t('createResident.noEmailWarnBody'),
              confirmText: t('createResident.createShareAction'),
              cancelText: t('createResident.addEmailAction'),
            },
      declined: addEmail,
      // `contactOf` trims the texts and lowers the e-mail first, so the search for an earlier
      // resident compares these cleaned values with the list.
      send: (values) => create({ ...contactOf(values), isTenant: values.isTenant }),
      about: fullNameOf,
      failure: (error) => whyRefused(error, t('createResident.createError')),
      success: ({ inviteLink, invited, message }) => {
        if (inviteLink) return null; // the card that replaces the form says it
        // `||` lets an empty message from the server fall back to the app's own text as well.
        return invited ? message || t('createResident.invitedSent') : t('createResident.createdSuccess');
      },
      // `message` stands after the spread so that the server's text wins over one from `resultOf`.
      whenInFront: (answer, sent) => {
        if (answer.inviteLink) setResult({ ...resultOf(answer, contactOf(sent)), message: answer.message });
        else navigation.goBack();
      },
    },
  );
  // A function declaration, because the options above name it before `form` exists. It must not
  // run until `useForm` has returned.
  function addEmail(): void {
    form.goTo('email');
  }

  // Has to stay below the hooks: React needs the same ones called on each render, with or without
  // a result.
  if (result) {
    return (
      <InviteResultCard
        title={t('createResident.inviteReadyTitle')}
        result={result}
        onDone={() => navigation.goBack()}
      />
    );
  }
  const { field, busy, submit } = form;
  return (
    <FormScreen
      footer={
        <FormButtons
          title={t('createResident.submit')}
          sending={t('createResident.submitting')}
          busy={busy}
          onSubmit={submit}
        />
      }
    >
      <OwnUnit />
      <Text style={styles.subtitle}>{t('createResident.subtitle')}</Text>
      <ContactFields form={form} />
      <SwitchRow
        {...field('isTenant')}
        label={t('createResident.isTenantLabel')}
        help={t('createResident.isTenantHint')}
      />
      <SectionHead icon="mail" title={t('createResident.appAccessSection')} />
      <Notice text={t('createResident.appAccessInfo')} />
      <Input
        {...FIELDS.email}
        {...field('email')}
        onSubmitEditing={submit}
        returnKeyType="done"
        label={t('createResident.email')}
        placeholder={t('createResident.emailPlaceholder')}
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({ subtitle: TEXTS.quiet });
