/*
 * Shows contacts to choose from below a search field. It keeps no state of its own: contacts,
 * query and choice belong to the caller, which hears of changes through the two callbacks. The
 * filter, the query and the reader's role decide what contactsShown lists, and the wording around
 * the list depends on them too.
 */
import { StyleSheet, Text } from 'react-native';
import type { Contact } from '@/api/intercom';
import { roleOf } from '@/api/refs';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { ListRow } from '@/kit/lists/ListRow';
import type { Loadable } from '@/kit/loading/useAsyncData';
import { useAuth } from '@/session/session';
import { contactsShown, describeContact, type FilterRole } from './contacts';
import { isAdministrator } from './people';

interface Props {
  load: Loadable<readonly Contact[]>;
  filterRole?: FilterRole;
  query: string;
  onSearch: (query: string) => void;
  onChoose: (contact: Contact) => void;
}

/** The list from which the recipient of a new conversation is chosen. */
export function ContactPicker({ load, filterRole, query, onSearch, onChoose }: Props) {
  const { t } = useTranslation('intercom');
  const role = roleOf(useAuth().user);
  // A query of mere blanks counts as none, though the field keeps it as typed.
  const isSearching = !!query.trim();
  const isAdmin = isAdministrator(role);
  const shown = contactsShown(load.data, { filterRole, query, role });

  // The filter outranks the role, and the role outranks the search, so searching changes the
  // heading only in an unfiltered list that is not read by a guard.
  const title = () => {
    if (filterRole) return t(filterRole === 'ADMIN' ? 'new.section.admin' : 'new.section.security');
    if (role === 'SECURITY') return t('new.section.securityView');
    return t(isSearching ? 'new.section.results' : 'new.section.contacts');
  };
  // Without a query contactsShown leaves the neighbours out, as the tests expect, and this hint
  // tells how to reach them.
  const hasHint = !filterRole && !isSearching && role !== 'SECURITY' && !isAdmin;
  return (
    <AsyncList
      load={load}
      items={shown}
      query={query}
      header={
        <>
          <Text style={styles.text}>{t('new.subtitle')}</Text>
          <Input
            label={t('new.searchLabel')}
            placeholder={t('new.searchPlaceholder')}
            icon="search"
            value={query}
            onChange={onSearch}
            autoCapitalize="none"
            autoCorrect={false}
            enterKeyHint="search"
          />
          <ListTitle>{title()}</ListTitle>
          {hasHint && <Text style={styles.text}>{t('new.searchHint')}</Text>}
        </>
      }
      empty={{
        icon: 'user',
        title: t('new.emptyTitle'),
        message: t(isSearching ? 'new.emptySearch' : 'new.emptyDefault'),
      }}
      renderItem={(contact) => {
        // Until a search begins, people outside the administration see an administrator described
        // as the team. During a search the entry stands for the person, so a name that was typed
        // can be recognised in the result.
        const isTeam = !isAdmin && isAdministrator(contact.role) && !isSearching;
        const { icon, name, about } = describeContact(contact, isTeam);
        return (
          <Card noPadding>
            <ListRow
              icon={icon}
              title={name}
              subtitle={about}
              accessibilityLabel={t('new.contactA11y', { name })}
              onPress={() => onChoose(contact)}
            />
          </Card>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
