import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation, type TextKey } from '../../i18n/text';
import type { IconName } from '../../kit/Icon';
import { ListRow } from '../../kit/ListRow';
import { ScreenContainer } from '../../kit/ScreenContainer';
import type { ScreenProps } from '../../kit/screens';
import { useNotifications } from '../../session/counters';
import type { Navigation } from './featureCards';

interface Row {
  key: string;
  icon: IconName;
  title: TextKey<'nav'>;
  hint: TextKey<'nav'>;
  open: (to: Navigation) => void;
  badge?: 'unreadMessagesCount' | 'unreadReportsCount';
}

const SECTIONS: { title: TextKey<'nav'>; rows: Row[] }[] = [
  {
    title: 'moreMenu.sectionShift',
    rows: [
      {
        key: 'patrol',
        icon: 'route',
        title: 'moreMenu.patrol',
        hint: 'moreMenu.patrolHint',
        open: (to) => to.navigate('PatrolHome'),
      },
      {
        key: 'frequent',
        icon: 'user-check',
        title: 'moreMenu.frequentVisitors',
        hint: 'moreMenu.frequentVisitorsHint',
        open: (to) => to.navigate('SecurityFrequentVisitors'),
      },
      {
        key: 'reservations',
        icon: 'calendar',
        title: 'moreMenu.reservations',
        hint: 'moreMenu.reservationsHint',
        open: (to) => to.navigate('SecurityReservations'),
      },
      {
        key: 'protocols',
        icon: 'book-open',
        title: 'moreMenu.protocols',
        hint: 'moreMenu.protocolsHint',
        open: (to) => to.navigate('ProtocolsList'),
      },
    ],
  },
  {
    title: 'moreMenu.sectionCommunication',
    rows: [
      {
        key: 'messages',
        icon: 'message-square',
        title: 'moreMenu.messages',
        hint: 'moreMenu.messagesHint',
        open: (to) => to.navigate('ChatsList'),
        badge: 'unreadMessagesCount',
      },
      {
        key: 'reports',
        icon: 'triangle-alert',
        title: 'moreMenu.reports',
        hint: 'moreMenu.reportsHint',
        open: (to) => to.navigate('ReportsList'),
        badge: 'unreadReportsCount',
      },
    ],
  },
  {
    title: 'moreMenu.sectionAccount',
    rows: [
      {
        key: 'profile',
        icon: 'user',
        title: 'moreMenu.profile',
        hint: 'moreMenu.profileHint',
        open: (to) => to.navigate('MyProfile'),
      },
    ],
  },
];

/** The guard's tools that have no tab of their own. */
export default function SecurityMoreScreen({ navigation }: ScreenProps<'More'>) {
  const { t } = useTranslation('nav');
  const counts = useNotifications();
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.sections}>
      {SECTIONS.map(({ title, rows }) => (
        <View key={title} style={styles.section}>
          <Text role="heading" style={styles.title}>
            {t(title)}
          </Text>
          <View style={styles.group}>
            {rows.map(({ key, icon, title, hint, open, badge }, at) => (
              <ListRow
                key={key}
                testID={`more-${key}`}
                icon={icon}
                title={t(title)}
                subtitle={t(hint)}
                badgeCount={badge && counts[badge]}
                onPress={() => open(navigation)}
                style={at > 0 && styles.divided}
              />
            ))}
          </View>
        </View>
      ))}
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  sections: { gap: SPACING.xl },
  section: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
  group: {
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
    overflow: 'hidden',
  },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: COLORS.border },
});
