/*
 * Shows a caption and the current name on a button and, while open, a radio group of names to
 * choose from. The component itself remembers just whether that menu is open: the name comes in as
 * a prop and a choice goes out through onChoose. A newly chosen name therefore appears once the
 * parent passes it back as the actor.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { radiosOf } from '@/kit/fields/radios';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { caption } from './caption';

interface Props {
  actor: string;
  actors: readonly string[];
  /** The case's colour, for the actor's name. */
  color: string;
  /** Whether somebody has chosen the actor by hand. */
  chosen?: boolean;
  onChoose: (actor: string) => void;
}

/** Whom a case waits for; a press offers the others. */
export function WaitingFor({ actor, actors, color, chosen, onChoose }: Props) {
  const { t } = useTranslation('adminOps');
  const [open, setOpen] = useState(false);
  // Closes the menu whatever was pressed. Choosing the name that is already current ends there, so
  // the parent gets no request that would change nothing.
  const pick = (picked: string) => {
    setOpen(false);
    if (picked !== actor) onChoose(picked);
  };
  // The current actor comes first and is listed even if the actors lack it. The Set drops repeats,
  // which would otherwise clash as React keys: with "Ana" as actor and "Luis", "Ana" as actors,
  // the menu shows "Ana", "Luis".
  const all = [...new Set([actor, ...actors])];
  // The marked radio follows the prop, so when the parent takes a choice back, the mark goes back
  // with it.
  const radio = radiosOf(all, { value: actor, onChange: pick });
  return (
    <View style={styles.part}>
      <Text style={[caption, { color: COLORS.textSecondary }]}>{t('mail.case.waitingFor')}</Text>
      <Pressable
        role="button"
        aria-expanded={open}
        aria-label={`${t('mail.case.waitingFor')}: ${actor}. ${t('mail.case.reassignHint')}`}
        onPress={() => setOpen(!open)}
        style={({ pressed }) => [styles.selector, pressed && styles.pressed]}
      >
        <Text style={[styles.name, chosen && { color }]}>{actor}</Text>
        <Icon name="chevron-down" size={16} color={COLORS.textSecondary} />
      </Pressable>
      {open && (
        <View role="radiogroup" aria-label={t('mail.case.waitingFor')} style={styles.menu}>
          {all.map((each) => (
            <Pressable
              key={each}
              {...radio(each)}
              aria-label={each}
              style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
            >
              <Text style={[styles.text, each === actor && { color, fontFamily: FONTS.semiBold }]}>{each}</Text>
            </Pressable>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { flexGrow: 1, flexShrink: 1, flexBasis: letterRoom(140) },
  selector: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs, minHeight: 44 },
  pressed: { opacity: 0.6 },
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flexShrink: 1 },
  menu: { borderRadius: RADIUS.md, borderWidth: 1, borderColor: COLORS.border, backgroundColor: COLORS.surfaceLight },
  choice: { minHeight: 44, justifyContent: 'center', paddingHorizontal: SPACING.md },
  text: TEXTS.plain,
});
