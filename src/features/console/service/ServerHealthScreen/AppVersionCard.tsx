import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { appVersionAPI, type AdminVersionPolicy } from '../../../../api/appVersion';
import { getAppVersion } from '../../../../config';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { formatDate } from '../../../../i18n/format';
import { useTranslation } from '../../../../i18n/text';
import { AsyncPart } from '../../../../kit/AsyncPart';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { showMessage } from '../../../../kit/feedback';
import { FieldRow } from '../../../../kit/Fields';
import { Heading } from '../../../../kit/Heading';
import { Input } from '../../../../kit/Input';
import { useAsyncData } from '../../../../kit/useAsyncData';
import { useForm } from '../../../../kit/useForm';
import { fieldsOf, formOf, problemOf, storesOf } from './versionPolicy';

/** Which versions of the phone app may still run. */
export function AppVersionCard() {
  const { t } = useTranslation('superadmin');
  // Only once: what is being typed stays.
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

const VERSION = {
  keyboardType: 'numbers-and-punctuation',
  autoCapitalize: 'none',
  autoCorrect: false,
} as const;

function PolicyEditor({ policy }: { policy: AdminVersionPolicy }) {
  const { t } = useTranslation('superadmin');
  const [savedAt, setSavedAt] = useState(policy.updatedAt);
  const form = useForm(() => formOf(policy), {
    send: (values) => appVersionAPI.update(fieldsOf(values)),
    show: 'dialog',
    failureTitle: t('common.error'),
    failure: t('appVersion.saveError'),
    success: t('appVersion.saved'),
    done: ({ platforms, updatedAt }) => {
      if (platforms) form.fill({ stores: storesOf(platforms) });
      setSavedAt(updatedAt ?? new Date().toISOString());
    },
    leave: false,
  });
  const save = () => {
    const problem = problemOf(form.values, t);
    if (problem) void showMessage(t('common.error'), problem);
    else form.submit();
  };

  const { minVersion, latestVersion } = form.values;
  return (
    <View style={styles.editor}>
      <FieldRow>
        <Input {...form.field('minVersion')} {...VERSION} label={t('appVersion.minVersion')} placeholder="1.2.7" />
        <Input
          {...form.field('latestVersion')}
          {...VERSION}
          label={t('appVersion.latestVersion')}
          placeholder="1.2.8"
        />
      </FieldRow>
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
        const spoken = (label: string) => `${name}: ${label}`;
        return (
          <View key={store.values.platform} style={styles.store}>
            <Text style={styles.title}>{name}</Text>
            <FieldRow>
              <Input
                {...store.field('minVersion')}
                {...VERSION}
                label={t('appVersion.minVersion')}
                accessibilityLabel={spoken(t('appVersion.minVersion'))}
                placeholder={minVersion || '—'}
              />
              <Input
                {...store.field('latestVersion')}
                {...VERSION}
                label={t('appVersion.latestVersion')}
                accessibilityLabel={spoken(t('appVersion.latestVersion'))}
                placeholder={latestVersion || '—'}
              />
            </FieldRow>
          </View>
        );
      })}
      <Button title={t('appVersion.save')} fullWidth loading={form.busy} onPress={save} />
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

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  editor: { gap: SPACING.lg },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.text },
  store: {
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
});
