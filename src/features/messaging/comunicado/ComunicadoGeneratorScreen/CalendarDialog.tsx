/*
 * Lists calendar candidates with a tick each and sends the ticked ones to the calendar in one
 * request. The state holds only what was unticked, and the chosen entries are worked out from it
 * on each render. That one list feeds the request, the count in the success message and the ticks
 * in the rows.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { calendarAPI, type CalendarCandidate } from '@/api/calendar';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Tick } from '@/kit/fields/Tick';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';

interface Props {
  candidates: readonly CalendarCandidate[];
  /** The notice's subject, which the entries name as their source. */
  source: string;
  onClose: () => void;
}

/** Offers to add the dated events of a published notice to the building's calendar. */
export function CalendarDialog({ candidates, source, onClose }: Props) {
  const { t } = useTranslation('adminOps');
  // Starts empty, so every candidate is ticked at first. Entries are compared by identity, not by
  // content: two with the same title and date are ticked apart, but the parent has to pass the
  // same objects on each render, or unticked ones would come back ticked.
  const [unticked, setUnticked] = useState<readonly CalendarCandidate[]>([]);
  // Keeps the order of `candidates`. With three of them and one unticked, two are sent and the
  // count is 2.
  const chosen = candidates.filter((each) => !unticked.includes(each));
  const add = useAction(() => calendarAPI.bulkCreate(chosen, source), {
    failure: t('comunicado.alerts.calendarError'),
    success: t('comunicado.alerts.calendarDoneMessage', { count: chosen.length }),
    done: onClose,
  });
  return (
    <CardDialog
      visible
      onClose={onClose}
      title={t('comunicado.calendar.title')}
      footer={
        <ButtonRow
          buttons={[
            { title: t('comunicado.calendar.skip'), variant: 'outline', disabled: add.busy, onPress: onClose },
            {
              title: t('comunicado.calendar.addSelected'),
              loading: add.busy,
              // With nothing ticked there is nothing to send, so the button closes the dialog
              // without a request.
              onPress: () => (chosen.length ? void add.run() : onClose()),
            },
          ]}
        />
      }
    >
      <Text style={styles.intro}>{t('comunicado.calendar.subtitle')}</Text>
      {candidates.map((each, index) => {
        const isChosen = chosen.includes(each);
        // Any type other than MANTENIMIENTO is shown as an event.
        const kind =
          each.type === 'MANTENIMIENTO' ? t('comunicado.calendar.typeMaintenance') : t('comunicado.calendar.typeEvent');
        // A date that gives no label is shown as it came, and a missing time leaves no stray
        // separator. The same line is read out as part of the row's label.
        const facts = [kind, formatDayLabel(each.date) || each.date, each.time].filter(Boolean).join(' · ');
        return (
          <Pressable
            key={index}
            role="checkbox"
            aria-checked={isChosen}
            aria-label={`${each.title}, ${facts}`}
            onPress={() => setUnticked(isChosen ? [...unticked, each] : unticked.filter((other) => other !== each))}
            style={styles.row}
          >
            <Tick checked={isChosen} />
            <View style={styles.texts}>
              <Text style={styles.title}>{each.title}</Text>
              <Text style={styles.facts}>{facts}</Text>
            </View>
          </Pressable>
        );
      })}
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  intro: TEXTS.quiet,
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 52 },
  texts: { flex: 1 },
  title: TEXTS.strong,
  facts: TEXTS.small,
});
