/*
 * Draws the panel in which people enter a number and send it: one for neighbours who register, one
 * for the organiser's own unit. The text comes from the page and goes back through onPeople; on
 * each render it is read into a count or an error. An error blocks the main button, and otherwise
 * the count goes to the matching action. The limits come from standing, and the state of the
 * running action from actions.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ReactNode } from 'react';
import type { Event } from '@/api/events';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Input, type InputProps } from '@/kit/fields/Input';
import { readOwnPeople, readPeople, type standingOf } from '../standing';
import type { EventTheme } from '../styles';
import { ThemedCta } from './ThemedCta';
import type { EventActions } from './useEventActions';

interface Props {
  event: Event;
  theme: EventTheme;
  standing: ReturnType<typeof standingOf>;
  actions: EventActions;
  /** The typed number of people. */
  people: string;
  /**
   * Gets the raw text, also an invalid or empty one, so that the field shows what was typed beside
   * its error.
   */
  onPeople: (text: string) => void;
}

const Panel = ({ theme: { panel }, children }: { theme: EventTheme; children: ReactNode }) => (
  <View style={[styles.panel, { backgroundColor: panel.bg, borderColor: panel.border }]}>{children}</View>
);
/**
 * Takes a string alone, as it sits directly in one Text.
 */
const Line = ({ theme: { panel }, children }: { theme: EventTheme; children: string }) => (
  <Text style={[styles.line, { color: panel.text }]}>{children}</Text>
);
/**
 * The defaults stand before the spread, so a panel can replace them: OrganiserPanel sets the
 * placeholder to "0".
 */
const PeopleField = (props: InputProps) => (
  <Input keyboardType="number-pad" placeholder="1" style={styles.centred} {...props} />
);

/** For neighbours: how many of them come. */
export function RegistrationPanel({ event, theme, standing, actions, people, onPeople }: Props) {
  const { t } = useTranslation('events');
  const { isRegistered, myPeopleCount: count = 0 } = event;
  // A full event gets this one line in place of the field and the buttons, so the number isn't
  // read at all.
  if (standing.isFull) {
    return (
      <Panel theme={theme}>
        <Line theme={theme}>{t('detail.full')}</Line>
      </Panel>
    );
  }
  // Read afresh on each render, so the error, the button and the count that is sent all belong to
  // the same text. In the buttons, `loading` follows their own action but `disabled` follows any
  // of them: while the unit drops out, its number can't be updated.
  const typed = readPeople(people, standing.peopleLimit, t);
  return (
    <Panel theme={theme}>
      {isRegistered && (
        <Line theme={theme}>{t(count === 1 ? 'detail.registeredOne' : 'detail.registeredMany', { count })}</Line>
      )}
      <PeopleField
        label={t(isRegistered ? 'detail.changePeople' : 'detail.howManyPeople')}
        value={people}
        onChange={onPeople}
        error={typed.error}
      />
      <ThemedCta
        theme={theme}
        title={t(isRegistered ? 'detail.update' : 'detail.register')}
        loading={actions.register.busy}
        disabled={actions.busy || !!typed.error}
        onPress={() => actions.register.run(event, typed.count)}
      />
      {isRegistered &&
        (standing.cutoffPassed ? (
          <Line theme={theme}>{t('detail.cutoffPassed')}</Line>
        ) : (
          <Button
            title={t('detail.unregister')}
            variant="danger"
            fullWidth
            loading={actions.unregister.busy}
            disabled={actions.busy}
            onPress={() => actions.unregister.run(event)}
          />
        ))}
    </Panel>
  );
}

/** For whoever holds the event: how many of their own unit take part. */
export function OrganiserPanel({ event, theme, standing, actions, people, onPeople }: Props) {
  const { t } = useTranslation('events');
  // Has its own reader and limit, apart from those for neighbours, because the number stands for
  // the organiser's own unit. The same rule holds as above: with an error nothing can be sent.
  const typed = readOwnPeople(people, standing.ownLimit, t);
  return (
    <Panel theme={theme}>
      <Line theme={theme}>{t('detail.youAreResponsible')}</Line>
      <PeopleField
        label={t('detail.ownParticipantsLabel')}
        placeholder="0"
        value={people}
        onChange={onPeople}
        error={typed.error}
      />
      <ThemedCta
        theme={theme}
        title={t('detail.updateParticipants')}
        loading={actions.updateOwn.busy}
        disabled={actions.busy || !!typed.error}
        onPress={() => actions.updateOwn.run(event, typed.count)}
      />
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { gap: SPACING.md, padding: SPACING.lg, borderRadius: 16, borderWidth: 1 },
  line: { fontFamily: FONTS.medium, fontSize: 15, lineHeight: 22 },
  centred: { textAlign: 'center' },
});
