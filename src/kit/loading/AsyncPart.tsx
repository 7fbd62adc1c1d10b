import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { EmptyState, ErrorState, LoadingState, StaleBanner, type EmptyProps, type SkeletonVariant } from './states';
import type { Loadable } from './useAsyncData';

export interface AsyncPartProps<T> {
  load: Loadable<T | undefined>;
  /** Renders the data, once it was loaded. */
  children: (data: T) => ReactNode;
  skeleton?: SkeletonVariant;
  /** Replaces the usual title when loading has failed. */
  errorTitle?: string;
  /** Shown if the server has no such record. One that was shown before stays, below a banner with this title. */
  gone?: EmptyProps;
  /** How many placeholders are shown during the first load. */
  rows?: number;
  /** Fades the old content while that for another day or filter is loading, or if loading it has failed. */
  dims?: boolean;
  /** The style of the view around the children. */
  style?: StyleProp<ViewStyle>;
}

/** Whether the server has no such record, or there was none to ask for. */
export const isMissing = ({ data, loaded, loading, error }: Loadable) =>
  (data === undefined || data === null) && (loaded || (!loading && (!error || error.kind === 'notFound')));

/** A part of a page with a load of its own, and its loading and error states. The rest can be used meanwhile. */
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
