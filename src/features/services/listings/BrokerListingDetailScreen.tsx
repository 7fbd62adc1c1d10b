/*
 * Shows one unit's listing with its counters, the state of the owner's account and the buttons to
 * manage it, or an invitation to publish when there is none. The parts below draw from the one
 * listing that the screen loads. Pausing, resuming, withdrawing and asking for a new activation
 * link go through the shared actions from useListingActions, which also get the load. Publishing,
 * editing and republishing all lead to the same form.
 */
import { StyleSheet, Text, View } from 'react-native';
import { brokerAPI, type BrokerListing, type OwnerActivation } from '@/api/broker';
import { SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { useAppReturn } from '@/kit/layout/focus';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { openAddress } from '@/kit/routing/openAddress';
import type { ScreenProps } from '@/kit/routing/screens';
import { shareText } from '@/kit/values/share';
import { Counters } from './Counters';
import { brokerStatusKey } from './standing';
import { StatusBadge } from './StatusBadge';
import { useListingActions, type ListingActions } from './useListingActions';

/** One unit's listing, as the listing service holds it. */
export default function BrokerListingDetailScreen({ navigation, route }: ScreenProps<'BrokerListingDetail'>) {
  const { t } = useTranslation('broker');
  const { unitId } = route.params;
  const load = useAsyncData(() => brokerAPI.getListing(unitId), [unitId]);
  // One set of actions serves both Activation and Actions, so a busy action in one card is known
  // in the other.
  const actions = useListingActions(unitId, load);
  useAppReturn(load.reloadQuietly); // the account was activated in the browser, say
  // The form gets just the unit's id, whether or not a listing exists yet.
  const edit = () => navigation.navigate('BrokerListingForm', { unitId });

  return (
    <AsyncScreen load={load} width="form">
      {(listing) =>
        listing ? (
          <>
            <Head listing={listing} />
            <Card title={t('detail.stats')}>
              <Counters named stats={listing.broker?.stats} />
            </Card>
            <Activation account={listing.broker?.ownerActivation} actions={actions} />
            <Actions listing={listing} actions={actions} onEdit={edit} />
          </>
        ) : (
          <EmptyState icon="tag" title={t('detail.notPublished')} actionLabel={t('list.publish')} onAction={edit} />
        )
      }
    </AsyncScreen>
  );
}

/** The listing's title and status, with the buttons that open and share its public page. */
function Head({ listing }: { listing: BrokerListing }) {
  const { t } = useTranslation('broker');
  // An empty title falls back as well, not just a missing one. The same text heads the screen and
  // opens the shared message.
  const title = listing.content?.title || t('detail.myListing');
  // Without a public address there is nothing to open or share, and both buttons are left out.
  const url = listing.broker?.url;
  return (
    <View style={styles.head}>
      <Heading style={styles.title}>{title}</Heading>
      <StatusBadge status={brokerStatusKey(listing)} />
      {!!url && (
        <ButtonRow
          buttons={[
            {
              title: t('detail.openPublic'),
              icon: 'external-link',
              variant: 'outline',
              size: 'small',
              onPress: () => openAddress(url),
            },
            {
              title: t('detail.share'),
              icon: 'share-2',
              variant: 'outline',
              size: 'small',
              // The title and the address go on separate lines of the message. void marks the
              // returned promise as deliberately not awaited.
              onPress: () => void shareText(`${title}\n${url}`, url),
            },
          ]}
        />
      )}
    </View>
  );
}

/** Shown until the owner has activated their account with the listing service. */
function Activation({ account, actions }: { account?: OwnerActivation; actions: ListingActions }) {
  const { t } = useTranslation('broker');
  // A listing without account data has an undefined status, so it ends here too. Past this line
  // the account is known to exist, which allows taking its url directly.
  if (account?.status !== 'pending_activation') return null;
  // The address may be missing even while activation is pending. The main button is then left out,
  // and asking for a new link remains possible.
  const { url } = account;
  return (
    <Card gap={SPACING.md}>
      <Heading icon="key">{t('detail.activateTitle')}</Heading>
      <Text style={styles.text}>{t('detail.activateBody')}</Text>
      {!!url && <Button title={t('detail.activateBtn')} fullWidth onPress={() => openAddress(url)} />}
      <Button title={t('detail.newLink')} variant="text" {...actions.button('activation')} />
    </Card>
  );
}

/**
 * Editing comes as a callback because it navigates; the other buttons run through actions.
 */
interface ActionsProps {
  listing: BrokerListing;
  actions: ListingActions;
  onEdit: () => void;
}

/**
 * Offers what suits the listing's status. Pause and resume share one place in the row, and a
 * status other than "paused" or "withdrawn" gets pause. Edit takes its disabled state from
 * actions.busy by hand, since it doesn't come from actions.button like its neighbours.
 */
function Actions({ listing, actions, onEdit }: ActionsProps) {
  const { t } = useTranslation('broker');
  const status = brokerStatusKey(listing);
  // Nothing is left to pause or withdraw here, so republishing through the form replaces the whole
  // row.
  if (status === 'withdrawn') {
    return <Button title={t('detail.republish')} icon="tag" fullWidth onPress={onEdit} />;
  }
  const small = { size: 'small' } as const; // or three don't fit in one line
  return (
    <ButtonRow
      buttons={[
        {
          ...small,
          title: t('detail.edit'),
          icon: 'pencil',
          variant: 'outline',
          disabled: actions.busy,
          onPress: onEdit,
        },
        status === 'paused'
          ? { ...small, title: t('detail.resume'), icon: 'play', ...actions.button('resume') }
          : { ...small, title: t('detail.pause'), icon: 'pause', variant: 'secondary', ...actions.button('pause') },
        { ...small, title: t('detail.withdraw'), icon: 'trash', variant: 'danger', ...actions.button('withdraw') },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: SPACING.md },
  title: { ...TYPOGRAPHY.h3 },
  text: TEXTS.small,
});
