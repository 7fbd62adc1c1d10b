/*
 * Shows how much the assistants were used in the last 7, 30 or 90 days, first as totals and then
 * per building. The chosen range is the state that drives the screen: changing it loads the
 * figures again, and `AsyncPart` hands the answer to the tiles and to `Buildings`. Figures missing
 * from the answer count as zero on the way, and a missing list of buildings as an empty one, so a
 * partial answer still gives a full page.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { statsAPI, type AiFigure, type AiUsage } from '@/api/stats';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { FigureRow } from '@/kit/Figures';
import { FigureTiles } from '@/kit/FigureTile';
import type { IconName } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { TabTitle } from '@/kit/layout/TabTitle';
import { TileGrid } from '@/kit/layout/TileGrid';
import { FilterChips } from '@/kit/lists/FilterChips';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { SectionTitle } from '@/kit/SectionHead';
import { textOr } from '@/kit/values/labels';

/**
 * `as const` keeps the numbers as literal types, so that `aiStats.days7`, `aiStats.days30` and
 * `aiStats.days90` are checked as text keys. A new range needs its own text.
 */
const RANGES = [7, 30, 90] as const;

/**
 * The tiles appear in this order. Figure and label are typed, so a misspelt name fails to compile
 * instead of showing an empty tile or a bare key.
 */
const TILES: [figure: AiFigure, label: TextKey<'superadmin'>, icon: IconName, color: string][] = [
  ['interactions', 'aiStats.interactions', 'bot', COLORS.accent],
  ['chat', 'aiStats.chat', 'message-circle', COLORS.info],
  ['comunicado', 'aiStats.comunicados', 'megaphone', COLORS.warning],
  ['calendar', 'aiStats.calendar', 'calendar', COLORS.success],
  ['expediente', 'aiStats.expedientes', 'file-text', COLORS.textSecondary],
  ['gym', 'aiStats.gym', 'dumbbell', COLORS.accent],
  ['broker', 'aiStats.broker', 'tag', COLORS.info],
  ['activeUsers', 'aiStats.activeUsers', 'users', COLORS.accent],
  ['escalations', 'aiStats.escalations', 'circle-question-mark', COLORS.danger],
  ['inputTokens', 'aiStats.inputTokens', 'arrow-down-to-line', COLORS.info],
  ['outputTokens', 'aiStats.outputTokens', 'arrow-up-from-line', COLORS.success],
];

/** In the Spanish format in both languages. */
const written = (figure?: number) => new Intl.NumberFormat('es').format(figure ?? 0);

/** How much the buildings' assistants are used. */
export default function AiUsageStatsScreen() {
  const { t } = useTranslation('superadmin');
  // The type admits only the values in `RANGES`; a plain `number` would break the check of the
  // chips' labels.
  const [days, setDays] = useState<(typeof RANGES)[number]>(30);
  // `days` is in the dependencies because the request closes over it; without it, another chip
  // would leave the old figures standing. The small spinner needs both `loaded` and `loading`, so
  // it stays away during the first load and turns up when the range changes.
  const load = useAsyncData(() => statsAPI.getAiUsage(days), [days]);
  return (
    <ScreenContainer width="wide" padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <TabTitle title={t('aiStats.title')} />
      <Text style={styles.note}>{t('aiStats.note')}</Text>
      <View style={styles.ranges}>
        <FilterChips
          accessibilityLabel={t('aiStats.range')}
          options={RANGES.map((value) => ({ value, label: t(`aiStats.days${value}`) }))}
          value={days}
          onChange={setDays}
          style={styles.chips}
        />
        {load.loaded && load.loading && (
          <ActivityIndicator color={COLORS.accent} accessibilityLabel={t('aiStats.updating')} />
        )}
      </View>
      <AsyncPart load={load} skeleton="cards" dims style={styles.page}>
        {({ totals = {}, buildings = [] }) => (
          <>
            <View style={styles.section}>
              <SectionTitle title={t('aiStats.general')} />
              <FigureTiles
                tiles={TILES.map(([figure, label, icon, color]) => ({
                  icon,
                  color,
                  value: written(totals[figure]),
                  label: t(label),
                }))}
              />
            </View>
            <Buildings buildings={buildings} />
          </>
        )}
      </AsyncPart>
    </ScreenContainer>
  );
}

/**
 * `buildings` is required here because the caller has already replaced a missing list by []. The
 * two token counts get 0 as a default before they are added: undefined plus a number is NaN, which
 * `written` would not turn into 0. With 12000 in and 500 out, the card shows 12.500.
 */
function Buildings({ buildings }: Required<Pick<AiUsage, 'buildings'>>) {
  const { t } = useTranslation('superadmin');
  // The hook renders again when the window changes: 899 gives one column, 900 gives two. Unlike
  // `getPropertyColumns`, this doesn't look at the platform, so a wide tablet gets two as well.
  const columns = useWindowDimensions().width >= 900 ? 2 : 1;
  return (
    <View style={styles.section}>
      <SectionTitle title={t('aiStats.byBuilding')} />
      {!buildings.length && <EmptyState icon="bot" title={t('aiStats.empty')} />}
      <TileGrid columns={columns} gap={SPACING.lg}>
        {buildings.map(({ propertyId, name, provider, inputTokens = 0, outputTokens = 0, ...figures }) => (
          <Card key={propertyId} variant="elevated" gap={SPACING.md} style={styles.building}>
            <CardHead title={name} lines={1}>
              {!!provider && <Badge size="small" text={textOr(`superadmin:aiStats.providers.${provider}`, provider)} />}
            </CardHead>
            <FigureRow
              figures={[
                { label: t('aiStats.interactions'), value: written(figures.interactions) },
                { label: t('aiStats.activeUsers'), value: written(figures.activeUsers) },
                { label: t('aiStats.escalationsShort'), value: written(figures.escalations) },
                { label: t('aiStats.tokensShort'), value: written(inputTokens + outputTokens) },
              ]}
            />
          </Card>
        ))}
      </TileGrid>
    </View>
  );
}

/**
 * `page` is used both for the scrolled content and inside `AsyncPart`, which keeps the gaps
 * between the sections the same in both.
 */
const styles = StyleSheet.create({
  page: { gap: SPACING.lg },
  note: TEXTS.small,
  ranges: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  chips: { flexShrink: 1 },
  section: { gap: SPACING.sm },
  building: { flexGrow: 1 },
});
