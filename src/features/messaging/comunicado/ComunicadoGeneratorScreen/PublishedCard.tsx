/*
 * Confirms the publishing and offers two ways on, sharing the picture or going back.
 * `bringIntoSight` is given as the ref, so React calls it with the view once that is mounted;
 * being imported, it is the same function on each render and isn't called again for a re-render.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { bringIntoSight } from '@/kit/layout/scrolling';

interface Props {
  /**
   * Blocks sharing only; going back remains possible. Progress on the button depends on `sharing`
   * instead.
   */
  busy: boolean;
  sharing: boolean;
  onShare: () => void;
  onBack: () => void;
}

/** Shown once the notice is published. Offers to share its picture in a chat too. */
export function PublishedCard({ busy, sharing, onShare, onBack }: Props) {
  const { t } = useTranslation('adminOps');
  return (
    <View ref={bringIntoSight}>
      <Card variant="elevated" gap={SPACING.md}>
        <Heading icon="circle-check" iconColor={COLORS.success}>
          {t('comunicado.published.title')}
        </Heading>
        <Text style={styles.hint}>{t('comunicado.published.hint')}</Text>
        <Button
          fullWidth
          icon="share-2"
          title={t('comunicado.published.share')}
          loading={sharing}
          disabled={busy}
          onPress={onShare}
        />
        <Button fullWidth variant="ghost" title={t('comunicado.published.back')} onPress={onBack} />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
});
