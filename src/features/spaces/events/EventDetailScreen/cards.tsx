/*
 * Draws the cards below the head of an event: the rules, the area's rules, who comes, and notes on
 * its state. Each puts its texts into the shared Card, which sets the frame and the optional
 * heading from the theme. Nearly everything is read from the event passed in; AreaRulesCard alone
 * loads something more. AreaRulesCard and RosterCard render nothing when they have nothing to
 * show, so the page can place them without asking first.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Event, EventRegistrant } from '@/api/events';
import { idOf } from '@/api/refs';
import { spacesAPI } from '@/api/spaces';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { getStatusLabel } from '@/kit/values/status';
import type { EventTheme } from '../styles';

interface Themed {
  event: Event;
  theme: EventTheme;
}

/**
 * Without a title there is no heading at all, as in StatusCard, rather than an empty line with a
 * gap below it.
 */
const Card = ({ theme, title, children }: { theme: EventTheme; title?: string; children: ReactNode }) => (
  <View style={[styles.card, { backgroundColor: theme.card.bg, borderColor: theme.card.border }]}>
    {!!title && (
      <Text role="heading" aria-level={2} style={[styles.title, { color: theme.accent }]}>
        {title}
      </Text>
    )}
    {children}
  </View>
);

/** Until when people may cancel their registration, whether it costs them, and how many the event needs. */
export function RulesCard({ event, theme }: Themed) {
  const { t } = useTranslation('events');
  // Missing numbers count as 0, and 0 means no such rule: 24 hours gives the text with the hours,
  // 0 the one for cancelling until the start. The parts are joined without a space between them,
  // so the translations have to bring their own.
  const { registrationCutoffHours: hours = 0, costType, minCapacity = 0 } = event;
  return (
    <Card theme={theme} title={t('detail.rulesTitle')}>
      <Text style={[styles.text, { color: theme.muted }]}>
        {hours > 0 ? t('detail.cutoffHours', { h: hours }) : t('detail.cutoffStart')}
        {costType !== 'NONE' && t('detail.costWarning')}
        {minCapacity > 0 && t('detail.minCapacity', { n: minCapacity })}
      </Text>
    </Card>
  );
}

/** The rules of the event's area. Its usage rules aren't in the event's record: they load apart, after the page. */
export function AreaRulesCard({ event, theme }: Themed) {
  const { t } = useTranslation('events');
  const spaceId = idOf(event.spaceId);
  // Without an area id nothing is requested. Only the data is read here, so while it loads, or if
  // that fails, the card makes do with the texts from the event.
  const { data: area } = useAsyncData(async () => (await spacesAPI.getById(spaceId)).space, [spaceId], {
    enabled: !!spaceId,
  });
  // Missing and empty texts drop out, and the order is fixed. With a description and security
  // instructions there are two texts at first; the usage rules then slip in between and move the
  // last from position 1 to 2. Positions serve as keys because the texts have no id.
  const rules = [event.spaceDescription, area?.usageRules, event.spaceSecurityInstructions].filter(Boolean);
  if (!rules.length) return null;
  return (
    <Card theme={theme} title={t('detail.spaceRulesTitle')}>
      {rules.map((text, at) => (
        <Text key={at} style={[styles.text, { color: theme.muted }]}>
          {text}
        </Text>
      ))}
    </Card>
  );
}

/**
 * A registration with a missing or zero count stands for one person. The total and the single rows
 * both use this, so they always add up: counts of 3, none and 2 give 6.
 */
const peopleOf = ({ peopleCount }: EventRegistrant) => peopleCount || 1;

/** Who comes; nothing for people to whom the server doesn't send the list. */
export function RosterCard({ event, theme }: Themed) {
  const { t } = useTranslation('events');
  const { registrants, canManage, registrantsPublic } = event;
  // A missing list and an empty one differ: without a list there is no card, while an empty one
  // gives a card with a count of 0 and a line saying that nobody has registered.
  if (!registrants) return null;
  const count = registrants.reduce((sum, each) => sum + peopleOf(each), 0);
  // Shared by the note, the empty line and the counts; the names take the stronger theme.text
  // instead.
  const color = { color: theme.muted };
  return (
    <Card theme={theme} title={t('detail.registrantsTitle', { count })}>
      {canManage && (
        <Text style={[styles.note, color]}>
          {t(registrantsPublic ? 'detail.rosterPublicNote' : 'detail.rosterPrivateNote')}
        </Text>
      )}
      {!registrants.length && <Text style={[styles.text, color]}>{t('detail.noRegistrants')}</Text>}
      <View>
        {registrants.map((each, position) => (
          <View
            key={each.userId}
            style={[styles.row, position > 0 && { borderTopWidth: 1, borderTopColor: theme.card.border }]}
          >
            <Text style={[styles.name, { color: theme.text }]}>
              {each.name || t('detail.neighbor')}
              {each.isOrganizer && ` · ${t('detail.organizerTag')}`}
            </Text>
            <Text style={[styles.text, color]}>{t('detail.people', { count: peopleOf(each) })}</Text>
          </View>
        ))}
      </View>
    </Card>
  );
}

/** Tells the organiser that the event waits for approval: until then no neighbour sees it or can register. */
export function WaitingCard({ theme }: { theme: EventTheme }) {
  const { t } = useTranslation('events');
  return (
    <Card theme={theme} title={getStatusLabel('reservation', 'PENDING')}>
      <Text style={[styles.text, { color: theme.muted }]}>{t('detail.pendingNote')}</Text>
    </Card>
  );
}

/**
 * For an event that has started: it is either finished or still in progress, so one flag picks the
 * text.
 */
export function StatusCard({ theme, finished }: { theme: EventTheme; finished: boolean }) {
  const { t } = useTranslation('events');
  return (
    <Card theme={theme}>
      <Text style={[styles.name, { color: theme.text }]}>
        {t(finished ? 'detail.finishedNote' : 'detail.inProgressNote')}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: SPACING.sm, padding: SPACING.lg, borderRadius: 16, borderWidth: 1 },
  title: { fontFamily: FONTS.bold, fontSize: 15, lineHeight: 20 },
  text: { fontFamily: FONTS.regular, fontSize: 14, lineHeight: 20 },
  note: { fontFamily: FONTS.regular, fontSize: 13, lineHeight: 18 },
  row: { flexDirection: 'row', gap: SPACING.md, paddingVertical: SPACING.sm },
  name: { flex: 1, fontFamily: FONTS.medium, fontSize: 14, lineHeight: 20 },
});
