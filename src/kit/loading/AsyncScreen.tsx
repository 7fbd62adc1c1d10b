import type { ReactNode, Ref } from 'react';
import { StyleSheet, type ScrollViewInstance } from 'react-native';
import { SPACING } from '@/config/theme';
import { FormScreen } from '../forms/FormScreen';
import type { ContentWidth } from '../layout/contentWidth';
import { AsyncPart, isMissing, type AsyncPartProps } from './AsyncPart';
import { pullToRefresh } from './refresh';

interface Props<T> extends Omit<AsyncPartProps<T>, 'rows' | 'dims' | 'style'> {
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
export function AsyncScreen<T>({ width = 'list', footer, refreshable = true, bottomOffset, ref, ...part }: Props<T>) {
  return (
    <FormScreen
      ref={ref}
      width={width}
      bottomOffset={bottomOffset}
      footer={part.load.loaded && footer}
      refreshControl={refreshable ? pullToRefresh(part.load) : undefined}
    >
      <AsyncPart {...part} style={styles.content} />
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
