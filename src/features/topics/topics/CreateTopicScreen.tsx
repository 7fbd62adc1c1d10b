/*
 * Shows the form for a new topic and sends it. The route may bring a title, description, category,
 * source report and audience; the audience is displayed but can't be changed here. `useForm` holds
 * and checks the values, then passes them to `create`, which wraps the request and describes how
 * to recognise its topic in the list. Success leads to the new topic's page.
 */
import { TOPIC_CATEGORIES } from '@/api/enums';
import type { FilePart } from '@/api/multipart';
import { topicsAPI, type TopicFields } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Input } from '@/kit/fields/Input';
import { isImageMedia, type FileKind } from '@/kit/files/file';
import { FilesField } from '@/kit/files/FilesField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';

const MAX_FILES = 5;
/**
 * Limits the documents button alone; the gallery and the camera take no such list.
 */
const DOCUMENTS: FileKind[] = ['pdf', 'doc', 'docx', 'xls', 'xlsx'];

/** The form of a new topic. Who will read the topic isn't chosen here: the list or report that led here decides. */
export default function CreateTopicScreen({ navigation, route }: ScreenProps<'CreateTopic'>) {
  const { t } = useTranslation('topics');
  const { presetTitle = '', presetDescription = '', category, sourceReportId, ...preset } = route.params ?? {};
  // Anything but an explicit 'PUBLIC', a missing value included, becomes 'BOARD', so a topic goes
  // public only when the route asks for it.
  const audience = preset.audience === 'PUBLIC' ? 'PUBLIC' : 'BOARD';
  const create = useSendOnce({
    kind: 'topic',
    send: (fields: TopicFields) => topicsAPI.create(fields),
    recordIn: ({ topic }) => topic,
    // Reads the list of the same audience the topic is sent to; in another list it could be
    // absent.
    list: async () => (await topicsAPI.getAll(undefined, audience)).topics ?? [],
    // Only the two texts are compared: topics that differ just in category or files count as the
    // same. `sent` holds the values after `trimmed`, not the raw input.
    isSame: (topic, sent) => topic.title === sent.title && topic.description === sent.description,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ title }) => title,
  });
  // The values the form starts with. A category from the route that isn't among TOPIC_CATEGORIES
  // falls back to 'GENERAL'.
  const form = useForm(
    () => ({
      title: presetTitle,
      description: presetDescription,
      category: TOPIC_CATEGORIES.find((each) => each === category) ?? 'GENERAL',
      media: [] as FilePart[],
    }),
    {
      // A text of blanks alone counts as missing: '   ' trims to '', so its message is returned. A
      // filled field gives false, meaning no error.
      check: ({ title, description }) => ({
        title: !title.trim() && t('create.titleRequired'),
        description: !description.trim() && t('create.descRequired'),
      }),
      // Audience and source report aren't form fields, so they are added from the route at this
      // point.
      send: (values) => create({ ...trimmed(values), audience, sourceReportId }),
      // Compares with the first values, so a preset text left as it was is no change. Files start
      // empty, so one is enough. Choosing another category alone doesn't count.
      changed: (values, first) =>
        values.title !== first.title || values.description !== first.description || values.media.length > 0,
      success: t('create.created'),
      failure: t('create.error'),
      comesBack: true,
      about: ({ title }) => title,
      // `replace` takes the form out of the history, so going back from the new topic doesn't
      // return to it. Without a topic to open, the form just closes.
      whenInFront: (topic) => (topic ? navigation.replace('TopicDetail', { topicId: topic._id }) : navigation.goBack()),
    },
  );
  const { field, values, busy } = form;

  const isPublic = audience === 'PUBLIC';
  // Builds the text shown when access is refused. The gallery and the camera share its title and
  // differ in the message.
  const refused = (permission: 'create.galleryPermission' | 'create.cameraPermission') => ({
    title: t('create.permissionTitle'),
    message: t(permission),
  });
  return (
    <FormScreen
      footer={<Button title={t('create.submit')} size="large" fullWidth loading={busy} onPress={form.submit} />}
    >
      <Input
        {...field('title')}
        onBlur={() => form.touch('title')}
        label={t('create.titleLabel')}
        placeholder={t('create.titlePlaceholder')}
        required
        autoCapitalize="sentences"
      />
      <Input
        {...field('description')}
        onBlur={() => form.touch('description')}
        label={t('create.descLabel')}
        placeholder={t('create.descPlaceholder')}
        required
        multiline
        autoCapitalize="sentences"
      />
      <ChoiceChips
        {...field('category')}
        label={t('category.label')}
        options={TOPIC_CATEGORIES.map((value) => ({ value, label: t(`category.${value}`) }))}
      />
      <Notice
        tone={isPublic ? 'accent' : 'neutral'}
        icon={isPublic ? 'eye' : 'lock'}
        title={t('create.visibleTo')}
        text={t(isPublic ? 'create.publicOn' : 'create.publicOff')}
      >
        <Badge
          text={t(isPublic ? 'create.audiencePublic' : 'create.audienceBoard')}
          variant={isPublic ? 'accent' : 'neutral'}
          size="small"
        />
      </Notice>
      <FilesField
        {...field('media')}
        label={t('create.photosOptional')}
        help={t('create.photosLimit', { max: MAX_FILES, count: values.media.length })}
        max={MAX_FILES}
        size={84}
        addsInGrid
        ways={[
          { from: 'gallery', title: t('create.addPhoto'), refused: refused('create.galleryPermission') },
          { from: 'camera', title: t('create.takePhoto'), refused: refused('create.cameraPermission') },
          { from: 'documents', title: t('create.addFile'), kinds: DOCUMENTS, unnamed: 'documento' },
        ]}
        removeLabel={(file, n) => t(isImageMedia(file) ? 'create.removePhoto' : 'create.removeFile', { n })}
      />
    </FormScreen>
  );
}
