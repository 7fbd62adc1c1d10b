/*
 * Draws one provider as a card with two press targets side by side: the texts open the provider
 * through `onPress`, and the phone button calls. The contact is picked once and feeds both its
 * line and the button, so the person shown is the one who is called.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Provider } from '@/api/providers';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron, Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { IconLine } from '@/kit/IconLine';
import { areHuge, unbroken } from '@/kit/layout/letters';
import { callPhone } from '@/kit/values/share';
import { firstCallableContact } from './provider';

export function ProviderRow({ provider, onPress }: { provider: Provider; onPress: () => void }) {
  const { t } = useTranslation('adminOps');
  const { name, service, hasContract, periodicity } = provider;
  // This needn't be the first contact in the list: one with a blank phone is passed over. Without
  // a match, both the contact line and the button are left out. The name may still be blank, so
  // the line drops blank parts before it joins them, and the button's label falls back to the
  // provider's name.
  const contact = firstCallableContact(provider);
  return (
    <Card variant="elevated" noPadding style={styles.card}>
      <Pressable
        role="button"
        aria-label={t('providers.list.openA11y', { name })}
        onPress={onPress}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <View style={styles.texts}>
          <CardHead title={name} subtitle={service} lines={1} />
          <View style={styles.line}>
            <Badge
              text={t(hasContract ? 'providers.list.withContract' : 'providers.list.withoutContract')}
              variant={hasContract ? 'success' : 'neutral'}
              size="small"
            />
            {!!periodicity && (
              <View style={styles.tag}>
                <Icon name="repeat" size={14} color={COLORS.textSecondary} />
                <Text style={styles.often}>{periodicity}</Text>
              </View>
            )}
          </View>
          {!!contact && (
            <IconLine icon="user">
              {[contact.name, unbroken(contact.phone ?? '')].filter((text) => text?.trim()).join(' · ')}
            </IconLine>
          )}
        </View>
        {!areHuge() && <Chevron />}
      </Pressable>
      {!!contact && (
        <IconButton
          icon="phone"
          variant="outlined"
          accessibilityLabel={t('providers.list.callA11y', { name: contact.name?.trim() || name })}
          onPress={() => void callPhone(contact.phone)}
        />
      )}
    </Card>
  );
}

/**
 * `content` has its own padding, so the pressable area reaches the card's edge. `tag` and `often`
 * must both be able to shrink, or a long periodicity would run out of the card instead of
 * wrapping.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', paddingRight: SPACING.md },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, padding: SPACING.lg },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: SPACING.sm },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  tag: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  often: { ...TEXTS.small, flexShrink: 1 },
});
