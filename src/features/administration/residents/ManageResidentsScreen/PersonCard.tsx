/*
 * Draws one person as a card: avatar, name, phone and badge on top, then the e-mail, then whatever
 * buttons the caller passes in. The props decide whether the upper part can be pressed and what
 * stands in for a missing e-mail. The e-mail's row lies outside the upper part, so pressing the
 * address doesn't also trigger `open`.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { UnitMember } from '@/api/units';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Avatar } from '@/kit/Avatar';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { TouchMargin } from '@/kit/layout/TouchMargin';
import { writeEmail } from '@/kit/values/share';

interface Props {
  person: UnitMember;
  badge: ReactNode;
  /**
   * Reaches the avatar and the heading only; the badge, the e-mail and the buttons look the same
   * as ever.
   */
  dimmed?: boolean;
  /** Makes the upper part of the card a button. */
  open?: { label: string; onPress: () => void };
  /** The text for a person without an e-mail. */
  noEmail?: string;
  /** Buttons, below a line. */
  children?: ReactNode;
}

/** Somebody of the unit, with how to reach them. */
export function PersonCard({ person, badge, dimmed, open, noEmail, children }: Props) {
  const { firstName, lastName, phone, email } = person;
  // Built once and put into one of two wrappers below, so a card that opens and one that doesn't
  // differ only in the chevron and the press.
  const head = (
    <>
      <Avatar name={[firstName, lastName]} dimmed={dimmed} />
      <View style={styles.texts}>
        <CardHead title={fullNameOf(person)} subtitle={phone} dimmed={dimmed}>
          {badge}
        </CardHead>
      </View>
      {open && <Chevron />}
    </>
  );
  // An empty e-mail counts as none: `noEmail` is shown then, or nothing if that is missing too.
  // Children that are `null` or `false` draw neither buttons nor the line above them.
  return (
    <Card variant="elevated" gap={SPACING.md}>
      {open ? (
        <Pressable
          role="button"
          aria-label={open.label}
          onPress={open.onPress}
          style={({ pressed }) => [styles.head, pressed && styles.pressed]}
        >
          {head}
        </Pressable>
      ) : (
        <View style={styles.head}>{head}</View>
      )}
      {email ? <EmailRow email={email} /> : !!noEmail && <Text style={[styles.small, styles.none]}>{noEmail}</Text>}
      {!!children && <View style={styles.actions}>{children}</View>}
    </Card>
  );
}

/** Opens the phone's mail program. */
function EmailRow({ email }: { email: string }) {
  const { t } = useTranslation('owner');
  // `hitSlop` extends the touch area of this low row by 12 on each side. `TouchMargin` is given
  // the same number, so keep the two equal.
  return (
    <Pressable
      role="link"
      aria-label={t('manageResidents.emailA11y', { email })}
      hitSlop={12}
      onPress={() => void writeEmail(email)}
      style={styles.email}
    >
      <TouchMargin size={12} />
      <Text style={styles.small}>{t('manageResidents.emailLabel')}</Text>
      <Text numberOfLines={lineLimit(1)} style={styles.address}>
        {email}
      </Text>
    </Pressable>
  );
}

/**
 * `flex: 1` gives the texts the width that avatar and chevron leave, and `flexShrink` lets a long
 * address be cut short instead of running out of its row.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  pressed: { opacity: 0.7 },
  texts: { flex: 1 },
  small: TEXTS.small,
  none: { fontStyle: 'italic' },
  email: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  address: { ...TYPOGRAPHY.bodySm, color: COLORS.textAccent, textDecorationLine: 'underline', flexShrink: 1 },
  actions: {
    gap: SPACING.md,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
});
