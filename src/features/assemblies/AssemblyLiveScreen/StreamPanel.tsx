/*
 * Fills the stream tab with a button that hands the meeting's address to openStream, or with an
 * empty state while there is no address.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Icon } from '@/kit/Icon';
import { EmptyState } from '@/kit/loading/states';
import { openStream } from '../assembly';

/** Leads to the assembly's video meeting, which opens outside the app. */
export function StreamPanel({ streamUrl }: { streamUrl?: string }) {
  const { t } = useTranslation('assemblies');
  // A missing and an empty address are treated alike. Past this point streamUrl is a real string,
  // which the button's handler relies on.
  if (!streamUrl) {
    return <EmptyState icon="video" title={t('live.noStreamTitle')} message={t('live.noStreamSubtitle')} />;
  }
  // The text above the button says beforehand that the meeting opens outside, so that leaving the
  // app comes as no surprise.
  return (
    <View style={styles.panel}>
      <Icon name="video" size={32} color={COLORS.accent} />
      <Text style={styles.text}>{t('live.streamOpensOutside')}</Text>
      <Button
        title={t('live.openStream')}
        icon="external-link"
        size="large"
        fullWidth
        onPress={() => openStream(streamUrl)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: SPACING.lg, paddingVertical: SPACING.xl },
  text: { ...TEXTS.quiet, textAlign: 'center' },
});
