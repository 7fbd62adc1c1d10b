/*
 * Shows one new photo with a field for the machine's name, a button that has the name detected and
 * one that drops the photo. The typed name and the removal belong to the form entry in `photo`;
 * detection is run by the parent and only reported here.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NewEquipment } from '@/api/gym';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { PictureTile } from '@/kit/files/PictureTile';
import type { FormEntry } from '@/kit/forms/useForm';
import { IconButton } from '@/kit/IconButton';

interface Props {
  photo: FormEntry<NewEquipment>;
  /**
   * Counted from 1 and used only in the field's accessibility label, where it tells the cards
   * apart.
   */
  number: number;
  error?: string;
  /**
   * Only turns the button's loading state on; what locks detecting and removing is `photo.busy`.
   */
  isDetecting: boolean;
  /**
   * Takes the photo as an argument, so the parent can pass one function to all cards. A closure
   * made for each card would be a new prop at every render and defeat the memo.
   */
  onDetect: (photo: FormEntry<NewEquipment>) => unknown;
}

/** The photo of a new machine, and the field for its name. */
export const NewMachineCard = memo(function NewMachineCard({ photo, number, error, isDetecting, onDetect }: Props) {
  const { t } = useTranslation('gym');
  return (
    <Card gap={SPACING.md} style={styles.card}>
      <PictureTile file={photo.values} icon="dumbbell" size={56} />
      <View style={styles.fields}>
        <Input
          {...photo.field('label')}
          error={error}
          placeholder={t('admin.namePlaceholder')}
          accessibilityLabel={t('admin.nameA11y', { n: number })}
          autoCapitalize="sentences"
          onNext={undefined}
          returnKeyType="done"
        />
        <Button
          title={t('admin.detect')}
          icon="wand-sparkles"
          variant="text"
          size="small"
          loading={isDetecting}
          disabled={photo.busy}
          onPress={() => void onDetect(photo)}
          style={styles.detect}
        />
      </View>
      <IconButton
        icon="x"
        variant="ghost"
        accessibilityLabel={t('admin.removePhoto')}
        disabled={photo.busy}
        onPress={photo.remove}
        style={styles.remove}
      />
    </Card>
  );
});

const styles = StyleSheet.create({
  card: { flexDirection: 'row' },
  fields: { flex: 1 },
  detect: { alignSelf: 'flex-start', marginLeft: -SPACING.md },
  // Its cross, not its touch area, ends where the card's content does.
  remove: { marginHorizontal: -SPACING.md },
});
