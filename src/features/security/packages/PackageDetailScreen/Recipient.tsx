/*
 * Shows the name of one person and, if known, the phone number, which can be selected for copying.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Package } from '@/api/packages';
import { fullNameOf, recordOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { IconTile } from '@/kit/IconTile';

/** Whom a parcel is addressed to, when that is one person. */
export function Recipient({ person }: { person: Package['recipientId'] }) {
  const { t } = useTranslation('packages');
  const name = fullNameOf(person);
  // Only a full record has a phone number; without one this is undefined and the line is left out.
  const phone = recordOf(person)?.phone;
  // Without a name there is no card at all, even if a phone number is known. Hooks have to stay
  // above this return, so that each render calls the same ones.
  if (!name) return null;
  return (
    <Card title={t('detail.sectionRecipient')}>
      <View style={styles.row}>
        <IconTile icon="user" round />
        <View style={styles.texts}>
          <Text style={styles.name}>{name}</Text>
          {!!phone && (
            <Text selectable style={styles.phone}>
              {phone}
            </Text>
          )}
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1 },
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  phone: TEXTS.small,
});
