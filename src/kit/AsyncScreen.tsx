import type { ReactNode, Ref } from 'react';
import { StyleSheet, type ScrollViewInstance } from 'react-native';
import { SPACING } from '../config/theme';
import { AsyncPart } from './AsyncPart';
import type { ContentWidth } from './contentWidth';
import { FormScreen } from './FormScreen';
import { pullToRefresh } from './refresh';
import type { SkeletonVariant } from './states';
import type { Loadable } from './useAsyncData';

interface Props<T> {
  load: Loadable<T | undefined>;
  /** Drawn once something was loaded. */
  children: (data: T) => ReactNode;
  skeleton?: SkeletonVariant;
  width?: ContentWidth;
  /** Buttons in a bar below, once something was loaded. */
  footer?: ReactNode;
  /** Keeps what the person is typing from being pulled away. */
  refreshable?: boolean;
  ref?: Ref<ScrollViewInstance>;
}

/** A screen of one record, or of blocks that come with one load. Fields in it stay clear of the keyboard. */
export function AsyncScreen<T>({
  load,
  children,
  skeleton,
  width = 'list',
  footer,
  refreshable = true,
  ref,
}: Props<T>) {
  return (
    <FormScreen
      ref={ref}
      width={width}
      footer={load.loaded && footer}
      refreshControl={refreshable ? pullToRefresh(load) : undefined}
    >
      <AsyncPart load={load} skeleton={skeleton} style={styles.content}>
        {children}
      </AsyncPart>
    </FormScreen>
  );
}

/** For a screen that begins with what was loaded, like a form of a record: until then, its load stands in its place. */
export const AsyncForm = <T,>({
  load,
  children,
}: {
  load: Loadable<T | undefined>;
  children: (data: T) => ReactNode;
}) => (load.loaded ? children(load.data as T) : <AsyncScreen load={load}>{() => null}</AsyncScreen>);

const styles = StyleSheet.create({ content: { gap: SPACING.lg } });
