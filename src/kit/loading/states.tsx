/*
 * Shows what stands in for content or above it: placeholders while it loads, a note when there is
 * none, a full error when it could not be loaded, and a banner when older content stays after a
 * failed reload. Both error views choose their words from the same error, where the reason for a
 * deactivated building goes first. The full error also remembers, across its own removal, on which
 * screen it had the focus, so that the next one there can take it back.
 */
import { useLayoutEffect, useRef, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { currentLocale } from '@/i18n/format';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Button } from '../Button';
import { Heading } from '../Heading';
import { Icon, renderIcon, type IconName, type IconSource } from '../Icon';
import { useOwnScreen } from '../layout/focus';
import { letterRoom } from '../layout/letters';
import { hasKeyboard, takeFreeFocus } from '../layout/scrolling';
import { LiveRegion } from '../LiveRegion';
import { isBuildingOff, serverCode, type AsyncDataError, type AsyncDataErrorKind } from './asyncDataError';
import { formatLastUpdated } from './lastUpdated';
import { DetailSkeleton, ListRowSkeleton, SkeletonCard } from './Skeleton';
import type { Loadable } from './useAsyncData';

export { formatLastUpdated } from './lastUpdated';
export * from './Skeleton';

export type SkeletonVariant = 'list' | 'cards' | 'detail';
/**
 * Used when the caller gives no `rows`. For `detail` it counts sections, not rows.
 */
const PLACEHOLDERS: Record<SkeletonVariant, number> = { list: 6, cards: 3, detail: 2 };

interface LoadingProps {
  variant?: SkeletonVariant;
  rows?: number;
  style?: StyleProp<ViewStyle>;
}

/**
 * The placeholders are grouped into one accessible element with a label, so that a screen reader
 * meets a single "loading" and not a pile of empty boxes.
 */
export function LoadingState({ variant = 'list', rows, style }: LoadingProps) {
  const { t } = useTranslation();
  // `??` lets a 0 through, and `max` then raises it to 1, so something is shown in any case: a
  // list without `rows` has 6, with `rows` 0 it has 1.
  const count = Math.max(1, rows ?? PLACEHOLDERS[variant]);
  // For `detail` this choice goes unused, as the branch below draws sections instead.
  const Placeholder = variant === 'cards' ? SkeletonCard : ListRowSkeleton;
  return (
    <View accessible role="progressbar" aria-busy aria-label={t('states.loading')} style={[styles.loading, style]}>
      {variant === 'detail' ? (
        <DetailSkeleton sections={count} />
      ) : (
        Array.from({ length: count }, (_, row) => <Placeholder key={row} />)
      )}
    </View>
  );
}

export interface EmptyProps {
  title: string;
  icon?: IconSource;
  message?: string;
  actionLabel?: string;
  onAction?: () => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * The button needs both a label and a handler; with just one of them it is left out.
 */
export function EmptyState({ icon = 'inbox', title, message, actionLabel, onAction, style }: EmptyProps) {
  return (
    <View style={[styles.centred, style]}>
      <Circle color={COLORS.surfaceLight}>{renderIcon(icon, COLORS.textSecondary, 28)}</Circle>
      <Words title={title} message={message} />
      {!!actionLabel && onAction && <Button title={actionLabel} size="small" onPress={onAction} />}
    </View>
  );
}

/**
 * As a `Record` over the kinds, this fails to compile when a kind is added without its icon and
 * text. The texts are defaults, used if neither the server's reason nor the caller's message
 * applies.
 */
const KINDS: Record<AsyncDataErrorKind, { icon: IconName; text: TextKey<'common'> }> = {
  network: { icon: 'wifi-off', text: 'states.errorMessage' },
  unknown: { icon: 'triangle-alert', text: 'tryAgain' },
  unauthorized: { icon: 'shield-alert', text: 'states.forbiddenMessage' },
  forbidden: { icon: 'shield-alert', text: 'states.forbiddenMessage' },
  notFound: { icon: 'search-x', text: 'states.notFoundMessage' },
  server: { icon: 'server-crash', text: 'states.serverMessage' },
};

interface FailureProps {
  onRetry: () => void;
  message?: string;
  /** Decides about icon and text. Null: the cause isn't known. Unless set, the connection is blamed. */
  error?: AsyncDataError | null;
  retrying?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * The comparison with undefined keeps it apart from null: `?.` and `??` alone would turn both into
 * "unknown".
 */
const kindOf = (error: FailureProps['error']) => (error === undefined ? 'network' : (error?.kind ?? 'unknown'));

/** While a building is deactivated, none of its data can be loaded: the server's message says why. */
const whyLocked = (error: FailureProps['error']) => (isBuildingOff(error?.cause) ? error?.said : undefined);

/** The screen on which placeholders have replaced an `ErrorState` whose button had the focus. */
let lostFocusOn: string | undefined;

/** Replaces content that could not be loaded. If that fails again, its button has the focus as before. */
export function ErrorState({ onRetry, message, title, error, retrying, style }: FailureProps & { title?: string }) {
  const { t } = useTranslation();
  const { icon, text } = KINDS[kindOf(error)];
  // This changes the default text only. The icon still follows the kind, and a `message` from the
  // caller goes first.
  const isElsewhere = serverCode(error?.cause) === 'OTHER_PROPERTY'; // it may be visible after switching buildings
  const { routeKey } = useOwnScreen();
  const place = useRef<ViewInstance>(null);
  // A layout effect, because its cleanup runs while the view is still in place and can be asked
  // about the focus; that of a plain effect could come after the removal.
  useLayoutEffect(() => {
    // Kept in a variable, since the ref may be empty again by the time the cleanup runs.
    const own = place.current;
    // The first check matters when there is no `routeKey`: otherwise undefined would equal
    // undefined and the focus would be taken without having been lost.
    if (lostFocusOn && lostFocusOn === routeKey) takeFreeFocus(own);
    // Say the button is pressed by keyboard and placeholders replace this view: its screen is
    // noted here, and if the retry fails, the next `ErrorState` on that screen takes the focus. If
    // the focus was elsewhere, the note is cleared.
    return () => void (lostFocusOn = own && hasKeyboard(own) ? routeKey : undefined);
  }, [routeKey]);
  return (
    <View ref={place} role="alert" aria-live="polite" collapsable={false} style={[styles.centred, style]}>
      <Circle color={withAlpha(COLORS.danger, 0.14)}>
        <Icon name={icon} size={28} color={COLORS.danger} />
      </Circle>
      <Words
        title={title ?? t('states.errorTitle')}
        message={whyLocked(error) ?? message ?? t(isElsewhere ? 'states.otherBuildingMessage' : text)}
      />
      <Button
        title={t('states.retry')}
        variant="outline"
        size="small"
        icon="refresh-cw"
        loading={retrying}
        onPress={onRetry}
      />
    </View>
  );
}

/** Shown above content that could not be refreshed. */
export function ErrorBanner({
  onRetry,
  lastUpdated,
  message,
  error,
  retrying = false,
  style,
}: FailureProps & { lastUpdated?: Date | null }) {
  const { t } = useTranslation();
  // Stays empty without a `lastUpdated`, and the line with the time is then left out.
  const time = lastUpdated && formatLastUpdated(lastUpdated, currentLocale());
  return (
    <View role="alert" aria-live="polite" style={[styles.banner, style]}>
      <Icon name={kindOf(error) === 'network' ? 'wifi-off' : 'triangle-alert'} size={20} color={COLORS.warning} />
      <View style={[styles.bannerTexts, { flexBasis: letterRoom(110) }]}>
        <Text style={styles.bannerTitle}>{whyLocked(error) ?? message ?? t('states.bannerTitle')}</Text>
        {time && <Text style={styles.bannerTime}>{t('states.lastUpdated', { time })}</Text>}
      </View>
      <Pressable
        role="button"
        aria-disabled={retrying}
        aria-busy={retrying}
        disabled={retrying}
        hitSlop={8}
        onPress={() => onRetry()}
        style={({ pressed }) => [styles.retry, (pressed || retrying) && styles.retryPressed]}
      >
        <Icon name="refresh-cw" size={16} color={COLORS.warningLight} />
        <Text style={styles.retryText}>{t('states.retry')}</Text>
      </Pressable>
    </View>
  );
}

interface StaleProps extends Pick<FailureProps, 'message' | 'style'> {
  /**
   * The banner retries with `reload`, so a load that has no `refresh` will do as well.
   */
  load: Omit<Loadable, 'refresh'>;
}

/** That banner for a load: appears if its data is shown but the latest reload has failed. */
export const StaleBanner = ({ load, message, style }: StaleProps) => (
  <LiveRegion>
    {load.loaded && load.error && (
      <ErrorBanner
        error={load.error}
        message={message}
        lastUpdated={load.lastUpdated}
        retrying={load.loading}
        onRetry={load.reload}
        style={style}
      />
    )}
  </LiveRegion>
);

const Circle = ({ color, children }: { color: string; children: ReactNode }) => (
  <View style={[styles.circle, { backgroundColor: color }]}>{children}</View>
);

/**
 * An empty message leaves no empty line behind, which would otherwise add its gap.
 */
const Words = ({ title, message }: { title: string; message?: string }) => (
  <View style={styles.words}>
    <Heading style={styles.title}>{title}</Heading>
    {!!message && <Text style={styles.message}>{message}</Text>}
  </View>
);

/**
 * In the banner, the texts start from a basis that `letterRoom` gives and grow from there. If the
 * button no longer fits beside them it wraps to the next line, where its automatic left margin
 * keeps it at the right edge.
 */
const styles = StyleSheet.create({
  loading: { gap: SPACING.md },
  centred: {
    alignItems: 'center',
    alignSelf: 'center',
    width: '100%',
    maxWidth: 420,
    gap: SPACING.lg,
    paddingHorizontal: SPACING.xl,
    paddingVertical: SPACING.xxl,
  },
  circle: { width: 64, height: 64, borderRadius: RADIUS.full, alignItems: 'center', justifyContent: 'center' },
  words: { gap: SPACING.xs },
  title: { textAlign: 'center' },
  message: { ...TEXTS.small, textAlign: 'center' },
  banner: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: SPACING.md,
    paddingHorizontal: SPACING.md,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.warning, 0.3),
    backgroundColor: withAlpha(COLORS.warning, 0.12),
  },
  bannerTexts: { flexGrow: 1 },
  bannerTitle: { ...TYPOGRAPHY.label, color: COLORS.text },
  bannerTime: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
  retry: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    marginLeft: 'auto',
    paddingHorizontal: SPACING.sm,
    borderRadius: RADIUS.sm,
  },
  retryPressed: { opacity: 0.6 },
  retryText: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.warningLight },
});
