/*
 * Lists measures for three kinds of viewer, told apart by the role and the `junta` parameter.
 * Typed text becomes a query after a pause, and the query and the scope go to the server. The
 * status filter works on the rows already loaded, without another request. From here one gets to a
 * measure's page, to the form for a new one and to the deadline dialog.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { MANAGERS } from '@/api/enums';
import { expedienteAPI, type Expediente, type ExpedienteStatus } from '@/api/expediente';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { SearchField } from '@/kit/fields/SearchField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { DeadlineDialog } from './DeadlineDialog';
import { ExpedienteCard } from './ExpedienteCard';

/** The statuses that have a filter. Closed measures show only under "all". */
const STATUSES = ['EMITIDO', 'DESCARGO', 'EN_VOTACION', 'RESUELTO'] as const satisfies ExpedienteStatus[];
/**
 * In milliseconds, counted from the last keystroke.
 */
const SEARCH_DELAY = 350;

/**
 * Warnings and fines. Managers see all of the building and can issue new ones, board members see those they vote on
 * (`junta`), and owners and residents their own.
 */
export default function ExpedienteListScreen({ navigation, route }: ScreenProps<'ExpedienteList'>) {
  const { t } = useTranslation('expediente');
  const isBoardView = route.params?.junta === true;
  // The board view takes a manager's tools away, even from somebody who has the role.
  const manages = useAuth().hasRole(MANAGERS) && !isBoardView;
  // Decides on the whole header and on whether cards name their unit. Those who see just their own
  // measures get neither.
  const seesOthers = manages || isBoardView;

  const [typed, setTyped] = useState('');
  const [query, setQuery] = useState('');
  // Shared by the timer and the keyboard's search key, which skips the wait. When the timer fires
  // afterwards it sets the same query again, which changes nothing.
  const search = useCallback(() => setQuery(typed.trim()), [typed]);
  // Each change of the text makes a new `search`, so the cleanup cancels the pending timer and the
  // wait starts over. Without it, every keystroke would lead to a query of its own.
  useEffect(() => {
    const timer = setTimeout(search, SEARCH_DELAY);
    return () => clearTimeout(timer);
  }, [search]);
  const [status, setStatus] = useState<'ALL' | ExpedienteStatus>('ALL');
  // The dialog is mounted only while this is true, so each opening loads the deadline afresh.
  const [setsDeadline, setSetsDeadline] = useState(false);

  // A new scope or query makes it load again. The status is left out on purpose, as it is applied
  // below.
  const load = useAsyncData(
    async () => (await expedienteAPI.list({ scope: isBoardView ? 'junta' : undefined, q: query })).expedientes,
    [isBoardView, query],
    { initial: [] },
  );
  const shown = useMemo(
    () => (status === 'ALL' ? load.data : load.data.filter((each) => each.status === status)),
    [load.data, status],
  );

  // Kept stable because `ExpedienteCard` is memoized and compares this handler between renders.
  const open = useCallback(
    ({ _id }: Expediente) => navigation.navigate('ExpedienteDetail', { expedienteId: _id }),
    [navigation],
  );
  const issue = () => navigation.navigate('ExpedienteEdit');
  // Goes by the query in force and not by the text being typed, so that the empty list's message
  // fits the rows that were asked for.
  const isNarrowed = !!query || status !== 'ALL';

  return (
    <>
      <AsyncList
        load={load}
        items={shown}
        skeleton="cards"
        errorTitle={t('list.loadError')}
        header={
          seesOthers && (
            <>
              {isBoardView && <Notice text={t('list.juntaNote')} />}
              {manages && (
                <ButtonRow
                  buttons={[
                    { title: t('list.newMeasure'), icon: 'plus', onPress: issue },
                    {
                      title: t('list.config.button'),
                      accessibilityLabel: t('list.config.title'),
                      icon: 'settings',
                      variant: 'outline',
                      onPress: () => setSetsDeadline(true),
                    },
                  ]}
                />
              )}
              <SearchField
                value={typed}
                onChange={setTyped}
                onSubmitEditing={search}
                placeholder={t('list.searchPlaceholder')}
              />
              {manages && (
                <FilterChips
                  accessibilityLabel={t('list.filterLabel')}
                  value={status}
                  onChange={setStatus}
                  options={[
                    { value: 'ALL' as const, label: t('list.filterAll') },
                    ...STATUSES.map((value) => ({ value, label: t(`list.filter.${value}`) })),
                  ]}
                />
              )}
            </>
          )
        }
        empty={
          isNarrowed
            ? { icon: 'file-text', title: t('list.emptyFiltered') }
            : {
                icon: 'file-text',
                title: t('list.empty'),
                message: manages ? t('list.emptyAdminHint') : undefined,
                actionLabel: manages ? t('list.newMeasure') : undefined,
                onAction: issue,
              }
        }
        renderItem={(each) => <ExpedienteCard expediente={each} showsUnit={seesOthers} onPress={open} />}
      />
      {setsDeadline && <DeadlineDialog onClose={() => setSetsDeadline(false)} />}
    </>
  );
}
