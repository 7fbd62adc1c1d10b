import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import { ErrorState, LoadingState, StaleBanner, type SkeletonVariant } from '../loading/states';
import { toAsyncDataError, type Loadable } from '../loading/useAsyncData';

interface Props<R> {
  load: Loadable<R | undefined>;
  /** The message if the record no longer exists. */
  gone: string;
  skeleton?: SkeletonVariant;
  /** A `ThreadList` and its composer, rendered once the record is loaded. */
  children: (record: R) => ReactNode;
}

/** A response without the record means the same. */
const NOT_FOUND = toAsyncDataError({ status: 404 });

/** The page of a record with a thread, with its loading and error states. */
export function ThreadScreen<R>({ load, gone, skeleton = 'detail', children }: Props<R>) {
  const { data, loaded, loading, reload } = load;
  const error = load.error ?? (loaded ? NOT_FOUND : null);
  if (data) {
    return (
      <View style={styles.screen}>
        <StaleBanner load={load} style={styles.banner} />
        {children(data)}
      </View>
    );
  }
  return (
    <View style={[styles.screen, styles.instead]}>
      {error && !loading ? (
        <ErrorState error={error} message={error.kind === 'notFound' ? gone : undefined} onRetry={reload} />
      ) : (
        <LoadingState variant={skeleton} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  instead: { padding: SPACING.lg },
  banner: { margin: SPACING.md, marginBottom: 0 },
});
