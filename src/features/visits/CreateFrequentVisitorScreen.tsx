/*
 * One form for two tasks: with a visitor in the route's params it saves changes, without one it
 * registers somebody new. The form's state lives here and the parts below report partial changes
 * that are merged into it. Sending validates first; errors go to the fields, and only a form
 * without any reaches the API. Each field's error stays until that field is edited or the form is
 * validated again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { frequentVisitorsAPI } from '../../api/frequentVisitors';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Button } from '../../kit/Button';
import { DateField } from '../../kit/DateField';
import { toDateKey } from '../../kit/dateKey';
import { FormScreen } from '../../kit/FormScreen';
import type { ScreenProps } from '../../kit/screens';
import { SwitchRow } from '../../kit/SwitchRow';
import { useAction } from '../../kit/useAction';
import { useUnsavedChanges } from '../../kit/useUnsavedChanges';
import { AccessTypes } from './AccessTypes';
import { fieldsOf, formOf, validate, type Errors, type Form } from './frequentVisitorForm';
import { PersonFields } from './PersonFields';
import { useAnchors } from './useAnchors';
import { WeekEditor } from './WeekEditor';

/** Registers somebody who comes again and again, or changes them; their pass stays the same. */
export default function CreateFrequentVisitorScreen({ navigation, route }: ScreenProps<'CreateFrequentVisitor'>) {
  const { t } = useTranslation('owner');
  // A visitor without an id counts as none, since there would be nothing to update. The screen
  // then registers.
  const visitor = route.params?.visitor?._id ? route.params.visitor : undefined;
  // Computed once, as the fixed starting point that the form is compared with. It must not follow
  // later edits or changed params, or unsaved changes would go unnoticed.
  const [first] = useState(() => formOf(visitor));
  const [form, setForm] = useState(first);
  const [errors, setErrors] = useState<Errors>({});
  const { form: page, anchor, show } = useAnchors<keyof Errors>();
  // Compared by content, so typing a letter and deleting it again leaves nothing unsaved. This
  // relies on a stable key order, which the spread in `change` keeps for fields that are already
  // there.
  useUnsavedChanges(JSON.stringify(form) !== JSON.stringify(first));

  // Works from the latest state, so two changes in the same event don't overwrite each other.
  const change = (fields: Partial<Form>) => setForm((was) => ({ ...was, ...fields }));
  // Copies the errors without the one key. The other fields keep theirs.
  const clear = (key: keyof Errors) => setErrors(({ [key]: _, ...others }) => others);

  const register = useAction(
    () => {
      const { phone, relationship, note, validUntil, ...fields } = fieldsOf(form);
      // Optional fields left blank are not sent at all when registering: phone '' and note 'Lunes'
      // give just { note: 'Lunes' }.
      const given = Object.entries({ phone, relationship, note, validUntil }).filter(([, value]) => value);
      return frequentVisitorsAPI.create({ ...fields, ...Object.fromEntries(given) });
    },
    {
      success: t('createFrequentVisitor.createdSuccess'),
      failure: t('createFrequentVisitor.createError'),
      // Replaces the form instead of pushing on top of it, so going back from the new pass doesn't
      // return to a form that was already sent.
      then: ({ frequentVisitor, qrCode }) =>
        navigation.replace('FrequentVisitorDetail', { visitorId: frequentVisitor._id, qrCode }),
    },
  );
  // Sends the fields as fieldsOf gives them, without dropping the blank ones as registering does.
  const save = useAction((id: string) => frequentVisitorsAPI.update(id, fieldsOf(form)), {
    success: t('createFrequentVisitor.savedSuccess'),
    failure: t('createFrequentVisitor.updateError'),
    then: () => navigation.goBack(),
  });
  // Either action blocks both buttons, so nobody leaves by 'cancel' while a request is under way.
  const busy = register.busy || save.busy;

  const submit = () => {
    const found = validate(form);
    // Set even when nothing was found, because the empty result removes errors of an earlier
    // attempt.
    setErrors(found);
    // The keys stand in the order of the fields on the screen. With errors in 'schedule' and
    // 'lastDay', 'schedule' is the one shown. A new validated field has to be added here, or a
    // form with only that error would be sent.
    const first = (['name', 'schedule', 'lastDay'] as const).find((key) => found[key]);
    if (first) show(first);
    else void (visitor ? save.run(visitor._id) : register.run());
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
          // PersonFields reports several fields through one callback, so an edit of the phone must
          // leave the name's error alone.
          if ('name' in fields) clear('name');
        }}
        nameError={errors.name && t(errors.name)}
      />

      <View style={styles.section}>
        <Text role="heading" style={styles.title}>
          {t('createFrequentVisitor.accessType')}
        </Text>
        <AccessTypes value={form.accessType} onChange={(accessType) => change({ accessType })} />
      </View>

      {form.accessType === 'SCHEDULED' && (
        <View onLayout={anchor('schedule')}>
          <WeekEditor
            week={form.week}
            onChange={(week) => change({ week })}
            onEdit={() => clear('schedule')}
            error={errors.schedule && t(errors.schedule)}
          />
        </View>
      )}

      <View onLayout={anchor('lastDay')} style={styles.section}>
        <Text role="heading" style={styles.title}>
          {t('createFrequentVisitor.validity')}
        </Text>
        <SwitchRow
          label={t('createFrequentVisitor.expirationLabel')}
          helper={t('createFrequentVisitor.expirationDesc')}
          value={form.expires}
          onValueChange={(expires) => {
            change({ expires });
            // The date field disappears with the switch, so its error goes too. The date itself
            // stays in the form and is back when the switch is turned on again.
            if (!expires) clear('lastDay');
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
              clear('lastDay');
            }}
            error={errors.lastDay && t(errors.lastDay)}
          />
        )}
      </View>
    </FormScreen>
  );
}

/**
 * Both footer buttons have flex 1 and so share the width equally, however long their titles are.
 */
const styles = StyleSheet.create({
  form: { gap: SPACING.xl },
  footer: { flexDirection: 'row', gap: SPACING.md },
  button: { flex: 1, paddingHorizontal: SPACING.sm },
  section: { gap: SPACING.md },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
});
