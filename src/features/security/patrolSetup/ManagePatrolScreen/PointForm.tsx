/*
 * Creates a control point or edits an existing one, depending on whether a point is passed. The
 * fields start from that point; on submit useForm checks them, and the trimmed values go either to
 * the update or to the guarded creation. New photos travel as a file next to the texts, while the
 * stored one is only handed to the photo field for display. Saving ends with onSaved, and the
 * parent decides what happens to the form then.
 */
import type { FilePart } from '@/api/multipart';
import { patrolAPI, type ControlPoint } from '@/api/patrol';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { PhotoField } from './PhotoField';

interface Props {
  /** The point to edit. Left out, the form makes a new one. */
  point?: ControlPoint;
  /** Called after saving. The form stays busy until it resolves. */
  onSaved: () => Promise<void>;
  onCancel: () => void;
}

interface Fields {
  name: string;
  location: string;
  description: string;
  photos: readonly FilePart[];
}

/**
 * Without a newly picked photo photos[0] is undefined, and the call carries the texts alone.
 */
async function update(id: string, { photos, ...texts }: Fields) {
  await patrolAPI.updateControlPoint(id, texts, photos[0]);
}

/**
 * Looks the point up in the full list by its id. The result is undefined if it has been deleted in
 * the meantime.
 */
const reread = async ({ _id }: ControlPoint) =>
  (await patrolAPI.getControlPoints()).controlPoints?.find((each) => each._id === _id);

/**
 * Absent texts become '' so that the inputs always have a string. The photos start empty even for
 * a point that has one, or else saving would have to send a picture that nobody changed.
 */
const formOf = (point?: ControlPoint): Fields => ({
  name: point?.name ?? '',
  location: point?.location ?? '',
  description: point?.description ?? '',
  photos: [],
});

export function PointForm({ point, onSaved, onCancel }: Props) {
  const { t } = useTranslation('adminUsers');
  const create = useSendOnce({
    kind: 'control point',
    send: ({ photos, ...texts }: Fields) => patrolAPI.createControlPoint(texts, photos[0]),
    list: async () => (await patrolAPI.getControlPoints()).controlPoints ?? [],
    // Decides whether a point in the list is the one just sent. A location left blank is sent as
    // '' but may be absent from the record, so { name: 'Gate' } matches { name: 'Gate', location:
    // '' }. Description and photo don't count.
    isSame: (made, sent) => made.name === sent.name && (made.location ?? '') === sent.location,
    nameOf: ({ name }) => name,
  });
  const form = useForm(formOf, {
    record: point,
    reread,
    // A name of spaces alone fails too, since trimming would send it as ''. A valid name yields
    // false, meaning no error.
    check: ({ name }) => ({ name: !name.trim() && t('patrol.pointNeedsName') }),
    send: (values): Promise<unknown> => (point ? update(point._id, trimmed(values)) : create(trimmed(values))),
    failure: t(point ? 'patrol.pointUpdateError' : 'patrol.pointCreateError'),
    done: onSaved,
    success: t(point ? 'patrol.pointUpdated' : 'patrol.pointCreated'),
    about: ({ name }) => name,
    leave: false,
  });
  const { field, busy } = form;

  return (
    <Card title={t(point ? 'patrol.editPoint' : 'patrol.newPoint')} gap={SPACING.lg}>
      <Input
        {...field('name')}
        label={t('patrol.pointNameLabel')}
        placeholder={t('patrol.pointNamePlaceholder')}
        required
      />
      <Input
        {...field('location')}
        label={t('patrol.pointLocationLabel')}
        placeholder={t('patrol.pointLocationPlaceholder')}
      />
      <Input
        {...field('description')}
        label={t('patrol.pointDescLabel')}
        placeholder={t('patrol.pointDescPlaceholder')}
        multiline
      />
      <PhotoField {...field('photos')} present={point?.imageUrl} />
      <Button
        title={t(point ? 'patrol.savePoint' : 'patrol.createPoint')}
        fullWidth
        loading={busy}
        onPress={form.submit}
      />
      {!!point && (
        <Button title={t('patrol.cancelEdit')} variant="ghost" fullWidth disabled={busy} onPress={onCancel} />
      )}
    </Card>
  );
}
