import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { EmptyState, ErrorState, LoadingState, StaleBanner, type EmptyProps, type SkeletonVariant } from './states';
import type { Loadable } from './useAsyncData';

export interface AsyncPartProps<T> {
  load: Loadable<T | undefined>;
  /** Drawn once something was loaded. */
  children: (data: T) => ReactNode;
  skeleton?: SkeletonVariant;
  /** In place of the usual title, when nothing could be loaded. */
  errorTitle?: string;
  /** What it says once the server has no such record; over what was shown before, its title alone. */
  gone?: EmptyProps;
  /** Placeholders during the first load. */
  rows?: number;
  /** Draws the old content faintly while another range or day is on its way, or could not be had. */
  dims?: boolean;
  /** Of what was loaded. */
  style?: StyleProp<ViewStyle>;
}

/** The server has no such record, or there was none to ask for. */
export const isMissing = ({ data, loaded, loading, error }: Loadable) =>
  (data === undefined || data === null) && (loaded || (!loading && (!error || error.kind === 'notFound')));

/** The part of a page that one load fills; what stands above it stays in place and can be used meanwhile. */
export function AsyncPart<T>({ load, children, skeleton = 'detail', errorTitle, gone, ...rest }: AsyncPartProps<T>) {
  const { rows, dims = false, style } = rest;
  const { data, loaded, loading, error, outdated, reload } = load;
  if (gone && isMissing(load)) return <EmptyState {...gone} />;
  if (!loaded) {
    if (loading) return <LoadingState variant={skeleton} rows={rows} />;
    return error && <ErrorState title={errorTitle} error={error} onRetry={reload} />;
  }
  return (
    <>
      <StaleBanner load={load} message={error?.kind === 'notFound' ? (gone?.title ?? errorTitle) : undefined} />
      <View style={[style, dims && (loading || outdated) && styles.faint]}>{children(data as T)}</View>
    </>
  );
}

const styles = StyleSheet.create({ faint: { opacity: 0.5 } });
