/*
 * Draws one offered service as a card: picture, name, category, origin and comment on one side,
 * and buttons to reach the provider on the other. `ServiceCard` takes the listing apart and gives
 * `Contact` a target and an action for each way; a way without a target leaves no button. The card
 * holds no state and changes nothing in the listing.
 */
import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { fullNameOf, recordOf } from '@/api/refs';
import type { ServiceListing } from '@/api/serviceCatalog';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { PictureTile } from '@/kit/files/PictureTile';
import { Icon, type IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { areHuge, lineLimit } from '@/kit/layout/letters';
import { serviceCategoryOf } from '@/kit/values/serviceCategory';
import { callPhone, openChatWith, openWebsite, writeEmail } from '@/kit/values/share';

/** What is offered and where, with each way to reach whoever offers it. */
export function ServiceCard({ listing, style }: { listing: ServiceListing; style?: StyleProp<ViewStyle> }) {
  const { t } = useTranslation('superadmin');
  const { name, image, comment, phone, email, website, propertyId, createdBy } = listing;
  // There may be no building record to read a name from. The line below then drops the empty part
  // before joining, so that no lone ' · ' is left over: with just the person known, it shows the
  // person's name.
  const building = recordOf(propertyId)?.name;
  return (
    <Card variant="elevated" gap={SPACING.md} style={[styles.card, style]}>
      <View style={styles.head}>
        {!areHuge() && <PictureTile file={image} icon="store" size={64} />}
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(2)} style={styles.name}>
            {name}
          </Text>
          <Badge size="small" variant="accent" text={serviceCategoryOf(listing)} />
          <IconLine icon="building-2" lines={1}>
            {[building, fullNameOf(createdBy)].filter(Boolean).join(' · ')}
          </IconLine>
          {!!comment && (
            <Text numberOfLines={lineLimit(2)} style={styles.comment}>
              {comment}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.contacts}>
        <Contact icon="phone" to={phone} label={t('neighborSvc.callA11y', { name })} onPress={callPhone} />
        <Contact
          icon="message-circle"
          to={phone}
          shown="WhatsApp"
          label={t('neighborSvc.whatsappA11y', { name })}
          onPress={openChatWith}
        />
        <Contact icon="mail" to={email} label={t('neighborSvc.emailA11y', { name })} onPress={writeEmail} />
        <Contact
          icon="globe"
          to={website}
          shown={t('neighborSvc.web')}
          label={t('neighborSvc.websiteA11y', { name })}
          onPress={openWebsite}
        />
      </View>
    </Card>
  );
}

interface ContactProps {
  icon: IconName;
  /**
   * Undefined or '' hides the button. The phone number is the target of two, the call and the
   * chat, so without it both are gone.
   */
  to?: string;
  /** In place of the number or address. */
  shown?: string;
  /**
   * Read out in place of the visible text, which may be a bare number; it therefore names the
   * service as well.
   */
  label: string;
  /**
   * Gets `to` itself and not the text in `shown`: the chat button shows "WhatsApp" but passes on
   * the phone number.
   */
  onPress: (to: string) => void;
}

/**
 * `shown` falls back to `to`, so phone and email show the number or address itself.
 */
const Contact = ({ icon, to, shown = to, label, onPress }: ContactProps) =>
  to ? (
    <Pressable
      role="link"
      aria-label={label}
      onPress={() => onPress(to)}
      style={({ pressed }) => [styles.contact, pressed && styles.pressed]}
    >
      <Icon name={icon} size={18} color={COLORS.accent} />
      <Text numberOfLines={lineLimit(1)} style={styles.contactText}>
        {shown}
      </Text>
    </Pressable>
  ) : null;

/**
 * `head` asks for a width of 480. If the contacts don't fit beside that, they wrap below and
 * `head` grows to the full row; on a narrower screen it shrinks instead of running over the edge.
 */
const styles = StyleSheet.create({
  // In a wide window, the contacts are beside the description.
  card: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  head: { flexDirection: 'row', flexGrow: 1, flexShrink: 1, flexBasis: 480, gap: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
  name: TEXTS.strong,
  comment: TEXTS.small,
  contacts: { flexDirection: 'row', flexShrink: 1, flexWrap: 'wrap', gap: SPACING.sm },
  contact: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 44,
    maxWidth: 260,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  pressed: { opacity: 0.6 },
  // `minWidth`: with large letters, a long address may break within a word.
  contactText: { ...TYPOGRAPHY.bodySm, flexShrink: 1, minWidth: 0, color: COLORS.textAccent },
});
