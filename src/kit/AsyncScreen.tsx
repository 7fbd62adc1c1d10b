import type { ReactNode, Ref } from 'react';
import { StyleSheet, type ScrollViewInstance } from 'react-native';
import { SPACING } from '../config/theme';
import { AsyncPart, isMissing } from './AsyncPart';
import type { ContentWidth } from './contentWidth';
import { FormScreen } from './FormScreen';
import { pullToRefresh } from './refresh';
import type { EmptyProps, SkeletonVariant } from './states';
import type { Loadable } from './useAsyncData';

interface Props<T> {
  load: Loadable<T | undefined>;
  /** Drawn once something was loaded. */
  children: (data: T) => ReactNode;
  skeleton?: SkeletonVariant;
  /** In place of the usual title, when nothing could be loaded. */
  errorTitle?: string;
  /** What it says once the server has no such record. */
  gone?: EmptyProps;
  width?: ContentWidth;
  /** Buttons in a bar below, once something was loaded. */
  footer?: ReactNode;
  /** Keeps what the person is typing from being pulled away. */
  refreshable?: boolean;
  /** How much below the field that is typed in stays clear of the keyboard. */
  bottomOffset?: number;
  ref?: Ref<ScrollViewInstance>;
}

/** A screen of one record, or of blocks that come with one load. Fields in it stay clear of the keyboard. */
export function AsyncScreen<T>({
  load,
  children,
  skeleton,
  errorTitle,
  gone,
  width = 'list',
  footer,
  refreshable = true,
  bottomOffset,
  ref,
}: Props<T>) {
  return (
    <FormScreen
      ref={ref}
      width={width}
      bottomOffset={bottomOffset}
      footer={load.loaded && footer}
      refreshControl={refreshable ? pullToRefresh(load) : undefined}
    >
      <AsyncPart load={load} skeleton={skeleton} errorTitle={errorTitle} gone={gone} style={styles.content}>
        {children}
      </AsyncPart>
    </FormScreen>
  );
}

/** For a screen that begins with what was loaded, like a form of a record: until then, its load stands in its place. */
export function AsyncForm<T>({ children, ...props }: Pick<Props<T>, 'load' | 'errorTitle' | 'gone' | 'children'>) {
  const { load, gone } = props;
  if (load.loaded && !(gone && isMissing(load))) return children(load.data as T);
  return <AsyncScreen {...props}>{() => null}</AsyncScreen>;
}

const styles = StyleSheet.create({ content: { gap: SPACING.lg } });
