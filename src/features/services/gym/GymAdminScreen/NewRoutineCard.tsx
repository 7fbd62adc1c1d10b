/*
 * Shows the form that asks for a custom routine: a required description, photos from the gallery
 * and the button that sends both. The values, the sending and its progress all belong to the
 * `form` passed in, so the card keeps nothing of its own.
 */
import { StyleSheet, Text } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { FilesField } from '@/kit/files/FilesField';
import type { NewRoutine } from './useNewRoutine';

/**
 * `field` is called with a value's name and gives the props that connect an input to it, so the
 * names used here must be those of the form. `busy` puts the button into its loading state while
 * the form is at work.
 */
export function NewRoutineCard({ form: { field, busy, submit } }: { form: NewRoutine }) {
  const { t } = useTranslation('gym');
  return (
    <Card title={t('admin.customTitle')} gap={SPACING.md}>
      <Text style={styles.hint}>{t('admin.customHint')}</Text>
      <Input
        {...field('description')}
        placeholder={t('admin.customPlaceholder')}
        accessibilityLabel={t('admin.customTitle')}
        required
        multiline
        autoCapitalize="sentences"
      />
      <FilesField
        {...field('photos')}
        accessibilityLabel={t('admin.customAddPhoto')}
        ways={[
          {
            from: 'gallery',
            title: t('admin.customAddPhoto'),
            unnamed: 'area.jpg',
            refused: { title: t('admin.permTitle'), message: t('admin.permMsg') },
            failed: t('admin.actionFail'),
          },
        ]}
        removeLabel={() => t('admin.customPhotoRemove')}
      />
      <Button title={t('admin.customGenerate')} icon="wand-sparkles" fullWidth loading={busy} onPress={submit} />
    </Card>
  );
}

const styles = StyleSheet.create({ hint: TEXTS.small });
