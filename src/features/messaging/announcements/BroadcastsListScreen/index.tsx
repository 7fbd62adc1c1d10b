/*
 * Shows either the received or the sent announcements under one shared header. The person's rights
 * decide whether the switch between them and the button for a new one exist. The header is built
 * once per render and passed to whichever list is shown, so both views keep the same controls.
 */
import { useState } from 'react';
import { broadcastsAPI } from '@/api/broadcasts';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { canSeeSentBroadcasts, canSendBroadcasts, createBroadcastRoute } from '../rules';
import { SentBroadcastsList } from '../SentBroadcastsScreen/SentBroadcastsList';
import { BroadcastCard } from './BroadcastCard';

/** The announcements that the person received. Staff and board can also look at those that were sent. */
export default function BroadcastsListScreen({ navigation, route }: ScreenProps<'Broadcasts' | 'BroadcastsList'>) {
  const { t } = useTranslation('broadcasts');
  const { user, hasRole } = useAuth();
  const seesSent = canSeeSentBroadcasts(hasRole, user);
  // The route parameter only sets the starting view; a later change of it has no effect while the
  // screen stays mounted.
  const [wanted, setView] = useState(route.params?.view === 'sent' ? 'sent' : 'inbox');
  // Rights are checked on every render, so a route that asks for `sent` still ends at the inbox
  // for someone who may not see it.
  const view = seesSent ? wanted : 'inbox';
  // Not enabled while the sent view is open. The hook must stay above the early return below,
  // since hooks have to run in the same order each time.
  const inbox = useAsyncData(async () => (await broadcastsAPI.getInbox()).messages, [], {
    initial: [],
    enabled: view === 'inbox',
  });
  // Undefined without the right to send, which removes both the header button and the action of
  // the empty list.
  const create = canSendBroadcasts(hasRole) ? () => navigation.navigate(createBroadcastRoute(hasRole)) : undefined;

  const header = (
    <>
      <TabTitle title={t('list.title')}>
        {create && (
          <Button
            size="small"
            icon="plus"
            title={t('list.new')}
            accessibilityLabel={t('list.newA11y')}
            onPress={create}
          />
        )}
      </TabTitle>
      {seesSent && (
        <SegmentedControl
          accessibilityLabel={t('list.viewSwitch')}
          options={[
            { value: 'inbox', label: t('list.tabInbox') },
            { value: 'sent', label: t('list.tabSent') },
          ]}
          value={view}
          onChange={setView}
        />
      )}
    </>
  );
  if (view === 'sent') return <SentBroadcastsList navigation={navigation} header={header} />;

  return (
    <AsyncList
      load={inbox}
      header={header}
      skeleton="cards"
      empty={{
        icon: 'megaphone',
        title: t('list.emptyTitle'),
        message: t('list.emptyText'),
        actionLabel: create && t('list.sendCta'),
        onAction: create,
      }}
      renderItem={(message) => (
        <BroadcastCard
          message={message}
          onPress={() => navigation.navigate('BroadcastDetail', { messageId: message._id })}
        />
      )}
    />
  );
}
