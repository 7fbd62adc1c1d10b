import type { ReactNode, Ref } from 'react';
import { StyleSheet, View, type ScrollView, type StyleProp, type ViewStyle } from 'react-native';
import { SPACING } from '../config/theme';
import type { ContentWidth } from './contentWidth';
import { FormScreen } from './FormScreen';
import { pullToRefresh } from './refresh';
import { ErrorBanner, ErrorState, LoadingState, type SkeletonVariant } from './states';
import type { Loadable } from './useAsyncData';

interface Props<T> {
  load: Loadable<T | undefined>;
  /** Drawn once something was loaded. */
  children: (data: T) => ReactNode;
  skeleton?: SkeletonVariant;
  width?: ContentWidth;
  padded?: boolean;
  /** Buttons in a bar below, once something was loaded. */
  footer?: ReactNode;
  contentContainerStyle?: StyleProp<ViewStyle>;
  /** Keeps what the person is typing from being pulled away. */
  refreshable?: boolean;
  ref?: Ref<ScrollView>;
}

/** A screen of one record, or of blocks that come with one load. Fields in it stay clear of the keyboard. */
export function AsyncScreen<T>({
  load,
  children,
  skeleton = 'detail',
  width = 'list',
  padded = false,
  footer,
  contentContainerStyle,
  refreshable = true,
  ref,
}: Props<T>) {
  const { data, loaded, loading, error, lastUpdated, reload } = load;
  return (
    <FormScreen
      ref={ref}
      width={width}
      padded={padded}
      footer={loaded && footer}
      refreshControl={refreshable ? pullToRefresh(load) : undefined}
      contentContainerStyle={contentContainerStyle}
    >
      {loaded ? (
        <>
          {error && (
            <View style={padded ? styles.banner : styles.insetBanner}>
              <ErrorBanner error={error} lastUpdated={lastUpdated} retrying={loading} onRetry={reload} />
            </View>
          )}
          {children(data as T)}
        </>
      ) : loading ? (
        <LoadingState variant={skeleton} style={padded && styles.flush} />
      ) : (
        error && <ErrorState error={error} onRetry={reload} />
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  banner: { marginBottom: SPACING.md },
  insetBanner: { margin: SPACING.lg, marginBottom: 0 },
  flush: { padding: 0 },
});
