/*
 * Edits a resident handed over by the route and, where an e-mail is added, invites them to the
 * app. `HandedOn` and `useForm` both get the record together with `reread`, which fetches its
 * present state. Saving ends in one of three outcomes: an invitation, 'saved' or 'notInvited';
 * `done`, `success` and `whenInFront` each react to their part of it. An invitation puts a card in
 * the form's place, while the other two close the screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import { residentsAPI, type UnitResident } from '@/api/residents';
import { logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { HandedOn } from '@/kit/loading/HandedOn';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { contactErrors, ContactFields, contactOf, whyRefused } from './ContactFields';
import { resultOf, type InviteResult } from './invitation';
import { InviteResultCard } from './InviteResultCard';

/**
 * Reads the whole list and picks the resident by id. The result is undefined if they are no longer
 * on it or the answer has no list.
 */
const reread = async ({ _id }: UnitResident) =>
  (await residentsAPI.getMyResidents()).residents?.find((each) => each._id === _id);

/** A resident's names and phone, and an e-mail for whoever has none: it opens the app to them. */
export default function EditResidentScreen({ navigation, route }: ScreenProps<'EditResident'>) {
  return (
    <HandedOn record={route.params.resident} reread={reread}>
      {(resident) => <ResidentForm resident={resident!} onDone={() => navigation.goBack()} />}
    </HandedOn>
  );
}

/**
 * A component of its own, because hooks can't be called in the render function that `HandedOn` is
 * given.
 */
function ResidentForm({ resident, onDone }: { resident: UnitResident; onDone: () => void }) {
  const { t } = useTranslation('owner');
  const [result, setResult] = useState<InviteResult>();
  const form = useForm(
    // An e-mail can only be added: one that the resident has can't be changed.
    ({ firstName = '', lastName = '', phone = '' }: UnitResident) => ({ firstName, lastName, phone, email: '' }),
    {
      record: resident,
      reread,
      check: (values, { email: stored }) => {
        const typed = contactOf(values).email;
        // Both sides are in lower case, since `contactOf` lowers what was typed. If the same
        // e-mail was added meanwhile, saving goes on; a different one is refused, and the stored
        // one is shown at the field. That entry comes after `contactErrors` and so replaces its
        // verdict on the e-mail.
        const hasAnother = !!typed && !!stored && typed !== stored.toLowerCase(); // somebody has added it meanwhile
        return {
          ...contactErrors(values),
          ...(hasAnother && { email: `${t('editResident.currentEmailLabel')} ${stored}` }),
        };
      },
      // The e-mail counts as soon as something other than blanks is typed, and is kept out of the
      // comparison. The rest is compared as JSON text, so the order of the keys matters as well as
      // their values.
      changed: ({ email, ...now }, { email: _, ...saved }) =>
        !result && (!!email.trim() || JSON.stringify(now) !== JSON.stringify(saved)),
      send: async (values): Promise<InviteResult | 'saved' | 'notInvited'> => {
        const contact = contactOf(values);
        // Must come before the invitation, which is given only the resident's id: the e-mail has
        // to be stored by then. If the update fails, the error leaves `send` and no invitation is
        // tried.
        await residentsAPI.update(resident._id, contact);
        const { email } = contact;
        // Also the way out for a resident whose e-mail is already stored: the form's own field
        // stays empty, so correcting a name sends no new invitation.
        if (!email) return 'saved';
        try {
          const invitation = resultOf(await residentsAPI.sendInvite(resident._id), contact);
          return { ...invitation, message: t('editResident.inviteReadyMessage', { email }) };
        } catch (failure) {
          // Not thrown on, because the update has already been stored: the form shouldn't report
          // the whole saving as failed.
          logSlip(failure);
          return 'notInvited';
        }
      },
      about: fullNameOf,
      failure: (error) => whyRefused(error, t('editResident.updateError')),
      done: (outcome) => {
        if (outcome === 'notInvited') toast.error(t('editResident.inviteError'));
      },
      // Silent for the other two outcomes: the card speaks for an invitation, and `done` has shown
      // the error for a failed one.
      success: (outcome) => (outcome === 'saved' ? t('editResident.updatedSuccess') : null),
      whenInFront: (outcome) => {
        // Tells the invitation, an object, from the two outcomes that are plain strings.
        if (typeof outcome === 'object') setResult(outcome);
        else onDone();
      },
    },
  );

  if (result) {
    return <InviteResultCard title={t('editResident.inviteReadyTitle')} result={result} onDone={onDone} />;
  }
  const { field, values, busy, submit } = form;
  // With a stored e-mail the phone is the last field, so its key submits. Without one the e-mail's
  // field follows and submits instead, and the warning below it appears once more than blanks are
  // typed.
  return (
    <FormScreen
      footer={
        <FormButtons
          title={t('editResident.submit')}
          sending={t('editResident.submitting')}
          busy={busy}
          onSubmit={submit}
        />
      }
    >
      <CardHead title={fullNameOf(resident)} lines={2}>
        <Badge
          size="small"
          variant={resident.isActive ? 'success' : 'neutral'}
          text={t(resident.isActive ? 'common.activeBadge' : 'common.inactiveBadge')}
        />
      </CardHead>
      <ContactFields form={form} onDone={resident.email ? submit : undefined} />
      <SectionHead icon="mail" title={t('editResident.appAccessSection')} />
      {resident.email ? (
        <Card gap={SPACING.xs}>
          <Text style={styles.small}>{t('editResident.currentEmailLabel')}</Text>
          <Text selectable style={styles.email}>
            {resident.email}
          </Text>
          <Text style={styles.small}>{t('editResident.currentEmailNote')}</Text>
        </Card>
      ) : (
        <View style={styles.access}>
          <Notice text={t('editResident.noEmailInfo')} />
          <Input
            {...FIELDS.email}
            {...field('email')}
            onSubmitEditing={submit}
            returnKeyType="done"
            label={t('editResident.addEmail')}
            placeholder={t('editResident.emailPlaceholder')}
          />
          {!!values.email.trim() && <Notice tone="warning" icon="info" text={t('editResident.newEmailWarning')} />}
        </View>
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  access: { gap: SPACING.lg },
  small: TEXTS.small,
  email: { ...TYPOGRAPHY.body, color: COLORS.textAccent },
});
