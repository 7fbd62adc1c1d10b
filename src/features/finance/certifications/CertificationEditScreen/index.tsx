/*
 * Creates, changes and deletes a certification, and shows it read-only to those who may not edit.
 * A new one is saved in two steps, its basics by `create` and its details by an update, and the
 * screen then stays open for the file; saving an existing one is a single update and closes the
 * screen. The form holds the record that counts: creating, completing and attaching a file all
 * bring it up to date, and the title of the button, the delete button and the file's part follow
 * from it.
 */
import { StyleSheet, Text } from 'react-native';
import { certificationsAPI, type Certification } from '@/api/certifications';
import { MANAGERS } from '@/api/enums';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { DeleteButton } from '@/kit/DeleteButton';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FormScreen } from '@/kit/forms/FormScreen';
import { onceMore } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { isSame, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { HandedOn } from '@/kit/loading/HandedOn';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { useAuth } from '@/session/session';
import { basicsOf, detailsOf, formatDueDate, formOf, nextDueAfter, type CertificationForm } from '../certification';
import { AttachedFile } from './AttachedFile';

type Basics = ReturnType<typeof basicsOf>;

/**
 * All that an update sends. `changed` compares the same fields, so both must keep using this.
 */
const fieldsOf = (values: CertificationForm) => ({ ...basicsOf(values), ...detailsOf(values) });

/**
 * Looks the record up in the whole list and gives undefined when it is gone.
 */
const reread = async ({ _id }: Certification) =>
  (await certificationsAPI.list()).certifications?.find((each) => each._id === _id);

/** One certification with its file. A new one stays open once it is created, so that the file can be attached. */
export default function CertificationEditScreen({ navigation, route }: ScreenProps<'CertificationEdit'>) {
  // Once made, the certification is put into the route's own parameters, so the screen stays where
  // it is but now stands for an existing record.
  return (
    <HandedOn record={route.params.certification} reread={reread}>
      {(certification) => (
        <Form
          certification={certification}
          onMade={(made) => navigation.setParams({ certification: made, isNew: false })}
          onDone={() => navigation.goBack()}
        />
      )}
    </HandedOn>
  );
}

interface Props {
  certification?: Certification;
  /**
   * Called as soon as the certification exists, before its details are saved. `onDone`, in
   * contrast, leaves the screen.
   */
  onMade: (made: Certification) => void;
  onDone: () => void;
}

function Form({ certification, onMade, onDone }: Props) {
  const { t } = useTranslation('adminOps');
  const canEdit = useAuth().hasRole(MANAGERS);
  // Guards the first step only. If an answer was lost, the certification is looked for in the
  // list, where the name alone identifies it; the details can't help, as they are not sent yet at
  // this point.
  const create = useSendOnce({
    kind: 'certification',
    send: (basics: Basics) => certificationsAPI.create(basics),
    recordIn: ({ certification }) => certification,
    list: async () => (await certificationsAPI.list()).certifications,
    isSame: (made, sent) => made.name === sent.name,
    nameOf: ({ name }) => name,
  });

  const form = useForm(formOf, {
    record: certification,
    reread,
    together: [['hasDate', 'day']],
    // A lead of 0 months is valid and only an empty field is refused, whereas a periodicity of 0
    // is refused like an empty one. A name of mere spaces counts as empty.
    check: ({ name, periodicityMonths, leadMonths }) => ({
      name: !name.trim() && t('certifications.edit.errors.nameRequired'),
      periodicityMonths: !periodicityMonths && t('certifications.edit.errors.periodicityMin'),
      leadMonths: leadMonths === null && t('certifications.edit.errors.leadMonthsInvalid'),
    }),
    // Compares what would be sent and not the raw values, so an edit that makes no difference to
    // the update doesn't count as a change.
    changed: (values, saved) => !isSame(fieldsOf(values), fieldsOf(saved)),
    /** Resolves to a new certification, and to nothing after a change. */
    send: async (values, stored): Promise<Certification | undefined> => {
      // With a stored record there is nothing to create. The undefined returned here is what later
      // selects the "saved" message and closes the screen.
      if (stored) {
        await certificationsAPI.update(stored._id, fieldsOf(values));
        return undefined;
      }
      const made = await create(basicsOf(values));
      if (!made) throw new Error('The new certification was not found'); // another press finds it, and saves the rest
      // Has to come before the details are sent: from here on `stored` is set, so another press
      // updates this certification and doesn't create a second one. `form` may be used inside its
      // own options because this runs only after `useForm` has returned.
      form.bringUpToDate(made); // should the rest fail, another press goes on from here
      onMade(made);
      const details = detailsOf(values);
      // May run twice, as a failed try is handed to `onceMore`. Both tries send the same details,
      // so a second one after a lost answer sets nothing new.
      const complete = () => certificationsAPI.update(made._id, details);
      // If the answer holds no certification, the record is put together from what was made and
      // what was sent, so the form doesn't fall back to the basics.
      return (await complete().catch(onceMore(complete))).certification ?? { ...made, ...details };
    },
    about: ({ name }) => name,
    done: (made): void => {
      // Brings in the details as well, after the basics above. Nothing is passed on after a mere
      // change.
      if (made) form.bringUpToDate(made);
    },
    success: (made) => t(made ? 'certifications.edit.createdAttachNow' : 'certifications.edit.saved'),
    failure: t('certifications.edit.alerts.saveError'),
    // A new certification keeps the screen open for its file; after a change `made` is undefined
    // and `onDone` leaves.
    whenInFront: (made) => made || onDone(),
  });
  // Asks first and leaves the screen afterwards. Saving and deleting disable each other's button,
  // so they can't be started on top of one another.
  const remove = useAction(({ _id }: Certification) => certificationsAPI.remove(_id), {
    ask: () => ({
      title: t('certifications.edit.confirmDeleteTitle'),
      message: t('certifications.edit.confirmDeleteMessage'),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t('certifications.edit.deleted'),
    failure: () => t('certifications.edit.alerts.deleteError'),
    whenInFront: onDone,
  });

  // The form's record and not the prop, since it is the one that `bringUpToDate` renews after
  // creating or attaching.
  const { record } = form;
  // For switches and dates: disabled while the form says so, and at all times for those who may
  // not edit.
  const field = <N extends keyof CertificationForm>(name: N) => {
    const own = form.field(name);
    return { ...own, disabled: own.disabled || !canEdit };
  };
  /** Read-only and not disabled, which would make the text hard to read for those who may not edit it. */
  const text = <N extends keyof CertificationForm>(name: N) => ({
    ...form.field(name),
    readOnly: !canEdit,
  });
  // Taken from the values being edited, so the next due date follows the day and the periodicity
  // before anything is saved. It is hidden while the periodicity is empty or 0.
  const { hasDate, day, periodicityMonths, note } = form.values;
  return (
    <FormScreen
      footer={
        canEdit && (
          <Button
            title={t(record ? 'common.save' : 'certifications.edit.create')}
            size="large"
            fullWidth
            loading={form.busy}
            disabled={remove.busy}
            onPress={form.submit}
          />
        )
      }
    >
      {!canEdit && <Notice text={t('certifications.edit.readOnly')} />}
      <Card gap={SPACING.lg}>
        <Input
          {...text('name')}
          label={t('certifications.edit.name')}
          placeholder={t('certifications.edit.namePlaceholder')}
          required={canEdit}
          multiline
          autoCapitalize="sentences"
        />
        <FieldRow>
          <NumberField
            {...text('periodicityMonths')}
            label={t('certifications.edit.periodicity')}
            placeholder="12"
            required={canEdit}
            maxLength={3}
          />
          <NumberField
            {...text('leadMonths')}
            label={t('certifications.edit.leadMonths')}
            placeholder="2"
            required={canEdit}
            maxLength={2}
          />
        </FieldRow>
      </Card>
      <Card gap={SPACING.lg}>
        <SwitchRow
          {...field('hasDate')}
          label={t('certifications.edit.hasDate')}
          help={t('certifications.edit.hasDateHint')}
        />
        {hasDate && (
          <DateField {...field('day')} label={t('certifications.edit.lastCertified')} maxDate={toDateKey()} />
        )}
        {hasDate && !!periodicityMonths && (
          <Text style={styles.next}>
            {t('certifications.edit.nextDue')}
            <Text style={styles.date}>{formatDueDate(nextDueAfter(day, periodicityMonths))}</Text>
          </Text>
        )}
        <SwitchRow {...field('inProgress')} label={t('certifications.edit.inProgress')} />
      </Card>
      <Card gap={SPACING.lg}>
        {(canEdit || !!note) && (
          <Input
            {...text('note')}
            label={t('certifications.edit.note')}
            placeholder={t('certifications.edit.notePlaceholder')}
            multiline
            autoCapitalize="sentences"
          />
        )}
        <AttachedFile record={record} canEdit={canEdit} onAttached={form.bringUpToDate} />
      </Card>
      {canEdit && record && (
        <DeleteButton
          title={t('certifications.edit.deleteAction')}
          loading={remove.busy}
          disabled={form.busy}
          onPress={() => remove.run(record)}
        />
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  next: TEXTS.quiet,
  date: { fontFamily: FONTS.semiBold, color: COLORS.accent },
});
