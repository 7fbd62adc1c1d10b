import { memo, useMemo, type ReactElement, type ReactNode } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Button } from '../Button';
import { FooterBar, useFieldInSight } from '../forms/FooterBar';
import { Icon, type IconName } from '../Icon';
import { useBottomEdge, withRoomBelow } from '../layout/bottomEdge';
import { getContentWidthStyle, type ContentWidth } from '../layout/contentWidth';
import { CLOSED_BY_SCROLLING, KeyboardAwareScrollView } from '../layout/keyboard';
import { LiveRegion } from '../LiveRegion';
import { pullToRefresh } from '../loading/refresh';
import { aboveContent, RefreshLine } from '../loading/RefreshLine';
import {
  EmptyState,
  ErrorState,
  LoadingState,
  StaleBanner,
  type EmptyProps,
  type SkeletonVariant,
} from '../loading/states';
import type { Loadable } from '../loading/useAsyncData';
import { keyById, sectionsToRows, toRows, useRowsInSight, type Row, type Section } from './listRows';
import { MoreRow, type More } from './MoreRow';

export type { Section } from './listRows';

/** The rows: `items` or `sections` when they are given, else what was loaded. */
type Source<T> =
  | { load: Loadable<readonly T[] | undefined>; items?: readonly T[]; sections?: undefined }
  | { load: Loadable; items: readonly T[]; sections?: undefined }
  | { load: Loadable; sections: readonly Section<T>[]; items?: undefined };

type Props<T> = Source<T> & {
  renderItem: (item: T, index: number) => ReactElement | null;
  /** The row's key; its `_id` unless set. */
  keyOf?: (item: T) => string;
  /** The header has its own refresh button: browsers get no second one. */
  ownRefresh?: boolean;
  /** Rendered above the rows in every state, so that a search field in it keeps its focus. */
  header?: ReactNode;
  empty: EmptyProps | ReactElement;
  /** What is searched for among the loaded records: that nothing was found is said also after a failed reload. */
  query?: string;
  more?: More;
  /** After the last row. */
  end?: ReactNode;
  /** Buttons in a bar below the list. */
  footer?: ReactNode;
  /** Floats over the list. */
  fab?: ReactNode;
  skeleton?: SkeletonVariant;
  /** These replace the usual texts if nothing could be loaded. */
  errorTitle?: string;
  errorMessage?: string;
  width?: ContentWidth;
  gap?: number;
  /** For rows that change places by themselves: browsers would scroll along with the one that was on top. */
  reorders?: boolean;
  /** How many rows are side by side, in a list without sections. */
  columns?: number;
  /** For rows with fields: keeps the keyboard from covering the one that is typed in. */
  hasFields?: boolean;
};

/** Up to this many rows all stay mounted, so that they keep what was typed in them. */
const SHORT = 60;

/**
 * The screen of a loaded list, in all its states: loading, failed, empty, outdated. Of a long list, only the rows near
 * the visible ones are rendered.
 *
 *     <AsyncList load={load} empty={{ title: t('none') }} renderItem={(round) => <RoundCard round={round} />} />
 *
 * `useSearch` filters the `items`, `usePages` loads a list page by page, `groupBy` makes `sections`.
 */
export function AsyncList<T>(props: Props<T>) {
  const { load, items, sections, keyOf = keyById } = props;
  const rows = useMemo(
    () => {
      if (!load.loaded) return [];
      return sections ? sectionsToRows(sections, keyOf) : toRows(items ?? (load.data as readonly T[]), keyOf);
    },
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the rows follow from the records alone
    [load.loaded, load.data, items, sections],
  );
  const all = Array.isArray(load.data) ? load.data : rows;
  const isLong = all.length > SHORT;
  const inSight = useRowsInSight(rows);
  return <Rows list={props as Props<unknown>} rows={isLong ? inSight : rows} isLong={isLong} />;
}

interface RowsProps {
  list: Props<unknown>;
  rows: readonly Row<unknown>[];
  isLong: boolean;
}

/** Re-rendered only if the screen or the rows change, not whenever `useRowsInSight` renders once more. */
const Rows = memo(function Rows({ list, rows, isLong }: RowsProps) {
  const { load, renderItem, header, empty, query, more, end, footer, fab } = list;
  const {
    skeleton = 'list',
    width = 'list',
    gap = SPACING.md,
    columns = 1,
    hasFields = false,
    ownRefresh = false,
    reorders = false,
  } = list;
  const { loaded, loading, error, reload } = load;
  const { inset } = useBottomEdge();
  const { scrolling, setBarHeight } = useFieldInSight(!!footer);
  const control = pullToRefresh(load);
  const hasMore = loaded && more?.hasMore;

  const inPlaceOfRows = () => {
    // The last filter found nothing, say: whether this one does isn't known yet.
    const isUnknown = !loaded || (Array.isArray(load.data) && !load.data.length);
    if (loading && isUnknown) return <LoadingState variant={skeleton} />;
    if (error && !loaded) {
      return <ErrorState title={list.errorTitle} message={list.errorMessage} error={error} onRetry={reload} />;
    }
    if (error && isUnknown) {
      // The banner above shows the error. A first record can be added all the same.
      const { actionLabel, onAction } = 'title' in empty ? empty : {};
      return (
        !!actionLabel && onAction && <Button title={actionLabel} size="small" onPress={onAction} style={styles.add} />
      );
    }
    if (!('title' in empty)) return empty;
    // A filter may leave nothing only because the list is outdated, as the banner says.
    return (!error || !!query?.trim()) && <EmptyState {...empty} />;
  };

  return (
    <View style={styles.body}>
      <FlatList<Row<unknown>>
        key={columns} // a mounted list can't change `numColumns`
        style={reorders && styles.unanchored}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && { marginHorizontal: -gap / 2 }}
        data={rows}
        keyExtractor={(row) => row.key}
        renderItem={({ item: row }) => (
          <View
            style={[{ marginBottom: gap }, columns > 1 && { width: `${100 / columns}%`, paddingHorizontal: gap / 2 }]}
          >
            {'item' in row ? (
              renderItem(row.item, row.index)
            ) : (
              <ListTitle icon={row.icon} color={row.color} capitals={row.capitals}>
                {row.title}
              </ListTitle>
            )}
          </View>
        )}
        refreshControl={control}
        renderScrollComponent={hasFields ? (props) => <KeyboardAwareScrollView {...props} {...scrolling} /> : undefined}
        initialNumToRender={12}
        maxToRenderPerBatch={20}
        windowSize={isLong ? 7 : 1000}
        onEndReachedThreshold={1}
        onEndReached={hasMore ? more.load : undefined}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={hasFields ? 'none' : CLOSED_BY_SCROLLING}
        showsVerticalScrollIndicator={false}
        ListHeaderComponent={
          <View>
            {!ownRefresh && <RefreshLine control={control} style={styles.refresh} />}
            <StaleBanner load={load} style={styles.banner} />
            {/* Always rendered: a field in it keeps its focus whatever changes around it. */}
            <View style={!!header && styles.header}>{header}</View>
            <LiveRegion>{!rows.length && inPlaceOfRows()}</LiveRegion>
          </View>
        }
        ListFooterComponent={
          <>
            {hasMore && <MoreRow more={more} />}
            {end}
          </>
        }
        contentContainerStyle={withRoomBelow(
          [
            getContentWidthStyle(width),
            styles.content,
            !ownRefresh && aboveContent,
            { paddingBottom: fab ? 96 : SPACING.xl },
          ],
          footer ? 0 : inset,
        )}
      />
      {fab}
      {!!footer && (
        <FooterBar width={width} onHeight={setBarHeight}>
          {footer}
        </FooterBar>
      )}
    </View>
  );
});

interface TitleProps {
  icon?: IconName;
  /** The colour of icon and text. */
  color?: string;
  capitals?: boolean;
  children: string;
}

/** The title above the rows of a section. */
export const ListTitle = ({ icon, color = COLORS.textSecondary, capitals = !!icon, children }: TitleProps) => {
  const title = (
    <Text
      role="heading"
      aria-level={2}
      style={[styles.title, { color }, !!icon && styles.besideIcon, capitals && styles.capitals]}
    >
      {children}
    </Text>
  );
  if (!icon) return title;
  return (
    <View style={styles.iconTitle}>
      <Icon name={icon} size={18} color={color} />
      {title}
    </View>
  );
};

const styles = StyleSheet.create({
  body: { flex: 1, backgroundColor: COLORS.background },
  unanchored: { overflowAnchor: 'none' } as object, // only browsers know it
  add: { alignSelf: 'center' },
  content: { padding: SPACING.lg },
  // The header is within the content's padding, the button isn't.
  refresh: { marginTop: -SPACING.lg, marginRight: -SPACING.lg },
  banner: { marginBottom: SPACING.md },
  header: { gap: SPACING.md, marginBottom: SPACING.md },
  title: { ...TYPOGRAPHY.label, marginTop: SPACING.sm },
  iconTitle: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, marginTop: SPACING.sm },
  besideIcon: { flex: 1, marginTop: 0 },
  capitals: { textTransform: 'uppercase' },
});
