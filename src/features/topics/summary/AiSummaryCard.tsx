/*
 * Shows the assistant's digest in a card and lets the reader generate, update and fold it. The
 * state comes from `useSummary`, which gets the `fetch` of the caller, so the same card serves
 * topics and reports. What the card shows follows from the answer and from whether it is loading,
 * generating or has failed; presses on items in the digest go straight to `onPressItem`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { IconButton } from '@/kit/IconButton';
import { LiveRegion } from '@/kit/LiveRegion';
import { Skeleton } from '@/kit/loading/Skeleton';
import { Digest } from './Digest';
import { useSummary, type FetchSummary } from './useSummary';

interface Props {
  fetch: FetchSummary;
  /** Opens a topic or report that the digest names. */
  onPressItem: (id: string) => void;
}

/** The assistant's digest of all open topics or reports, with the button that generates it. */
export function AiSummaryCard({ fetch, onPressItem }: Props) {
  const { t } = useTranslation('components');
  const { answer, loading, generate, error, isOpen, setOpen } = useSummary(fetch);
  // Until there is an answer, all four are undefined, and the card shows neither digest nor badge.
  const { summary, stale, empty, aiDisabled } = answer ?? {};
  const { busy } = generate;
  // The first match wins: an answer that is both `empty` and `aiDisabled` reads as empty. With
  // neither set, the hint is shown.
  const inPlaceOfDigest = empty ? 'aiSummary.empty' : aiDisabled ? 'aiSummary.disabled' : 'aiSummary.hint';
  // The live region stays mounted and just its content changes, which lets a screen reader
  // announce progress and errors. The text in place of a digest waits until nothing is loading,
  // running or failed. A digest that is there stays visible during an update or after an error, as
  // its condition looks at `summary` and `isOpen` alone.
  return (
    <Card gap={SPACING.lg}>
      <View>
        <View style={styles.head}>
          <View style={styles.title}>
            <Heading icon="sparkles">{t('aiSummary.title')}</Heading>
          </View>
          {summary && (
            <IconButton
              icon={isOpen ? 'chevron-up' : 'chevron-down'}
              variant="ghost"
              accessibilityLabel={t(isOpen ? 'aiSummary.showLess' : 'aiSummary.showMore')}
              expanded={isOpen}
              onPress={() => setOpen(!isOpen)}
            />
          )}
          <Button
            title={t(summary ? 'aiSummary.update' : 'aiSummary.generate')}
            variant={summary ? 'text' : 'outline'}
            size="small"
            loading={busy}
            disabled={loading || aiDisabled}
            onPress={generate.run}
            style={!!summary && styles.update}
          />
        </View>
        {stale && summary && <Badge text={t('aiSummary.stale')} variant="warning" size="small" />}
        <LiveRegion>
          {busy && <Text style={[styles.text, styles.news]}>{t('aiSummary.analyzing')}</Text>}
          {!!error && <Text style={[styles.text, styles.news, styles.error]}>{error}</Text>}
        </LiveRegion>
      </View>
      {loading && (
        <View style={styles.bars}>
          <Skeleton width="80%" />
          <Skeleton width="60%" />
        </View>
      )}
      {!loading && !busy && !error && !summary && <Text style={styles.text}>{t(inPlaceOfDigest)}</Text>}
      {summary && isOpen && <Digest digest={summary} generatedAt={answer?.generatedAt} onPressItem={onPressItem} />}
    </Card>
  );
}

/**
 * `title` grows and so pushes the buttons to the end of the row; `head` wraps when they don't fit
 * beside it.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md },
  title: { flexGrow: 1 },
  update: { marginHorizontal: -SPACING.md }, // aligns its text with the card's content, not its edge
  bars: { gap: SPACING.sm },
  text: TEXTS.small,
  news: { marginTop: SPACING.sm },
  error: { color: COLORS.danger },
});
