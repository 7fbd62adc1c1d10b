import { Children, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { Card } from '@/kit/Card';
import { formatBadgeCount } from '@/kit/CountBadge';
import { Icon, type IconName } from '@/kit/Icon';
import { ErrorBanner, LoadingState, StaleBanner } from '@/kit/loading/states';
import type { Loadable } from '@/kit/loading/useAsyncData';
import { SectionHead } from '@/kit/SectionHead';

interface Props {
  title: string;
  /** Beside the title. */
  count?: number;
  viewAll?: { label: string; spoken: string; onPress: () => void };
  load: Loadable;
  /** The message when the first load has failed. */
  failure: string;
  /** How many placeholders are shown during the first load. */
  rows?: number;
  /** In place of the items when there are none. */
  empty: { icon: IconName; text: string };
  children: ReactNode;
}

/** A block of loaded items, which fails and retries by itself. */
export function Widget({ title, count, viewAll, load, failure, rows = 1, empty, children }: Props) {
  const { loaded, loading, error, reload } = load;
  const items = Children.toArray(children);
  return (
    <View style={styles.widget}>
      <SectionHead title={title} count={formatBadgeCount(count)} calm link={viewAll} />
      <StaleBanner load={load} />
      {loaded && (items.length ? items : <EmptyWidget {...empty} />)}
      {!loaded &&
        (error && !loading ? (
          <ErrorBanner error={error} message={failure} onRetry={reload} />
        ) : (
          <LoadingState variant="cards" rows={rows} />
        ))}
    </View>
  );
}

const EmptyWidget = ({ icon, text }: Props['empty']) => (
  <Card style={styles.empty}>
    <Icon name={icon} size={28} color={COLORS.textTertiary} />
    <Text style={styles.emptyText}>{text}</Text>
  </Card>
);

const styles = StyleSheet.create({
  widget: { gap: SPACING.sm },
  empty: { alignItems: 'center', gap: SPACING.sm },
  emptyText: { ...TEXTS.small, textAlign: 'center' },
});
