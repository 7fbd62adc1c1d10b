/*
 * Lets a manager change the building's deadline for a defence in a dialog. Two hooks work
 * together: the loader fetches the property, fills the form with its present number of days and
 * keeps its id, which the form's `send` needs for saving. Saving therefore stays closed until the
 * load has succeeded.
 */
import { StyleSheet, Text } from 'react-native';
import { propertiesAPI } from '@/api/properties';
import { COLORS, TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Input } from '@/kit/fields/Input';
import { useForm } from '@/kit/forms/useForm';
import { CardDialog } from '@/kit/layout/Sheet';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { descargoDaysOf } from '../labels';
import { LoadFailure } from '../LoadFailure';

/** Sets how many days owners have to respond to a measure. */
export function DeadlineDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('expediente');
  // The default number is only a placeholder until `load` below fills in the building's own.
  const { field, fill, busy, dirty, submit } = useForm(
    { days: String(descargoDaysOf()) },
    {
      // An empty field becomes 0 and is refused like 91, while 1 and 90 pass. The range is negated
      // as a whole so that NaN, for which both comparisons are false, is refused too.
      check: ({ days }) => {
        const count = Number(days);
        return { days: !(count >= 1 && count <= 90) && t('list.config.daysInvalid') };
      },
      // `load` is declared further down, which works because this runs only on submit, long after
      // the render has assigned it.
      send: async ({ days }) => {
        const descargoDays = Number(days);
        await propertiesAPI.update(load.data!, { settings: { descargoDays } });
        // What is returned here arrives in `success` as the count for its text.
        return descargoDays;
      },
      repeatable: true,
      done: onClose,
      success: (count) => t('list.config.saved', { count }),
      failure: t('list.config.saveError'),
      leave: false,
    },
  );
  const load = useAsyncData(
    async () => {
      const { property } = await propertiesAPI.getMy();
      fill({ days: String(descargoDaysOf(property)) });
      return property._id;
    },
    [],
    { reloadOnFocus: false },
  );
  // Taken out of the field's props so that it can be combined with the loading state below.
  const { disabled, ...days } = field('days');

  return (
    <CardDialog
      visible
      title={t('list.config.title')}
      icon={{ name: 'triangle-alert', color: COLORS.warning }}
      busy={busy}
      dirty={dirty}
      onClose={onClose}
      footer={
        <ButtonRow
          buttons={[
            { title: t('list.config.cancel'), variant: 'outline', disabled: busy, onPress: onClose },
            { title: t('list.config.save'), loading: busy, disabled: !load.data, onPress: submit },
          ]}
        />
      }
    >
      <Text style={styles.text}>{t('list.config.text')}</Text>
      {load.error ? (
        <LoadFailure load={load} text={t('list.config.loadError')} retry={t('list.config.retry')} />
      ) : (
        <Input
          {...days}
          label={t('list.config.daysLabel')}
          disabled={disabled || load.loading}
          keyboardType="number-pad"
          clean={onlyDigits}
          returnKeyType="done"
          onSubmitEditing={submit}
        />
      )}
    </CardDialog>
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
