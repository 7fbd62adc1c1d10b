/*
 * Loads the users and the pending memberships together, then narrows the users on the device. The
 * chosen status goes to the server through `askedStatus`, while search, group and kind are applied
 * afterwards by `useFoundPeople` and `visiblePeople`, so changing those asks for nothing new.
 * `chosen` holds all four filters, and the search field, the filter controls and the route's
 * params change it through `choose`. The row actions, the requests block and the server event
 * share one quiet reload, which keeps the list and the counts derived from it in step.
 */
import { useCallback, useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { authAPI } from '@/api/auth';
import type { User } from '@/api/records';
import { usersAPI } from '@/api/users';
import { fallBackTo, logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { IconButton } from '@/kit/IconButton';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { useInFront } from '@/kit/layout/focus';
import { letterRoom } from '@/kit/layout/letters';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { Filters } from './Filters';
import { askedStatus, countPeople, useFoundPeople, visiblePeople, type Filters as Chosen } from './people';
import { PeopleSearch } from './PeopleSearch';
import { useRegistrationLink } from './RegistrationLink';
import { Requests } from './Requests';
import { useEmptyText } from './useEmptyText';
import { UserRow } from './UserRow';
import { useUserActions } from './useUserActions';

/** The building's people: requests to join, members, and those whose e-mail bounced. A tab, and a screen above it. */
export default function ManageUsersScreen({ navigation, route }: ScreenProps<'ManageUsers'>) {
  const { t } = useTranslation('adminUsers');
  const { params } = route;
  const [chosen, setChosen] = useState<Chosen>({ status: 'ALL', group: 'OWNER', kind: 'ALL', search: '' });
  // Merges into the previous state, so a change of one filter keeps the other three. The empty
  // dependency list keeps `choose`, and with it `search`, the same function on each render.
  const choose = useCallback((changes: Partial<Chosen>) => setChosen((was) => ({ ...was, ...changes })), []);
  const search = useCallback((text: string) => choose({ search: text }), [choose]);
  // Navigating here with a filter applies it, also if the screen was open already.
  const [followed, setFollowed] = useState<typeof params>();
  // State is set during render here, so React renders again with the new filter before it draws
  // the children. The comparison is by identity: one params object is applied once, and the user
  // can then leave BOUNCED without being put back. `followed` starts undefined, so params present
  // at the first render count as new.
  if (params !== followed) {
    setFollowed(params);
    if (params?.emailFilter === 'BOUNCED') choose({ status: 'BOUNCED' });
  }

  const { status } = chosen;
  // ALL and BOUNCED both give undefined, so a switch between them leaves the load's dependency as
  // it was. A switch from ALL to PENDING changes it to 'PENDING'.
  const asked = askedStatus(status);
  const load = useAsyncData(
    async () => {
      // The two calls run side by side. The one for memberships has its own fallback to an empty
      // list, so its failure doesn't take the users down with it, whereas a failure of `getAll`
      // fails the whole load.
      const [{ users = [] }, { memberships = [] }] = await Promise.all([
        usersAPI.getAll({ status: asked }),
        authAPI.getPendingMemberships().catch(fallBackTo({ memberships: [] })),
      ]);
      // `asked` is stored with the answer it belongs to, so that a later render can tell whether
      // the list at hand fits the status chosen by then.
      return { users, requests: memberships, asked };
    },
    [asked],
    { initial: { users: [], requests: [], asked: undefined } },
  );
  useServerEvent('alerts:changed', load.reloadQuietly); // there is a new request, or a colleague has decided one
  const { users, requests } = load.data;
  const found = useFoundPeople(users, chosen.search);
  // Takes both lists: the group counts come from `found` and follow the search, while the bounced
  // and applicant counts come from `users` and don't.
  const counts = useMemo(() => countPeople(users, found), [users, found]);
  const visible = useMemo(() => visiblePeople(found, chosen), [found, chosen]);

  const isBounced = status === 'BOUNCED';
  useInFront(
    useCallback(() => {
      // Tells the server that the bounced addresses were seen, but just while that filter is
      // chosen. A failure is logged and leaves the screen as it is. The callback depends on
      // `isBounced` alone, so typing in the search doesn't make a new one.
      if (isBounced) usersAPI.ackBounced().catch(logSlip);
    }, [isBounced]),
  );

  const { isBusy, onDo } = useUserActions(load.reloadQuietly);
  const onEdit = useCallback(({ _id }: User) => navigation.navigate('EditUser', { userId: _id }), [navigation]);
  const link = useRegistrationLink();
  // One element for two places: it goes in the header without a search and at the end of the list
  // during one. Both places test `isSearching`, so it never shows twice.
  const requested = load.loaded && <Requests requests={requests} onDecided={load.reloadQuietly} />;
  const isSearching = !!chosen.search.trim();

  // `found` is the list before group and kind are applied, so a non-empty one means that the
  // people are in another group or of another kind.
  const emptyText = useEmptyText(chosen, found.length > 0);
  // While the list still holds the people of another status, it can't tell that there are none of the chosen one.
  const isAnswered = load.data.asked === undefined || load.data.asked === asked;
  // Stands in for the empty text while the answer doesn't fit the status: a skeleton during
  // loading, otherwise nothing, for instance after a failed load.
  const unanswered = load.loading ? <LoadingState variant="list" /> : <></>;

  return (
    <View style={styles.screen}>
      <View style={[styles.bar, getContentWidthStyle('list')]}>
        <TabTitle title={t('users.title')} />
        <View style={styles.line}>
          <Text style={styles.total}>{load.loaded && t('users.totalCount', { count: users.length })}</Text>
          <View style={styles.buttons}>
            <Button
              title={t('users.createButton')}
              icon="user-plus"
              size="small"
              onPress={() => navigation.navigate('CreateUser')}
            />
            <IconButton
              icon="qr-code"
              variant="outlined"
              accessibilityLabel={t('users.inviteA11y')}
              onPress={link.open}
            />
          </View>
        </View>
        <PeopleSearch onSearch={search} />
      </View>
      <AsyncList
        load={load}
        items={visible}
        query={chosen.search}
        gap={SPACING.sm}
        header={
          load.loaded && (
            <>
              <Filters chosen={chosen} counts={counts} onChange={choose} />
              {!isSearching && requested}
            </>
          )
        }
        // Above the search's results, the requests would push them off the screen.
        end={isSearching && requested}
        empty={isAnswered ? { icon: 'users', title: t('users.empty.title'), message: emptyText } : unanswered}
        renderItem={(user) => <UserRow user={user} busy={isBusy(user._id)} onDo={onDo} onEdit={onEdit} />}
      />
      {link.dialog}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  bar: { gap: SPACING.md, paddingHorizontal: SPACING.lg, paddingTop: SPACING.lg },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  total: { ...TEXTS.small, flexGrow: 1, flexBasis: letterRoom(100) },
  buttons: { flexDirection: 'row', gap: SPACING.sm },
});
