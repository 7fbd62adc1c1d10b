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
  /** False: without pull to refresh, for screens in which the person types. */
  refreshable?: boolean;
  /** The space between the field that is typed in and the keyboard. */
  bottomOffset?: number;
  ref?: Ref<ScrollViewInstance>;
}

/** A screen that shows what one load brings, like a record's page, with its loading and error states. */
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

/** For the form of a record, which can only start once that is loaded: shows the loading or error state until then. */
export function AsyncForm<T>({ children, ...props }: Pick<Props<T>, 'load' | 'errorTitle' | 'gone' | 'children'>) {
  const { load, gone } = props;
  if (load.loaded && !(gone && isMissing(load))) return children(load.data as T);
  return <AsyncScreen {...props}>{() => null}</AsyncScreen>;
}

const styles = StyleSheet.create({ content: { gap: SPACING.lg } });
