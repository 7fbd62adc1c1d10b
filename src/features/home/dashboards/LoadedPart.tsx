import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '../../../config/theme';
import { ErrorBanner, ErrorState, LoadingState, type SkeletonVariant } from '../../../kit/states';
import type { Loadable } from '../../../kit/useAsyncData';

interface Props<T> {
  load: Loadable<T | undefined>;
  skeleton: SkeletonVariant;
  rows?: number;
  /** Draws the old content faintly while another range or day is on its way. */
  dims?: boolean;
  children: (data: T) => ReactNode;
}

/** The part of a page that one load fills; what stands above it stays in place and can be used meanwhile. */
export function LoadedPart<T>({ load, skeleton, rows, dims = false, children }: Props<T>) {
  const { data, loaded, loading, error, lastUpdated, reload } = load;
  if (!loaded) {
    if (loading) return <LoadingState variant={skeleton} rows={rows} style={styles.skeleton} />;
    return error && <ErrorState error={error} onRetry={reload} />;
  }
  return (
    <>
      {error && <ErrorBanner error={error} lastUpdated={lastUpdated} retrying={loading} onRetry={reload} />}
      <View style={[styles.content, dims && loading && styles.faint]}>{children(data as T)}</View>
    </>
  );
}

const styles = StyleSheet.create({
  skeleton: { padding: 0 },
  content: { gap: SPACING.xl },
  faint: { opacity: 0.5 },
});
