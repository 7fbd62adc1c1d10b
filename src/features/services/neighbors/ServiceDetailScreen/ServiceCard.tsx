/*
 * Lays out a service's name, category, poster and comment, followed by its contacts as pressable
 * rows. The rows share one small component that gets the value, a spoken label and the function to
 * call with that value. A contact that isn't there takes up no room, so the card can pass them all
 * without checking.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { ServiceListing } from '@/api/serviceCatalog';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { Icon, type IconName } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { serviceCategoryOf } from '@/kit/values/serviceCategory';
import { callPhone, findOnMap, openWebsite, writeEmail } from '@/kit/values/share';

/** A service, who offers it, and its contacts. A press calls, writes or opens the map. */
export function ServiceCard({ listing }: { listing: ServiceListing }) {
  const { t } = useTranslation('services');
  // The default keeps the word "undefined" out of the phone label. An empty phone is still falsy,
  // so its row is left out.
  const { name, comment, phone = '', email, website, address, createdBy } = listing;
  // Can be empty, and then the line about the neighbour is dropped. The `!!` there, as with the
  // comment, keeps an empty string from being rendered outside a `Text`, which React Native
  // doesn't allow.
  const poster = fullNameOf(createdBy);
  return (
    <Card gap={SPACING.sm}>
      <Heading level={1} style={styles.name}>
        {name}
      </Heading>
      <Badge variant="accent" text={serviceCategoryOf(listing)} />
      {!!poster && <Text style={styles.poster}>{t('byNeighbor', { name: poster })}</Text>}
      {!!comment && <Text style={styles.comment}>{comment}</Text>}
      <Contact icon="phone" value={phone} label={t('detail.callPhone', { phone })} onPress={callPhone} />
      <Contact icon="mail" value={email} label={t('detail.emailA11y', { email })} onPress={writeEmail} />
      <Contact
        icon="globe"
        value={website}
        lines={1}
        label={t('detail.webA11y', { url: website })}
        onPress={openWebsite}
      />
      <Contact icon="map-pin" value={address} label={t('detail.mapA11y', { address })} onPress={findOnMap} />
    </Card>
  );
}

interface ContactProps {
  icon: IconName;
  /**
   * Both the text of the row and what `onPress` receives; undefined or an empty string hides the
   * row.
   */
  value?: string;
  /**
   * Tells a screen reader what the press does, where the visible text is just the bare value.
   */
  label: string;
  /**
   * Goes through `lineLimit` before it reaches the text. The website asks for 1, the other
   * contacts keep the default of 0.
   */
  lines?: number;
  onPress: (value: string) => void;
}

const Contact = ({ icon, value, label, lines = 0, onPress }: ContactProps) =>
  value ? (
    <Pressable
      role="link"
      aria-label={label}
      onPress={() => onPress(value)}
      style={({ pressed }) => [styles.contact, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={COLORS.accent} />
      <Text numberOfLines={lineLimit(lines)} style={styles.value}>
        {value}
      </Text>
    </Pressable>
  ) : null;

/**
 * The minimum height of 44 keeps a contact of one short line big enough to press.
 */
const styles = StyleSheet.create({
  name: TYPOGRAPHY.h3,
  poster: TEXTS.small,
  comment: TEXTS.plain,
  contact: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  // Long addresses break within a word.
  value: { ...TYPOGRAPHY.body, flex: 1, minWidth: 0, color: COLORS.textAccent },
});
