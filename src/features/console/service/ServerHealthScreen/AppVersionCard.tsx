/*
 * Loads the version policy with admin fields and edits it in one form: a minimum, a latest version
 * and a message for all stores, then a version pair for each store. Before saving, the form reads
 * the policy again and merges the operator's changes into it, so that a colleague's save isn't
 * undone. The values are checked both before and after that merge. A ref holds the policy that
 * changes are measured against, and it has to move along with each merge and each save.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { appVersionAPI, type AdminVersionPolicy, type VersionRule } from '@/api/appVersion';
import { getAppVersion } from '@/config';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { useForm, type FormPart } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { fieldsOf, formOf, problemOf, storesOf, withChanges, type PolicyForm } from './versionPolicy';

/** Which versions of the phone app may still run. */
export function AppVersionCard() {
  const { t } = useTranslation('superadmin');
  // A reload would replace what is being typed.
  const load = useAsyncData(appVersionAPI.getAdmin, [], { reloadOnFocus: false });
  return (
    <Card gap={SPACING.lg}>
      <Heading icon="smartphone">{t('appVersion.title')}</Heading>
      <Text style={styles.hint}>{t('appVersion.hint')}</Text>
      {/* Never an empty form after a failure: saving it would wipe every store's versions. */}
      <AsyncPart load={load} skeleton="list" rows={3}>
        {(policy) => <PolicyEditor policy={policy} />}
      </AsyncPart>
    </Card>
  );
}

/** A policy that can't be saved. Its status makes it count as a refusal; without one it would be logged as a bug. */
class UnsoundPolicy extends Error {
  readonly status = 400;
}

/**
 * Takes the policy only as a starting point: form, date and ref are set up from it once and then
 * live on their own.
 */
function PolicyEditor({ policy }: { policy: AdminVersionPolicy }) {
  const { t } = useTranslation('superadmin');
  const [savedAt, setSavedAt] = useState(policy.updatedAt);
  /** The policy as it was last loaded or saved: what differs from it was changed by the operator. */
  const shown = useRef(formOf(policy));
  // Throws the first problem found, which stops the send before its next step.
  const insist = (values: PolicyForm) => {
    const problem = problemOf(values, t);
    if (problem) throw new UnsoundPolicy(problem);
  };
  const form = useForm(() => formOf(policy), {
    send: async (typed) => {
      // What is wrong as typed is refused here, before anything is asked of the server.
      insist(typed);
      const newest = formOf(await appVersionAPI.getAdmin());
      // A field that still equals the shown one takes the newest value, any other keeps what was
      // typed. With 1.2.0 shown, 1.2.0 typed and 1.4.0 stored by now, 1.4.0 is sent.
      const values = withChanges(typed, shown.current, newest);
      // Moves the base along even if the save fails below. Otherwise, at the next try, values just
      // taken over from the server would count as the operator's own changes.
      shown.current = newest;
      form.fill(values);
      // Two sound policies can merge into an unsound one: a latest version of 1.3.0 typed for a
      // store fails once a colleague has raised the minimum to 1.4.0. The form is filled by then,
      // so the operator sees the values that the message is about.
      insist(values);
      return { values, answer: await appVersionAPI.update(fieldsOf(values)) };
    },
    repeatable: true,
    show: 'dialog',
    failureTitle: t('common.error'),
    // A problem found here brings its own translated text; for other failures the server's words
    // come first, then a general sentence.
    failure: ({ said, cause }) =>
      cause instanceof UnsoundPolicy ? cause.message : (said ?? t('appVersion.saveError')),
    success: t('appVersion.saved'),
    // The stores are taken from the answer if it has them, else from what was sent. Ref and form
    // get the same ones, so nothing counts as changed after a save.
    done: ({ values, answer: { platforms, updatedAt } }) => {
      const stores = platforms ? storesOf(platforms) : values.stores;
      shown.current = { ...values, stores };
      form.fill({ stores });
      setSavedAt(updatedAt ?? new Date().toISOString());
    },
    leave: false,
  });

  return (
    <View style={styles.editor}>
      <VersionFields form={form} placeholders={{ minVersion: '1.2.7', latestVersion: '1.2.8' }} />
      <Input
        {...form.field('message')}
        label={t('appVersion.message')}
        placeholder={t('appVersion.messagePlaceholder')}
        multiline
        maxLength={300}
      />
      <View>
        <Text role="heading" aria-level={3} style={styles.title}>
          {t('appVersion.perPlatformTitle')}
        </Text>
        <Text style={styles.hint}>{t('appVersion.perPlatformHint')}</Text>
      </View>
      {form.entries('stores').map((store) => {
        const name = t(`appVersion.platforms.${store.values.platform}`);
        return (
          <View key={store.values.platform} style={styles.store}>
            <Text style={styles.title}>{name}</Text>
            <VersionFields form={store} store={name} placeholders={form.values} />
          </View>
        );
      })}
      <Button title={t('appVersion.save')} fullWidth loading={form.busy} onPress={form.submit} />
      <Text style={styles.hint}>
        {[
          t('appVersion.thisApp', { version: getAppVersion() }),
          savedAt && t('appVersion.updatedAt', { date: formatDate(savedAt) }),
        ]
          .filter(Boolean)
          .join(' · ')}
      </Text>
    </View>
  );
}

const VERSIONS = ['minVersion', 'latestVersion'] as const;

interface VersionProps {
  form: Pick<FormPart<Required<VersionRule>>, 'field'>;
  /** The store's name. Left out for the versions of all stores. */
  store?: string;
  /**
   * Shown in empty fields. For a store these are the form's current global values, which hold
   * there as long as its own are empty.
   */
  placeholders: Record<(typeof VERSIONS)[number], string>;
}

function VersionFields({ form, store, placeholders }: VersionProps) {
  const { t } = useTranslation('superadmin');
  return (
    <FieldRow>
      {VERSIONS.map((name) => {
        const label = t(`appVersion.${name}`);
        return (
          <Input
            key={name}
            {...form.field(name)}
            keyboardType="numbers-and-punctuation"
            autoCapitalize="none"
            autoCorrect={false}
            label={label}
            accessibilityLabel={store && `${store}: ${label}`}
            placeholder={placeholders[name] || '—'}
          />
        );
      })}
    </FieldRow>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
  editor: { gap: SPACING.lg },
  title: TEXTS.strong,
  store: {
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
});
