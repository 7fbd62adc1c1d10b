/*
 * Lets only the administration into the mailbox and then decides which stage to show: the
 * credentials form, the connect card or the inbox. The hooks for mailbox, rows, credentials and
 * notes live together in the inner component and are handed down from there. So the notes outlast
 * a switch between these stages.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { ADMINISTRATION } from '@/api/enums';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FormScreen } from '@/kit/forms/FormScreen';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { useRowsByScrolling } from '@/kit/lists/useRowsByScrolling';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { EmptyState } from '@/kit/loading/states';
import { useAuth } from '@/session/session';
import { CaseNotes, startNotes } from './CaseCard/notes';
import { ConnectCard } from './ConnectCard';
import { Inbox } from './Inbox';
import { SetupCard } from './SetupCard';
import { useCredentials } from './useCredentials';
import { useMailbox } from './useMailbox';

/** How many cases are rendered at first: they fill a screen or two. */
const CASES_AT_ONCE = 12;

/** The building's own mailbox, sorted into cases. */
export default function MailInboxScreen() {
  const { t } = useTranslation('adminOps');
  const { hasRole } = useAuth();
  // The check stands in a component of its own, so the hooks that work with the mailbox don't run
  // for anybody else.
  if (hasRole(ADMINISTRATION)) return <MailInbox />;
  return (
    <ScreenContainer>
      <EmptyState icon="mail" title={t('mail.adminOnly')} />
    </ScreenContainer>
  );
}

function MailInbox() {
  const { t } = useTranslation('adminOps');
  const mailbox = useMailbox();
  // Takes the number of all cases, before a filter, and 0 while there are none in the data.
  const rows = useRowsByScrolling(mailbox.inbox.data.cases?.length ?? 0, CASES_AT_ONCE);
  const credentials = useCredentials(mailbox.status);
  // Passes the function itself, so React calls it for the first render and keeps that store. Each
  // opened screen thus has its own notes, and they are gone when it closes.
  const [notes] = useState(startNotes);
  return (
    <CaseNotes value={notes}>
      <FormScreen width="wide" {...rows.scrolling}>
        <Text style={styles.subtitle}>{t('mail.subtitle')}</Text>
        <AsyncPart load={mailbox.status} skeleton="cards" style={styles.cards}>
          {({ connected, needsReconnect, redirectUri }) => {
            // Comes before the question of the connection, so that the credentials can be edited
            // even while the mailbox is linked.
            if (credentials.isOpen) return <SetupCard credentials={credentials} redirectUri={redirectUri} />;
            // Connected without a need to reconnect leads to the inbox. Connected but lapsed gives
            // the card with again set, and never connected gives it without.
            return connected && !needsReconnect ? (
              <Inbox mailbox={mailbox} rows={rows} onChangeCredentials={credentials.edit} />
            ) : (
              <ConnectCard again={connected} connect={mailbox.connect} onChangeCredentials={credentials.edit} />
            );
          }}
        </AsyncPart>
      </FormScreen>
    </CaseNotes>
  );
}

const styles = StyleSheet.create({
  subtitle: TEXTS.quiet,
  cards: { gap: SPACING.lg },
});
