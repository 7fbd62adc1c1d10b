/*
 * Edits the letterhead without keeping a copy of it: the values come from the parent, and each
 * edit goes back as an object with just the changed field. The three names are plain inputs, while
 * the logos go through a picker that returns the picture itself as a data URI. Whether the section
 * is unfolded is the only state held here.
 */
import { memo, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { Input } from '@/kit/fields/Input';
import { Icon } from '@/kit/Icon';
import { pickLogo } from './pickLogo';
import type { NoticeLetterhead } from './records';

interface Props {
  letterhead: NoticeLetterhead;
  /**
   * Receives one changed field at a time, so the receiver has to merge it with the rest. For a
   * logo, null means that it was removed.
   */
  onChange: (changes: Partial<NoticeLetterhead>) => void;
}

/** The settings for the notices' letterhead: names, place and logos. Closed at first, since they seldom change. */
export const LetterheadCard = memo(function LetterheadCard({ letterhead, onChange }: Props) {
  const { t } = useTranslation('adminOps');
  const [open, setOpen] = useState(false);
  const pick = async (field: 'buildingLogo' | 'companyLogo') => {
    const logo = await pickLogo();
    // Undefined means that nothing was picked, the picture was too large or reading it failed;
    // `pickLogo` has reported the last two itself. The present logo then stays, as passing
    // undefined on would wipe it.
    if (logo) onChange({ [field]: logo });
  };
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Collapsible icon="settings" title={t('comunicado.configTitle')} open={open} onChange={setOpen}>
        <Input
          label={t('comunicado.buildingName')}
          placeholder={t('comunicado.buildingNamePlaceholder')}
          autoCapitalize="words"
          value={letterhead.building}
          onChange={(building) => onChange({ building })}
        />
        <Input
          label={t('comunicado.company')}
          placeholder={t('comunicado.companyPlaceholder')}
          autoCapitalize="words"
          value={letterhead.company}
          onChange={(company) => onChange({ company })}
        />
        <Input
          label={t('comunicado.place')}
          placeholder={t('comunicado.placePlaceholder')}
          autoCapitalize="words"
          value={letterhead.place}
          onChange={(place) => onChange({ place })}
        />
        <View style={styles.logos}>
          <LogoSlot
            title={t('comunicado.buildingLogo')}
            uri={letterhead.buildingLogo}
            onPick={() => void pick('buildingLogo')}
            onClear={() => onChange({ buildingLogo: null })}
          />
          <LogoSlot
            title={t('comunicado.companyLogo')}
            uri={letterhead.companyLogo}
            onPick={() => void pick('companyLogo')}
            onClear={() => onChange({ companyLogo: null })}
          />
        </View>
        <Text style={styles.hint}>{t('comunicado.logosHint')}</Text>
      </Collapsible>
    </Card>
  );
});

interface SlotProps {
  title: string;
  /**
   * A data URI, or null when there is no logo; the tile then shows an icon in its place.
   */
  uri: string | null;
  onPick: () => void;
  onClear: () => void;
}

/**
 * Two controls for one logo. The tile opens the picker in either case, so a logo can be replaced
 * without being removed first. The words below it remove the logo if there is one and otherwise
 * open the picker too.
 */
function LogoSlot({ title, uri, onPick, onClear }: SlotProps) {
  const { t } = useTranslation('adminOps');
  // Chosen by the same test as the handler of the lower control; the two must change together, or
  // the words would promise the wrong thing.
  const action = uri ? t('comunicado.logoRemove') : t('comunicado.logoUpload');
  return (
    <View style={styles.slot}>
      <Pressable
        role="button"
        aria-label={t('comunicado.logoPickA11y', { title })}
        onPress={onPick}
        style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
      >
        {uri ? (
          <Image source={{ uri }} resizeMode="contain" style={styles.logo} />
        ) : (
          <Icon name="image-plus" color={COLORS.textSecondary} />
        )}
      </Pressable>
      <Text style={styles.title}>{title}</Text>
      <Pressable
        role="button"
        aria-label={`${action}: ${title}`}
        hitSlop={8}
        onPress={uri ? onClear : onPick}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Text style={styles.action}>{action}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  logos: { flexDirection: 'row', gap: SPACING.md },
  slot: { flex: 1, alignItems: 'center', gap: SPACING.xs },
  tile: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: COLORS.border,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.inputBackground,
  },
  pressed: { opacity: 0.6 },
  logo: { width: '100%', height: '100%' },
  title: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, textAlign: 'center' },
  action: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.textAccent },
  hint: TEXTS.small,
});
