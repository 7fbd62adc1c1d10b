/*
 * Shows the agenda built from the mails: a heading with a button to build or refresh it, and below
 * either one line of text or the entries. The parent holds the agenda and builds it; this card
 * only turns `agenda` and `building` into one of four views. Each entry is a link that opens its
 * mail in Gmail.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { MailAgendaItem } from '@/api/mail';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { letterRoom } from '@/kit/layout/letters';
import { openAddress } from '@/kit/routing/openAddress';
import { fmtDay } from './cases';

interface Props {
  /** Null until one was built. */
  agenda: readonly MailAgendaItem[] | null;
  building: boolean;
  /**
   * Called for the first build and for each refresh; only the button's title differs.
   */
  onBuild: () => void;
}

/** Dates and deadlines that the mails mention. */
export function AgendaCard({ agenda, building, onBuild }: Props) {
  const { t } = useTranslation('adminOps');
  // The order counts. Building comes first, so an older agenda gives way to the loading text
  // during a refresh. Then null, where nothing was built yet, is told apart from an empty list,
  // where a build found no dates. Null as the result means that there are entries to draw.
  const told = () => {
    if (building) return t('mail.agenda.loading');
    if (!agenda) return t('mail.agenda.help');
    return agenda.length ? null : t('mail.agenda.empty');
  };
  const note = told();
  // The position is part of each row's key because two entries may share both date and title, and
  // React needs keys that differ among siblings.
  return (
    <Card gap={SPACING.md}>
      <View style={styles.head}>
        <Heading icon="calendar">{t('mail.agenda.title')}</Heading>
        <Button
          title={agenda ? t('mail.agenda.refresh') : t('mail.agenda.build')}
          variant="outline"
          size="small"
          loading={building}
          onPress={onBuild}
        />
      </View>
      {note ? (
        <Text style={styles.note}>{note}</Text>
      ) : (
        agenda?.map((item, at) => <AgendaRow key={`${at} ${item.fecha} ${item.titulo}`} item={item} />)
      )}
    </Card>
  );
}

/**
 * One entry. Being overdue is told by a word as well as by the colour, so it doesn't depend on
 * seeing red.
 */
function AgendaRow({ item: { fecha, titulo, vencido, caseTitulo, tipo, gmailLink } }: { item: MailAgendaItem }) {
  const { t } = useTranslation('adminOps');
  const overdue = t('mail.agenda.overdue');
  const day = fmtDay(fecha);
  // The label sums the row up for screen readers as day, title, "overdue" where it applies, and
  // what a press does. The case's title and the type are only on screen, so anything essential
  // added to the row has to go into the label, too.
  return (
    <Pressable
      role="link"
      aria-label={`${day}: ${titulo}${vencido ? `, ${overdue}` : ''}. ${t('mail.openInGmail')}`}
      onPress={() => openAddress(gmailLink)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.day, vencido && styles.late]}>
        <Text style={[styles.dayText, vencido && { color: COLORS.danger }]}>{day}</Text>
      </View>
      <View style={styles.texts}>
        <Text style={styles.title}>
          {titulo}
          {vencido && <Text style={{ color: COLORS.danger }}>{`  ·  ${overdue}`}</Text>}
        </Text>
        <View style={styles.about}>
          <Text style={[styles.note, styles.case]}>{caseTitulo}</Text>
          {!!tipo && <Badge size="small" text={tipo} />}
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The day's minimum width keeps the titles of the rows in line when dates differ in length. The
 * case's title takes the free space but keeps a minimum, so a badge that no longer fits beside it
 * wraps to the next line.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
  note: TEXTS.small,
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  day: {
    minWidth: letterRoom(68),
    alignItems: 'center',
    padding: SPACING.sm,
    borderRadius: RADIUS.sm,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  late: { borderColor: COLORS.danger, backgroundColor: withAlpha(COLORS.danger, 0.13) },
  dayText: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
  texts: { flex: 1, gap: SPACING.xs },
  about: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: SPACING.sm },
  case: { flex: 1, minWidth: letterRoom(100) },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
});
