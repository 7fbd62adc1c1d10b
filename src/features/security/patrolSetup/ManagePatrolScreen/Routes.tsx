/*
 * Lists the patrol routes below one form that both creates and edits them. Pressing a row hands
 * its route to `useEditing` and scrolls up to the form. The form's React key is the number kept
 * there, so a save, a cancel or the deletion of the edited route gives it a new key and it mounts
 * afresh. The list is not changed here: after a save or a delete, `reload` fetches it again.
 */
import { StyleSheet, Text } from 'react-native';
import { patrolAPI, type PatrolRoute } from '@/api/patrol';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { useAction } from '@/kit/forms/useAction';
import { Section } from '@/kit/SectionHead';
import type { PartProps } from './Points';
import { targetOf } from './route';
import { RouteForm } from './RouteForm';
import { SetupRow } from './SetupRow';
import { useEditing } from './useEditing';

/**
 * The keys are what `targetOf` returns. A route without ADMIN counts as SECURITY there, so a route
 * with no roles at all gets that label too.
 */
const ROLE_LABELS = {
  SECURITY: 'patrol.roleSecurity',
  ADMIN: 'patrol.roleAdmin',
  BOTH: 'patrol.roleAdminSecurity',
} as const;

/** The routes past the points, below the form that makes and changes them. */
export function Routes({ points, routes, reload, goToForm }: PartProps & { routes: readonly PatrolRoute[] }) {
  const { t } = useTranslation('adminUsers');
  const editing = useEditing<PatrolRoute>();
  const edit = (route: PatrolRoute) => {
    editing.start(route);
    goToForm();
  };
  const remove = useAction(({ _id }: PatrolRoute) => patrolAPI.deleteRoute(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('patrol.deleteRouteTitle'),
      message: t('patrol.deleteRouteMessage', { name }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    failure: t('patrol.deleteError'),
    success: t('patrol.routeDeleted'),
    // Deleting a route other than the edited one leaves the form as it is, with whatever was
    // typed.
    done: (_, { _id }) => {
      editing.endOf(_id);
      return reload();
    },
  });
  // The callbacks below keep the number of their own render. If form 4 is still saving when
  // another route is opened, the form becomes number 5 and the late `end(4)` changes nothing.
  const { number } = editing;

  return (
    <>
      <RouteForm
        key={number}
        route={editing.record}
        points={points}
        onSaved={async () => {
          // The form is reset only after the reload, so it keeps its content until the list has
          // been asked for again.
          await reload();
          editing.end(number);
        }}
        onCancel={() => editing.end(number)}
      />
      <Section icon="route" title={t('patrol.routesHeader', { count: routes.length })}>
        {!routes.length && (
          <Card>
            <Text style={styles.text}>{t('patrol.emptyRoutes')}</Text>
          </Card>
        )}
        {routes.map((route) => (
          <SetupRow
            key={route._id}
            title={route.name}
            subtitle={t('patrol.routeMeta', {
              roles: t(ROLE_LABELS[targetOf(route)]),
              count: route.controlPoints?.length ?? 0,
            })}
            icon="chevron-right"
            marked={route._id === editing.record?._id}
            label={t('patrol.editRouteA11y', { name: route.name })}
            onPress={() => edit(route)}
            removeLabel={t('patrol.deleteRouteA11y', { name: route.name })}
            onRemove={() => remove.run(route)}
            removing={remove.isBusy(route._id)}
          />
        ))}
      </Section>
    </>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
