/*
 * Shows one form for two jobs: registering a frequent visitor, and changing one that the route
 * hands over. VisitorForm fills its fields through formOf, checks them with check and turns them
 * into a request with fieldsOf. A new visitor goes out through useSendOnce and register, a changed
 * one straight through update. Both end in onDone, which goes back after a change and puts the
 * detail screen in place of the form after a registration.
 */
import { StyleSheet, View } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor, type FrequentVisitorFields } from '@/api/frequentVisitors';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { DateField } from '@/kit/fields/DateField';
import { RadioRows } from '@/kit/fields/RadioRows';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Heading } from '@/kit/Heading';
import { HandedOn } from '@/kit/loading/HandedOn';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { areSamePeople } from '../visit';
import { check, fieldsOf, formOf } from './frequentVisitorForm';
import { PersonFields } from './PersonFields';
import { WeekEditor } from './WeekEditor';

type Saved = FrequentVisitor & {
  /** The pass's picture, right after the visitor was registered. */
  qrCode?: string;
};

/**
 * Leaves optional fields out of the request when they are empty: with a note of '' and a
 * validUntil of null, the body has neither key. Name, document, access type and schedule go as
 * they are. `update` doesn't filter like this, because there an empty value is how a field gets
 * cleared.
 */
function register({ phone, relationship, note, validUntil, ...fields }: FrequentVisitorFields) {
  const given = Object.entries({ phone, relationship, note, validUntil }).filter(([, value]) => value);
  return frequentVisitorsAPI.create({ ...fields, ...Object.fromEntries(given) });
}
/**
 * Gives back the visitor it was handed, without the new values. That is enough here, since onDone
 * just goes back after a change and doesn't read them.
 */
async function update(visitor: Saved, fields: FrequentVisitorFields): Promise<Saved> {
  await frequentVisitorsAPI.update(visitor._id, fields);
  return visitor;
}

/**
 * Fetches the record anew by its id. HandedOn and useForm both get this function, so it stands
 * outside the components and keeps one identity across renders.
 */
const reread = async ({ _id }: FrequentVisitor) => (await frequentVisitorsAPI.getById(_id)).frequentVisitor;

/** Registers somebody who comes again and again, or changes them; their pass stays the same. */
export default function CreateFrequentVisitorScreen({ navigation, route }: ScreenProps<'CreateFrequentVisitor'>) {
  return (
    <HandedOn record={route.params?.visitor?._id ? route.params.visitor : undefined} reread={reread}>
      {(visitor) => (
        <VisitorForm
          visitor={visitor}
          onDone={(saved) =>
            visitor || !saved
              ? navigation.goBack()
              : navigation.replace('FrequentVisitorDetail', { visitorId: saved._id, qrCode: saved.qrCode })
          }
        />
      )}
    </HandedOn>
  );
}

/**
 * `visitor` decides between the two jobs: without one the form registers, with one it changes that
 * record. `onDone` may be called without a record, and the screen then goes back.
 */
function VisitorForm({ visitor, onDone }: { visitor?: FrequentVisitor; onDone: (saved?: Saved) => void }) {
  const { t } = useTranslation('owner');
  const create = useSendOnce({
    kind: 'frequent visitor',
    send: register,
    // Puts the picture from the answer on the record, so that onDone can pass it on to the detail
    // screen.
    recordIn: ({ frequentVisitor, qrCode }): Saved => ({ ...frequentVisitor, qrCode }),
    // Nothing adds a `qrCode` to these records, so the detail screen has to open without one when
    // the visitor was found in this list.
    list: async (): Promise<Saved[]> => (await frequentVisitorsAPI.getMyFrequentVisitors()).frequentVisitors ?? [],
    isSame: (visitor, sent) => areSamePeople([visitor], [sent]),
    nameOf: ({ name, phone }) => [name, phone].filter(Boolean).join(', '),
  });
  // Access type and week are named as a pair, and so are the switch and its date, because each
  // second field has a meaning only through the first: the week counts just for 'SCHEDULED', the
  // last day just while `expires` is on.
  const form = useForm(formOf, {
    record: visitor,
    reread,
    together: [
      ['accessType', 'week'],
      ['expires', 'lastDay'],
    ],
    check,
    // A change names its record by id, so it doesn't need the comparison with the list that
    // `create` is set up with.
    send: (values): Promise<Saved | undefined> =>
      visitor ? update(visitor, fieldsOf(values)) : create(fieldsOf(values)),
    about: ({ name }) => name,
    success: t(visitor ? 'createFrequentVisitor.savedSuccess' : 'createFrequentVisitor.createdSuccess'),
    failure: t(visitor ? 'createFrequentVisitor.updateError' : 'createFrequentVisitor.createError'),
    whenInFront: onDone,
  });
  const { field, values, busy } = form;

  return (
    <FormScreen
      contentContainerStyle={styles.form}
      footer={
        <FormButtons
          title={t(visitor ? 'createFrequentVisitor.save' : 'createFrequentVisitor.submit')}
          sending={t('createFrequentVisitor.submitting')}
          busy={busy}
          onSubmit={form.submit}
        />
      }
    >
      <OwnUnit ifSeveral unit={visitor?.unitId} />
      <PersonFields form={form} />

      <View style={styles.section}>
        <Heading>{t('createFrequentVisitor.accessType')}</Heading>
        <RadioRows
          {...field('accessType')}
          accessibilityLabel={t('createFrequentVisitor.accessType')}
          options={[
            {
              value: 'PERMANENT',
              title: t('createFrequentVisitor.accessPermanent'),
              hint: t('createFrequentVisitor.accessPermanentDesc'),
            },
            {
              value: 'SCHEDULED',
              title: t('createFrequentVisitor.accessScheduled'),
              hint: t('createFrequentVisitor.accessScheduledDesc'),
            },
          ]}
        />
      </View>

      {values.accessType === 'SCHEDULED' && <WeekEditor {...field('week')} />}

      <View style={styles.section}>
        <Heading>{t('createFrequentVisitor.validity')}</Heading>
        <SwitchRow
          {...field('expires')}
          label={t('createFrequentVisitor.expirationLabel')}
          help={t('createFrequentVisitor.expirationDesc')}
        />
        {values.expires && (
          <DateField
            {...field('lastDay')}
            label={t('createFrequentVisitor.validUntil')}
            required
            placeholder={t('createFrequentVisitor.selectDate')}
            minDate={toDateKey()}
          />
        )}
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  form: { gap: SPACING.xl },
  section: { gap: SPACING.md },
});
