import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { frequentVisitorsAPI } from '../../../api/frequentVisitors';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { DateField } from '../../../kit/DateField';
import { toDateKey } from '../../../kit/dateKey';
import { FormScreen } from '../../../kit/FormScreen';
import { Heading } from '../../../kit/Heading';
import type { ScreenProps } from '../../../kit/screens';
import { SwitchRow } from '../../../kit/SwitchRow';
import { useAction } from '../../../kit/useAction';
import { useFieldErrors } from '../../../kit/useFieldErrors';
import { useUnsavedChanges } from '../../../kit/useUnsavedChanges';
import { AccessTypes } from './AccessTypes';
import { fieldsOf, formOf, validate, type Errors, type Form } from './frequentVisitorForm';
import { PersonFields } from './PersonFields';
import { WeekEditor } from './WeekEditor';

/** Registers somebody who comes again and again, or changes them; their pass stays the same. */
export default function CreateFrequentVisitorScreen({ navigation, route }: ScreenProps<'CreateFrequentVisitor'>) {
  const { t } = useTranslation('owner');
  const visitor = route.params?.visitor?._id ? route.params.visitor : undefined;
  const [first] = useState(() => formOf(visitor));
  const [form, setForm] = useState(first);
  const { page, errors, anchor, accept, forgive } = useFieldErrors<Errors>();
  const change = (fields: Partial<Form>) => setForm((was) => ({ ...was, ...fields }));

  const register = useAction(
    () => {
      const { phone, relationship, note, validUntil, ...fields } = fieldsOf(form);
      const given = Object.entries({ phone, relationship, note, validUntil }).filter(([, value]) => value);
      return frequentVisitorsAPI.create({ ...fields, ...Object.fromEntries(given) });
    },
    {
      success: t('createFrequentVisitor.createdSuccess'),
      failure: t('createFrequentVisitor.createError'),
      then: ({ frequentVisitor, qrCode }) =>
        navigation.replace('FrequentVisitorDetail', { visitorId: frequentVisitor._id, qrCode }),
    },
  );
  const save = useAction((id: string) => frequentVisitorsAPI.update(id, fieldsOf(form)), {
    success: t('createFrequentVisitor.savedSuccess'),
    failure: t('createFrequentVisitor.updateError'),
    then: () => navigation.goBack(),
  });
  const busy = register.busy || save.busy;
  useUnsavedChanges(!busy && JSON.stringify(form) !== JSON.stringify(first));

  const submit = () => {
    if (accept(validate(form))) void (visitor ? save.run(visitor._id) : register.run());
  };

  return (
    <FormScreen
      ref={page}
      contentContainerStyle={styles.form}
      footerStyle={styles.footer}
      footer={
        <>
          <Button
            title={t('createFrequentVisitor.cancel')}
            variant="outline"
            disabled={busy}
            onPress={() => navigation.goBack()}
            style={styles.button}
          />
          <Button
            title={t(visitor ? 'createFrequentVisitor.save' : 'createFrequentVisitor.submit')}
            accessibilityLabel={busy ? t('createFrequentVisitor.submitting') : undefined}
            loading={busy}
            onPress={submit}
            style={styles.button}
          />
        </>
      }
    >
      <PersonFields
        form={form}
        onChange={(fields) => {
          change(fields);
          if ('name' in fields) forgive('name');
        }}
        nameError={errors.name && t(errors.name)}
      />

      <View style={styles.section}>
        <Heading>{t('createFrequentVisitor.accessType')}</Heading>
        <AccessTypes value={form.accessType} onChange={(accessType) => change({ accessType })} />
      </View>

      {form.accessType === 'SCHEDULED' && (
        <View ref={anchor('schedule')}>
          <WeekEditor
            week={form.week}
            onChange={(week) => change({ week })}
            onEdit={() => forgive('schedule')}
            error={errors.schedule && t(errors.schedule)}
          />
        </View>
      )}

      <View ref={anchor('lastDay')} style={styles.section}>
        <Heading>{t('createFrequentVisitor.validity')}</Heading>
        <SwitchRow
          label={t('createFrequentVisitor.expirationLabel')}
          helper={t('createFrequentVisitor.expirationDesc')}
          value={form.expires}
          onValueChange={(expires) => {
            change({ expires });
            if (!expires) forgive('lastDay');
          }}
        />
        {form.expires && (
          <DateField
            label={t('createFrequentVisitor.validUntil')}
            required
            placeholder={t('createFrequentVisitor.selectDate')}
            minDate={toDateKey()}
            value={form.lastDay}
            onChange={(lastDay) => {
              change({ lastDay });
              forgive('lastDay');
            }}
            error={errors.lastDay && t(errors.lastDay)}
          />
        )}
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  form: { gap: SPACING.xl },
  footer: { flexDirection: 'row', gap: SPACING.md },
  button: { flex: 1, paddingHorizontal: SPACING.sm },
  section: { gap: SPACING.md },
});
