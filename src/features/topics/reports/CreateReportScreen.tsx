/*
 * Collects a category, a description, an urgency switch and photos or videos, and sends them as
 * one report. `useForm` holds the values and is given the check, the send and the question about
 * discarding; the inputs bind to it by name through `field`. A submit goes from there to the
 * function made by `useCreateReport`, which pairs the creating call with the user's own reports,
 * so that an earlier attempt can be recognised among them. The description is trimmed on the way,
 * and that trimmed text is also what the comparison uses.
 */
import { ReportCategory } from '@/api/enums';
import type { FilePart } from '@/api/multipart';
import { reportAPI, type ReportFields } from '@/api/report';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { RadioRows } from '@/kit/fields/RadioRows';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FilesField } from '@/kit/files/FilesField';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusMeta } from '@/kit/values/status';
import { reportsIn } from './answers';

/** In the order of the form: the most frequent first. */
const CATEGORIES = [
  'REPORTE_MANTENIMIENTO',
  'REPORTE_EQUIPO',
  'SEGURIDAD',
  'INCIDENTE',
  'OTRA_SITUACION',
] as const satisfies ReportCategory[];
/**
 * Given to the files field as its maximum. The form's own check looks at the category and the
 * description and doesn't count files.
 */
const MAX_FILES = 5;
const MEDIA = ['image', 'video'] as const;

/** Sends a report. After a lost answer, trying again doesn't send it twice. */
const useCreateReport = () =>
  useSendOnce({
    kind: 'report',
    send: (fields: ReportFields) => reportAPI.create(fields),
    list: async () => reportsIn(await reportAPI.getMyReports()),
    // Sameness rests on the description alone, compared exactly; category, urgency and files play
    // no part. The form sends the trimmed text, so " Leak " goes out as "Leak" and is looked for
    // as "Leak".
    isSame: (report, sent) => report.description === sent.description,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ description }) => description,
  });

/** The form in which those who live in the building report a problem. */
export default function CreateReportScreen({ navigation }: ScreenProps<'CreateReport'>) {
  const { t } = useTranslation('reports');
  const create = useCreateReport();
  // The category starts as '', which is no `ReportCategory`, so no row is preselected and the user
  // has to choose one.
  const { field, values, busy, submit } = useForm(
    { category: '' as ReportCategory | '', description: '', isUrgent: false, media: [] as readonly FilePart[] },
    {
      // Each entry is false for a good value and the message to show otherwise. A description of
      // nothing but spaces trims to '' and is refused.
      check: ({ category, description }) => ({
        category: !category && t('create.errors.category'),
        description: !description.trim() && t('create.errors.description'),
      }),
      // The cast on the category holds because the check refuses ''. Whoever loosens that check
      // has to deal with '' here as well. The spread makes a plain array of the form's readonly
      // list.
      send: ({ category, description, isUrgent, media }) =>
        create({
          category: category as ReportCategory,
          description: description.trim(),
          isUrgent,
          media: [...media],
        }),
      about: ({ description }) => description,
      success: t('create.alerts.created'),
      failure: t('create.alerts.createError'),
      comesBack: true,
      whenInFront: () => navigation.goBack(),
      // Compares with the empty start, not with a history of edits: switching urgency on and off
      // again, or typing just spaces, leaves nothing to lose.
      changed: ({ category, description, isUrgent, media }) =>
        !!category || !!description.trim() || isUrgent || media.length > 0,
      leave: {
        title: t('create.discard.title'),
        message: t('create.discard.message'),
        confirmText: t('create.discard.confirm'),
      },
    },
  );
  const refused = (message: string) => ({ title: t('create.alerts.permissionDenied'), message });

  return (
    <FormScreen footer={<FormButtons title={t('create.submit')} busy={busy} onSubmit={submit} />}>
      <OwnUnit ifSeveral />
      <RadioRows
        {...field('category')}
        label={t('create.categoryLabel')}
        required
        options={CATEGORIES.map((value) => {
          // Icon and colour come from the shared category metadata, title and hint from the
          // translations under the category's code. A category added to CATEGORIES therefore needs
          // both of those texts.
          const { icon, color } = getStatusMeta('reportCategory', value);
          return {
            value,
            icon,
            color,
            title: t(`create.categoryTitle.${value}`),
            hint: t(`create.categoryHint.${value}`),
          };
        })}
      />
      <Input
        {...field('description')}
        label={t('create.descriptionLabel')}
        placeholder={t('create.descriptionPlaceholder')}
        required
        multiline
        numberOfLines={5}
        maxLength={2000}
        autoCapitalize="sentences"
      />
      <SwitchRow
        {...field('isUrgent')}
        label={t('create.markUrgent')}
        color={COLORS.danger}
        error={values.isUrgent ? t('create.urgencyWarning') : undefined}
      />
      <FilesField
        {...field('media')}
        label={t('create.attachments')}
        max={MAX_FILES}
        ways={[
          {
            from: 'camera',
            kinds: MEDIA,
            refused: refused(t('create.alerts.cameraPermission')),
            failed: t('create.alerts.cameraError'),
          },
          {
            from: 'gallery',
            kinds: MEDIA,
            refused: refused(t('create.alerts.galleryPermission')),
            failed: t('create.alerts.galleryError'),
          },
        ]}
        removeLabel={(_file, n) => t('create.removeMedia', { n })}
      />
    </FormScreen>
  );
}
