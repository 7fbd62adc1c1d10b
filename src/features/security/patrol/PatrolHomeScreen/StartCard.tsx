/*
 * Offers the start of a round when none is under way: a route to pick if there are any, a role if
 * the caller allows it, and the button. The card holds no state of its own. Route, role and busy
 * come from the home screen and each choice goes back through onRoute or onRole, so what is
 * selected here is what a start will send.
 */
import { StyleSheet, View } from 'react-native';
import { UserRole } from '@/api/enums';
import type { PatrolRoute } from '@/api/patrol';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { RadioRows } from '@/kit/fields/RadioRows';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { IconTile } from '@/kit/IconTile';
import { getRoleLabel } from '@/kit/values/status';

interface Props {
  routes: readonly PatrolRoute[];
  /**
   * Null when there are no routes; the round is then started without one.
   */
  routeId: string | null;
  onRoute: (routeId: string | null) => void;
  /** Which role walks the round; null hides the choice. */
  role: UserRole | null;
  onRole: (role: UserRole) => void;
  /**
   * Locks both choices while the start is being sent, so that they can't drift from the request.
   */
  busy: boolean;
  onStart: () => void;
}

export function StartCard({ routes, routeId, onRoute, role, onRole, busy, onStart }: Props) {
  const { t } = useTranslation('patrol');
  return (
    <Card variant="elevated" gap={SPACING.lg}>
      <View style={styles.head}>
        <IconTile icon="shield" size={44} />
        <CardHead
          title={t('home.noActiveRound')}
          subtitle={t(routes.length ? 'home.chooseRouteSubtitle' : 'home.startSubtitle')}
        />
      </View>
      {routes.length > 0 && (
        <RadioRows
          accessibilityLabel={t('home.routesLabel')}
          value={routeId}
          onChange={onRoute}
          disabled={busy}
          options={routes.map(({ _id, name, controlPoints }) => {
            // A route without controlPoints counts as 0 points. The hint is used twice, on its own
            // and behind the name in spoken.
            const hint = t('home.routePoints', { n: controlPoints?.length ?? 0 });
            return { value: _id, title: name, hint, spoken: `${name}, ${hint}` };
          })}
        />
      )}
      {role && (
        <SegmentedControl
          label={t('home.assignRoleLabel')}
          value={role}
          onChange={onRole}
          disabled={busy}
          options={[UserRole.SECURITY, UserRole.ADMIN].map((value) => ({ value, label: getRoleLabel(value) }))}
        />
      )}
      <Button title={t('home.startRound')} icon="play" size="large" fullWidth loading={busy} onPress={onStart} />
    </Card>
  );
}

const styles = StyleSheet.create({ head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md } });
