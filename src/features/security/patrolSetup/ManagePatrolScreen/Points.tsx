/*
 * Joins the form for control points with their list and the dialog for their codes. Tapping a row
 * opens the dialog, whose edit button loads that point into the form above. Saving and deleting
 * both reload the list through the parent, which owns the points; only the edit in progress and
 * the point shown in the dialog are state of this part.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { patrolAPI, type ControlPoint } from '@/api/patrol';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { PictureTile } from '@/kit/files/PictureTile';
import { useAction } from '@/kit/forms/useAction';
import { Section } from '@/kit/SectionHead';
import { PointCode } from './PointCode';
import { PointForm } from './PointForm';
import { SetupRow } from './SetupRow';
import { useEditing } from './useEditing';

export interface PartProps {
  points: readonly ControlPoint[];
  reload: () => Promise<void>;
  /** Scrolls to the form. */
  goToForm: () => void;
}

/** The control points with their codes, below the form that makes and changes them. */
export function Points({ points, reload, goToForm }: PartProps) {
  const { t } = useTranslation('adminUsers');
  const editing = useEditing<ControlPoint>();
  const [shown, show] = useState<ControlPoint>();
  // Closes the dialog first, because the form lies on the page beneath it, then fills the form and
  // scrolls up to it.
  const edit = (point: ControlPoint) => {
    show(undefined);
    editing.start(point);
    goToForm();
  };
  const remove = useAction(({ _id }: ControlPoint) => patrolAPI.deleteControlPoint(_id), {
    // Busy state is kept by point id, so that only the row being deleted shows it.
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('patrol.deletePointTitle'),
      message: t('patrol.deletePointMessage', { name }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    failure: t('patrol.deleteError'),
    success: t('patrol.pointDeleted'),
    // Ends an edit of the deleted point before reloading, so the form isn't left holding a record
    // that no longer exists.
    done: (_, { _id }) => {
      editing.endOf(_id);
      return reload();
    },
  });
  // Serves as the form's key: when it changes, React mounts a new form and typed text doesn't
  // carry over from one point to the next. The callbacks also pass it to editing.end, to name the
  // edit that they belong to.
  const { number } = editing;

  return (
    <>
      <PointForm
        key={number}
        point={editing.record}
        onSaved={async () => {
          // The reload comes first, while the form is still busy. Ending the edit earlier would
          // show a fresh form above a list without the change.
          await reload();
          editing.end(number);
        }}
        onCancel={() => editing.end(number)}
      />
      <Section icon="list-checks" title={t('patrol.pointsHeader', { count: points.length })}>
        {points.length ? (
          <Text style={styles.text}>{t('patrol.tapToSeeQr')}</Text>
        ) : (
          <Card>
            <Text style={styles.text}>{t('patrol.emptyPoints')}</Text>
          </Card>
        )}
        {points.map((point) => (
          <SetupRow
            key={point._id}
            title={point.name}
            subtitle={point.location}
            picture={<PictureTile file={point.imageUrl} icon="map-pin" />}
            icon="qr-code"
            iconColor={COLORS.accent}
            label={t('patrol.pointA11y', { name: point.name })}
            onPress={() => show(point)}
            removeLabel={t('patrol.deletePointA11y', { name: point.name })}
            onRemove={() => remove.run(point)}
            removing={remove.isBusy(point._id)}
          />
        ))}
      </Section>
      <PointCode point={shown} onClose={() => show(undefined)} onEdit={edit} />
    </>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
});
