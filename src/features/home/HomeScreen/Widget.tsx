import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { Card } from '../../../kit/Card';
import { Icon, type IconName } from '../../../kit/Icon';
import { formatBadgeCount } from '../../../kit/ListRow';
import { ErrorBanner, LoadingState } from '../../../kit/states';
import type { Loadable } from '../../../kit/useAsyncData';

interface Props {
  title: string;
  /** Beside the title. */
  count?: number;
  viewAll?: { label: string; spoken: string; onPress: () => void };
  load: Loadable;
  /** Told when nothing could be loaded yet. */
  failure: string;
  /** Placeholders during the first load. */
  rows?: number;
  empty: { icon: IconName; text: string };
  /** The items, or nothing when there are none. */
  children: () => ReactNode;
}

/** A block of loaded data, which fails and retries by itself. */
export function Widget({ title, count, viewAll, load, failure, rows = 1, empty, children }: Props) {
  const { ready, above } = widgetState(load, failure, rows);
  const content = ready && children();
  return (
    <View style={styles.widget}>
      <View style={styles.head}>
        <SectionTitle title={title} />
        <CountBadge count={count} />
        {viewAll && <ViewAllLink {...viewAll} />}
      </View>
      {above}
      {ready && (content || <EmptyWidget {...empty} />)}
    </View>
  );
}

/** Whether a widget's content can stand, and what stands above or in place of it. */
function widgetState(load: Loadable, failure: string, rows: number): { ready: boolean; above: ReactNode } {
  const { loaded, loading, error, lastUpdated, reload } = load;
  if (loaded) {
    const stale = error && <ErrorBanner error={error} lastUpdated={lastUpdated} retrying={loading} onRetry={reload} />;
    return { ready: true, above: stale };
  }
  if (error && !loading)
    return { ready: false, above: <ErrorBanner error={error} message={failure} onRetry={reload} /> };
  return { ready: false, above: <LoadingState variant="cards" rows={rows} style={styles.skeleton} /> };
}

export const SectionTitle = ({ title }: { title: string }) => (
  <Text role="heading" style={styles.title}>
    {title}
  </Text>
);

function CountBadge({ count }: { count?: number }) {
  const text = formatBadgeCount(count);
  return text ? (
    <View style={styles.badge}>
      <Text style={styles.badgeText}>{text}</Text>
    </View>
  ) : null;
}

const ViewAllLink = ({ label, spoken, onPress }: NonNullable<Props['viewAll']>) => (
  <Pressable role="button" aria-label={spoken} hitSlop={8} onPress={onPress} style={styles.link}>
    <Text style={styles.linkText}>{label}</Text>
    <Icon name="chevron-right" size={16} color={COLORS.accent} />
  </Pressable>
);

const EmptyWidget = ({ icon, text }: Props['empty']) => (
  <Card style={styles.empty}>
    <Icon name={icon} size={28} color={COLORS.textTertiary} />
    <Text style={styles.emptyText}>{text}</Text>
  </Card>
);

const styles = StyleSheet.create({
  widget: { gap: SPACING.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: {
    ...TYPOGRAPHY.caption,
    fontFamily: FONTS.semiBold,
    letterSpacing: 0.8,
    color: COLORS.textSecondary,
    textTransform: 'uppercase',
    flexShrink: 1,
  },
  badge: {
    minWidth: 22,
    height: 22,
    paddingHorizontal: 6,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accent,
  },
  badgeText: { fontFamily: FONTS.bold, fontSize: 12, lineHeight: 16, color: COLORS.onAccent },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44, marginLeft: 'auto' },
  linkText: { ...TYPOGRAPHY.label, color: COLORS.accent },
  skeleton: { padding: 0 },
  empty: { alignItems: 'center', gap: SPACING.sm },
  emptyText: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary, textAlign: 'center' },
});
