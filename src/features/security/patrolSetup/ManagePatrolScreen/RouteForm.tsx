/*
 * Creates or edits a patrol route: its name, description, target group and the control points it
 * passes. The form works with a single target value, which is turned into a list of roles only
 * when sending. The chosen stops can go out of date while the form is open, as points may be
 * deleted, so display, check and sending all put them through the same filter. Saving then goes to
 * an update or to the guarded creation, and ends with onSaved.
 */
import { patrolAPI, type ControlPoint, type PatrolRoute, type RouteFields } from '@/api/patrol';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { routePointIds, targetOf, TARGETS } from './route';
import { StopsField } from './StopsField';

interface Props {
  /** The route to edit. Left out, the form makes a new one. */
  route?: PatrolRoute;
  points: readonly ControlPoint[];
  /** Called after saving. The form stays busy until it resolves. */
  onSaved: () => Promise<void>;
  onCancel: () => void;
}

async function update(id: string, fields: RouteFields) {
  await patrolAPI.updateRoute(id, fields);
}

const reread = async ({ _id }: PatrolRoute) => (await patrolAPI.getRoutes()).routes?.find((each) => each._id === _id);

/**
 * A new route goes through the same helpers as an empty object, so they also decide the target and
 * stops that a blank form starts with.
 */
const formOf = (route?: PatrolRoute) => ({
  name: route?.name ?? '',
  description: route?.description ?? '',
  target: targetOf(route ?? {}),
  stops: routePointIds(route ?? {}) as readonly string[],
});

export function RouteForm({ route, points, onSaved, onCancel }: Props) {
  const { t } = useTranslation('adminUsers');
  const create = useSendOnce({
    kind: 'patrol route',
    send: (fields: RouteFields) => patrolAPI.createRoute(fields),
    list: async () => (await patrolAPI.getRoutes()).routes ?? [],
    // The name alone decides whether a route in the list is the one just sent. It is compared
    // exactly, and the sent one has already been trimmed.
    isSame: (made, sent) => made.name === sent.name,
    nameOf: ({ name }) => name,
  });
  /** Leaves out points that were deleted meanwhile. The stored route may have new ones, which the page doesn't know. */
  const present = (stops: readonly string[], stored: PatrolRoute | undefined) => {
    // With points A, C, D on the page and a stored route of A, B, the stops A, B, C all stay,
    // because B is known from the stored route. With stored undefined, as for the field's display,
    // B drops out and A, C remain.
    const known = [...points.map(({ _id }) => _id), ...routePointIds(stored ?? {})];
    // Filtering the stops, and not the known ids, keeps the order in which the form holds them.
    return stops.filter((id) => known.includes(id));
  };

  const form = useForm(formOf, {
    record: route,
    reread,
    // Counts the stops after filtering, just as they would be sent. A route whose chosen points
    // have all been deleted is therefore stopped here, although the form's own list isn't empty.
    check: ({ name, stops }, stored) => ({
      name: !name.trim() && t('patrol.routeNeedsName'),
      stops: !present(stops, stored).length && t('patrol.selectPoints'),
    }),
    // Builds the request by hand because the form's fields differ from the route's: stops become
    // controlPoints, and the target becomes a fresh copy of its roles, so the shared TARGETS entry
    // is never handed out.
    send: ({ name, description, target, stops }, stored): Promise<unknown> => {
      const fields: RouteFields = {
        name: name.trim(),
        description: description.trim(),
        controlPoints: present(stops, stored),
        assignedRoles: [...TARGETS[target]],
      };
      return route ? update(route._id, fields) : create(fields);
    },
    failure: t(route ? 'patrol.routeUpdateError' : 'patrol.routeCreateError'),
    done: onSaved,
    success: t(route ? 'patrol.routeUpdated' : 'patrol.routeCreated'),
    about: ({ name }) => name,
    leave: false,
  });
  const { field, values, busy } = form;

  return (
    <Card title={t(route ? 'patrol.editRoute' : 'patrol.newRoute')} gap={SPACING.lg}>
      <Input
        {...field('name')}
        label={t('patrol.routeNameLabel')}
        placeholder={t('patrol.routeNamePlaceholder')}
        required
      />
      <Input
        {...field('description')}
        label={t('patrol.routeDescLabel')}
        placeholder={t('patrol.routeDescPlaceholder')}
      />
      <SegmentedControl
        {...field('target')}
        label={t('patrol.routeForWhom')}
        options={[
          { value: 'SECURITY', label: t('patrol.targetSecurity') },
          { value: 'ADMIN', label: t('patrol.targetAdmin') },
          { value: 'BOTH', label: t('patrol.targetBoth') },
        ]}
      />
      <StopsField
        {...field('stops')}
        value={present(values.stops, undefined)}
        points={points}
        label={t('patrol.routePoints')}
      />
      <Button
        title={t(route ? 'patrol.saveRoute' : 'patrol.createRoute')}
        fullWidth
        loading={busy}
        onPress={form.submit}
      />
      {!!route && (
        <Button title={t('patrol.cancelEdit')} variant="ghost" fullWidth disabled={busy} onPress={onCancel} />
      )}
    </Card>
  );
}
