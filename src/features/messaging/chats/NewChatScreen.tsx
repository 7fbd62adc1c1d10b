/*
 * Leads through two steps on one screen: without a recipient it shows the picker, with one the
 * form for a message and an optional subject. The step follows from recipientOf alone, so choosing
 * and changing merely set a form value, and the texts stay in the form meanwhile. Submitting
 * starts the conversation, which then takes the place of this screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { intercomAPI, type Contact } from '@/api/intercom';
import { fullNameOf, roleOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { IconTile } from '@/kit/IconTile';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { ContactPicker } from './ContactPicker';
import { describeContact, withRole } from './contacts';
import { isAdministrator } from './people';
import { useStartChat } from './useStartChat';

/** Picks somebody to write to, then starts the conversation. */
export default function NewChatScreen({ navigation, route }: ScreenProps<'NewChat'>) {
  const { t } = useTranslation('intercom');
  const filterRole = route.params?.filterRole;
  const isAdmin = isAdministrator(roleOf(useAuth().user));
  // Kept here rather than in the picker, which is unmounted once somebody is chosen. After
  // "change" the same search is still there.
  const [query, setQuery] = useState('');
  // Contacts are not fetched again on return to the screen. A recipient who was not picked by hand
  // is read from this list, so a reload could swap them under a half-written message.
  const load = useAsyncData(async () => (await intercomAPI.getContacts()).contacts, [], {
    initial: [],
    reloadOnFocus: false,
  });

  const filtered = withRole(load.data, filterRole);
  // There is nothing to choose when the filter leaves one contact, or when somebody outside the
  // administration writes to it. With two administrators a resident therefore gets the first one
  // at once, while a filter for two guards still shows the picker.
  const hasNoChoice = !!filterRole && (filtered.length === 1 || (filterRole === 'ADMIN' && !isAdmin));
  // Before the contacts have loaded, filtered[0] is undefined as well, so the picker with its
  // loading state is shown until then.
  const recipientOf = (picked?: Contact | null) => (picked === undefined && hasNoChoice ? filtered[0] : picked);

  const start = useStartChat();
  const form = useForm(
    {
      /** Undefined until somebody was picked by hand: a single contact is the recipient then. Null after "change". */
      picked: undefined as Contact | null | undefined,
      message: '',
      subject: '',
      hasSubject: false,
    },
    {
      // Only text counts as a change. A chosen recipient or an opened but empty subject field does
      // not.
      changed: ({ message, subject }) => !!(message.trim() || subject.trim()),
      // The assertion holds because the submit button is drawn only once there is a recipient.
      // Blank texts are sent as undefined, so a conversation can start without a message.
      send: ({ picked, message, subject }) =>
        start(recipientOf(picked)!, { subject: subject.trim() || undefined, content: message.trim() || undefined }),
      about: ({ picked }) => fullNameOf(recipientOf(picked)),
      failure: t('new.startError'),
      // Replacing the screen means that going back from the conversation does not return to the
      // finished form. Without an id there is nothing to open, so the screen just closes.
      whenInFront: (chatId) => (chatId ? navigation.replace('Chat', { chatId }) : navigation.goBack()),
    },
  );
  const { picked } = form.values;
  const setPicked = (picked: Contact | null) => form.set({ picked });
  const recipient = recipientOf(picked);
  // This early return has to stay below all hooks, since their order must be the same in both
  // steps.
  if (!recipient) {
    return <ContactPicker load={load} filterRole={filterRole} query={query} onSearch={setQuery} onChoose={setPicked} />;
  }
  // Unlike in the picker, a search plays no part here: an administrator who was found by name is
  // still described as the team to somebody outside the administration.
  const { icon, name, about } = describeContact(recipient, !isAdmin && isAdministrator(recipient.role));
  const { message, hasSubject } = form.values;
  return (
    <FormScreen
      footer={
        <Button
          fullWidth
          size="large"
          title={t(message.trim() ? 'new.send' : 'new.start')}
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Card noPadding>
        <View style={styles.recipient}>
          <IconTile round icon={icon} size={48} />
          <View style={styles.texts}>
            <Text style={styles.about}>{t('new.to')}</Text>
            <Text style={styles.name}>{name}</Text>
            {!!about && <Text style={styles.about}>{about}</Text>}
          </View>
          {!(hasNoChoice && picked === undefined) && (
            <Button
              variant="text"
              size="small"
              title={t('new.change')}
              accessibilityLabel={t('new.changeA11y')}
              disabled={form.busy}
              onPress={() => setPicked(null)}
            />
          )}
        </View>
      </Card>
      <Input
        {...form.field('message')}
        multiline
        autoFocus
        label={t('new.messageLabel')}
        placeholder={t('new.messagePlaceholder')}
        autoCapitalize="sentences"
        maxLength={1000}
      />
      {hasSubject ? (
        <Input
          {...form.field('subject')}
          label={t('new.subjectLabel')}
          placeholder={t('new.subjectPlaceholder')}
          autoCapitalize="sentences"
          returnKeyType="done"
          maxLength={120}
        />
      ) : (
        <Button
          variant="text"
          icon="plus"
          title={t('new.addSubject')}
          disabled={form.busy}
          onPress={() => form.set({ hasSubject: true })}
        />
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  recipient: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md, padding: SPACING.md },
  texts: { flex: 1, minWidth: 120 },
  name: { ...TYPOGRAPHY.h4, color: COLORS.text },
  about: TEXTS.small,
});
