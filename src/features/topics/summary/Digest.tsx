/*
 * Lays out a finished digest: the general state, the counts, the matters to handle first and those
 * without movement. It fetches nothing and holds no state. Presses travel from `Item`, the one
 * pressable part, through `onPressItem` with the id of the topic or report. Texts, counts and
 * lists may be missing from the digest, and most parts are then left out.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { AiSummaryDigest, AiSummaryPriority, AiSummaryRef } from '@/api/topics';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Heading } from '@/kit/Heading';
import { letterRoom, lineLimit } from '@/kit/layout/letters';

/**
 * Gets a bare id without its kind, so the caller has to know whether it belongs to a topic or a
 * report.
 */
type OpenItem = (id: string) => void;

interface Props {
  digest: AiSummaryDigest;
  generatedAt?: string;
  onPressItem: OpenItem;
}

/** After so many days without movement, the server lists a topic or report under `sinMovimiento`. */
const STALE_DAYS = 7;

/** The assistant's digest: the state of things, what to handle first, and what is stalled. */
export function Digest({ digest, generatedAt, onPressItem }: Props) {
  const { t } = useTranslation('components');
  // The defaults let a digest without counts or lists render: the code below maps over them and
  // reads their length.
  const { estadoGeneral, counts = {}, prioridad = [], sinMovimiento = [] } = digest;
  return (
    <>
      <View style={styles.part}>
        <Heading>{t('aiSummary.stateTitle')}</Heading>
        <Text selectable style={styles.text}>
          {estadoGeneral}
        </Text>
      </View>
      <View style={styles.figures}>
        {Object.entries(counts).map(([name, count]) => {
          // The names of the counts come with the data. One without a translation is shown as it
          // is: `{ abc: 2 }` gives the label "abc" and is read out as "abc: 2". The cast names a
          // known key merely to satisfy the type of `t`.
          const label = t(`aiSummary.counts.${name}` as 'aiSummary.counts.total', { defaultValue: name });
          return (
            <View key={name} accessible aria-label={`${label}: ${count}`} style={styles.figure}>
              <Text style={styles.count}>{count}</Text>
              <Text style={styles.detail}>{label}</Text>
            </View>
          );
        })}
      </View>
      {prioridad.length > 0 && (
        <View style={styles.part}>
          <Heading>{t('aiSummary.priority')}</Heading>
          {prioridad.map((each) => (
            <Priority key={each.id} priority={each} onPressItem={onPressItem} />
          ))}
        </View>
      )}
      <View style={styles.part}>
        <Heading>{t('aiSummary.noMovement', { days: STALE_DAYS })}</Heading>
        {!sinMovimiento.length && (
          <Text style={styles.detail}>{t('aiSummary.noMovementNone', { days: STALE_DAYS })}</Text>
        )}
        {sinMovimiento.map(({ id, titulo, dias }) => (
          <Item key={id} id={id} onPress={onPressItem} style={styles.row}>
            <Text numberOfLines={lineLimit(1)} style={[styles.text, styles.grows]}>
              {titulo}
            </Text>
            <Text style={styles.detail}>{t('aiSummary.daysAgo', { count: dias })}</Text>
          </Item>
        ))}
      </View>
      {!!generatedAt && (
        <Text style={[styles.detail, styles.end]}>
          {t('aiSummary.generatedAgo', { when: formatRelative(generatedAt) })}
        </Text>
      )}
    </>
  );
}

/**
 * Maps urgencies to badge colours. An urgency that is not listed here falls back to `neutral`
 * where it is looked up, and its own name serves as the text.
 */
const URGENCIES = { alta: 'danger', media: 'warning', baja: 'neutral' } as const;

/**
 * One matter with its reason, its suggested action and the entries it refers to. The references
 * stand outside the matter's `Item`, so that no button lies within another and each opens its own
 * page.
 */
function Priority({ priority, onPressItem }: { priority: AiSummaryPriority; onPressItem: OpenItem }) {
  const { t } = useTranslation('components');
  // Topics are listed from two upwards, reports from one: a matter with one topic and one report
  // shows just the row of reports.
  const { id, titulo, urgencia, porQue, accionSugerida, temas = [], reportes = [] } = priority;
  return (
    <View style={styles.priority}>
      <Item id={id} onPress={onPressItem} style={styles.matter}>
        <View style={styles.line}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {titulo}
          </Text>
          <Badge
            text={t(`aiSummary.urgencia.${urgencia}`, { defaultValue: urgencia })}
            variant={URGENCIES[urgencia] ?? 'neutral'}
            size="small"
          />
        </View>
        {!!porQue && <Text style={styles.detail}>{porQue}</Text>}
        {!!accionSugerida && (
          <Text style={styles.text}>
            <Text style={styles.action}>{`${t('aiSummary.action')} · `}</Text>
            {accionSugerida}
          </Text>
        )}
      </Item>
      {temas.length > 1 && (
        <References
          label={t('aiSummary.topics', { count: temas.length })}
          items={temas}
          onPressItem={onPressItem}
          named
        />
      )}
      {reportes.length > 0 && (
        <References
          label={t('aiSummary.reports', { count: reportes.length })}
          items={reportes}
          onPressItem={onPressItem}
        />
      )}
    </View>
  );
}

/**
 * What one row of references needs; the label already contains the number of items.
 */
interface ReferencesProps {
  label: string;
  items: AiSummaryRef[];
  onPressItem: OpenItem;
  /** Shows the items' titles, not only their units. */
  named?: boolean;
}

/**
 * Shows each reference as a chip with its status. With `named`, title "Agua" and unit "5A" give
 * "Agua · 5A"; without it, the chip says "5A". The red border for urgent items appears only in
 * rows that are not `named`.
 */
function References({ label, items, onPressItem, named = false }: ReferencesProps) {
  const { t } = useTranslation('components');
  // `filter(Boolean)` drops the `false` of an unnamed row and a missing unit, so no separator is
  // left hanging. An unknown status is shown by its raw name.
  return (
    <View style={styles.references}>
      <Text style={styles.detail}>{label}</Text>
      {items.map(({ id, titulo, unidad, status, isUrgent }) => (
        <Item key={id} id={id} onPress={onPressItem} style={[styles.chip, !named && isUrgent && styles.urgent]}>
          <Text style={styles.chipText}>
            {[named && titulo, unidad].filter(Boolean).join(' · ')}
            <Text style={styles.chipStatus}>
              {` ${t(`aiSummary.status.${status}` as 'aiSummary.status.ABIERTO', { defaultValue: status })}`}
            </Text>
          </Text>
        </Item>
      ))}
    </View>
  );
}

/**
 * `onPress` takes an id, unlike the handler of a plain `Pressable`.
 */
interface ItemProps {
  id: string;
  onPress: OpenItem;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * Adds its own id to the press, so callers can pass the same handler to all items. The pressed
 * style comes last and therefore wins over an opacity in `style`.
 */
const Item = ({ id, onPress, style, children }: ItemProps) => (
  <Pressable role="button" onPress={() => onPress(id)} style={({ pressed }) => [style, pressed && styles.pressed]}>
    {children}
  </Pressable>
);

/**
 * Rows and chips have a minimum height, so that even a short text leaves enough room for a finger.
 * The figures start from a basis set by `letterRoom`, grow to fill their line and wrap when there
 * are too many for it.
 */
const styles = StyleSheet.create({
  part: { gap: SPACING.sm },
  text: TEXTS.plain,
  detail: TEXTS.small,
  grows: { flex: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  figure: {
    flexGrow: 1,
    flexBasis: letterRoom(88),
    alignItems: 'center',
    padding: SPACING.sm,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  count: { ...TYPOGRAPHY.h3, color: COLORS.text },
  end: { textAlign: 'right' },
  pressed: { opacity: 0.6 },
  priority: { gap: SPACING.sm, padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight },
  matter: { gap: SPACING.xs },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.sm },
  title: { ...TEXTS.strong, flex: 1 },
  action: { fontFamily: FONTS.semiBold, color: COLORS.accent },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  references: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingVertical: SPACING.xs,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  urgent: { borderColor: COLORS.danger },
  chipText: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  chipStatus: { fontFamily: FONTS.regular, color: COLORS.textSecondary },
});
