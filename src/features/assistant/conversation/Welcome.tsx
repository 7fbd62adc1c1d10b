/*
 * Fills an empty conversation with a greeting and ready-made questions, chosen by the person's
 * role. A press sends the question at once, worded as on the button, without passing through the
 * message field.
 */
import { StyleSheet, View } from 'react-native';
import { UserRole } from '@/api/enums';
import { SPACING } from '@/config/theme';
import { useTranslation, type NameIn } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { EmptyState } from '@/kit/loading/states';
import { useAuth } from '@/session/session';

type Suggestion = NameIn<'ai', 'suggestions'>;
/**
 * The buttons appear in this order, and each key needs its text under `suggestions`.
 */
const OF_RESIDENTS: Suggestion[] = ['packages', 'reserve', 'visit', 'pets'];
const OF_OTHERS: Suggestion[] = ['pets', 'hours'];

interface Props {
  /**
   * Disables the suggestions while a message is on its way, so a second press can't send another.
   */
  sending: boolean;
  onSend: (text: string) => void;
}

/** Shown before the first message: questions that a press asks. */
export function Welcome({ sending, onSend }: Props) {
  const { t } = useTranslation('ai');
  const { hasRole } = useAuth();
  // Board members get the residents' four questions; a guard, for example, gets the two others.
  const keys = hasRole([UserRole.OWNER, UserRole.RESIDENT, UserRole.BOARD]) ? OF_RESIDENTS : OF_OTHERS;
  return (
    <View style={styles.welcome}>
      <EmptyState icon="bot" title={t('empty.title')} message={t('empty.body')} />
      {keys.map((key) => (
        <Button
          key={key}
          title={t(`suggestions.${key}`)}
          variant="secondary"
          fullWidth
          disabled={sending}
          accessibilityHint={t('suggestions.hint')}
          onPress={() => onSend(t(`suggestions.${key}`))}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ welcome: { ...getContentWidthStyle('form'), gap: SPACING.md } });
