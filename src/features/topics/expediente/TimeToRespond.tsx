import { StyleSheet, Text } from 'react-native';
import type { Expediente } from '@/api/expediente';
import { FONTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { countdownColor, daysToRespond } from './labels';

/** The list says it in fewer words than the measure's own page. */
const WORDS = {
  list: { over: 'list.deadlineExpired', lastDay: 'list.deadlineLastDay', left: 'list.deadlineDays' },
  detail: { over: 'detail.countdownExpired', lastDay: 'detail.countdownLastDay', left: 'detail.daysLeft' },
} as const;

interface Props {
  expediente: Expediente;
  words: keyof typeof WORDS;
}

/** How many days the owner still has for a defence. Renders nothing where none is awaited. */
export function TimeToRespond({ expediente, words }: Props) {
  const { t } = useTranslation('expediente');
  const days = daysToRespond(expediente);
  if (days === null) return null;
  const { over, lastDay, left } = WORDS[words];
  return (
    <Text style={[styles.text, { color: countdownColor(days) }]}>
      {days < 0 ? t(over) : days === 0 ? t(lastDay) : t(left, { count: days })}
    </Text>
  );
}

const styles = StyleSheet.create({ text: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium } });
