/*
 * Draws shortcut cards above the conversations, chosen by the reader's role. Guards get no card
 * for security and administrators none for the administration, while the assistant is offered to
 * everybody. The chats that are handed in serve only to find a conversation with the
 * administration that can be reopened.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import type { UserRole } from '@/api/enums';
import type { Conversation } from '@/api/intercom';
import { COLORS, ROLE_COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import type { IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';

interface Props {
  role?: UserRole;
  chats: readonly Conversation[];
}

/** Shortcuts to those whom people write to most: the guards, the administration and the assistant. */
export function QuickContacts({ role, chats }: Props) {
  const { t } = useTranslation('intercom');
  const { navigate } = useNavigation();
  // An unknown role matches nothing, which leaves just the assistant.
  const is = (...roles: UserRole[]) => !!role && roles.includes(role);

  const writeToAdministration = () => {
    // The first chat shared with the administration is opened instead of starting another. If the
    // list is still empty because it is loading, the press leads to the form for a new
    // conversation.
    const existing = chats.find(({ sharedWithRole }) => sharedWithRole === 'ADMIN');
    if (existing) navigate('Chat', { chatId: existing._id });
    else navigate('NewChat', { filterRole: 'ADMIN' });
  };
  // The outer condition is the union of the two inner ones. It keeps an empty row, which would
  // still take up the gap, from being drawn for other roles, so a role added to one of the cards
  // has to be added here too.
  return (
    <View style={styles.contacts}>
      {is('OWNER', 'RESIDENT', 'ADMIN', 'SECURITY') && (
        <View style={styles.pair}>
          {is('OWNER', 'RESIDENT', 'ADMIN') && (
            <Contact
              icon="shield"
              color={ROLE_COLORS.SECURITY}
              name={t('list.quick.security')}
              about={t('list.quick.securityDesc')}
              onPress={() => navigate('NewChat', { filterRole: 'SECURITY' })}
            />
          )}
          {is('OWNER', 'RESIDENT', 'SECURITY') && (
            <Contact
              icon="briefcase"
              color={ROLE_COLORS.ADMIN}
              name={t('list.quick.admin')}
              about={t('list.quick.adminDesc')}
              onPress={writeToAdministration}
            />
          )}
        </View>
      )}
      <Contact
        isWide
        icon="bot"
        color={COLORS.accent}
        name={t('list.quick.ai')}
        about={t('list.quick.aiDesc')}
        onPress={() => navigate('AIAssistant')}
      />
    </View>
  );
}

interface ContactProps {
  icon: IconName;
  color: string;
  name: string;
  about: string;
  /** Takes the whole width, with name and description on one line. */
  isWide?: boolean;
  onPress: () => void;
}

/**
 * Name and description are joined into the label, so a card is heard as one button, such as
 * "Seguridad, Escribir a la garita". Only a half card gets a basis, made of the room for its
 * letters plus padding.
 */
const Contact = ({ icon, color, name, about, isWide, onPress }: ContactProps) => (
  <Card
    noPadding
    variant="interactive"
    accessibilityLabel={`${name}, ${about}`}
    onPress={onPress}
    style={!isWide && [styles.half, { flexBasis: letterRoom(108) + 2 * SPACING.lg }]}
  >
    <View style={[styles.contact, isWide && styles.wide]}>
      <IconTile round icon={icon} color={color} size={isWide ? 32 : 40} />
      <Text style={styles.name}>{name}</Text>
      <Text style={[styles.about, isWide && styles.shrinks]}>{about}</Text>
    </View>
  </Card>
);

/**
 * Two half cards share a row and grow to fill it. When their bases don't fit side by side the
 * second wraps below, and a card that stands alone, as for guards and administrators, takes the
 * full width.
 */
const styles = StyleSheet.create({
  contacts: { gap: SPACING.md },
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  half: { flexGrow: 1 },
  contact: { gap: SPACING.xs, padding: SPACING.md },
  wide: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md },
  name: TEXTS.strong,
  about: TEXTS.small,
  shrinks: { flexShrink: 1 },
});
