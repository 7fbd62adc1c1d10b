import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { appVersionAPI } from '../../../../api/appVersion';
import { propertiesAPI } from '../../../../api/properties';
import type { SeasonMode } from '../../../../api/records';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import BrandLogo from '../../../../kit/BrandLogo';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { ChoiceChips } from '../../../../kit/ChoiceChips';
import { Combo } from '../../../../kit/Combo';
import { Heading } from '../../../../kit/Heading';
import { ErrorBanner } from '../../../../kit/states';
import { useAction } from '../../../../kit/useAction';
import { useAsyncData } from '../../../../kit/useAsyncData';
import { effectiveSeasonMode, resolveSeason, seasonForDate, useSeason } from '../../../../session/season';

type OwnMode = SeasonMode | 'inherit';
interface Modes {
  global: SeasonMode;
  /** The active buildings, each with its own mode. */
  buildings: { _id: string; name: string; season: OwnMode }[];
}

const GLOBAL = 'global';
/** Of more buildings than these, the chips would push the button out of sight. */
const MANY = 20;
const MODES: readonly SeasonMode[] = ['auto', 'off', 'halloween', 'patrias', 'navidad'];

async function readModes(): Promise<Modes> {
  const [{ season }, properties] = await Promise.all([
    appVersionAPI.getAdmin(),
    propertiesAPI.getAll().then(
      (answer) => answer.properties,
      () => [], // the season of all can be set without them
    ),
  ]);
  return {
    global: season || 'auto',
    buildings: properties
      .filter(({ isActive }) => isActive !== false)
      .map(({ _id, name, settings }) => ({ _id, name, season: settings?.season || 'inherit' })),
  };
}

/** Which season the app is dressed for, everywhere or in one building. */
export function SeasonCard() {
  const { t } = useTranslation('superadmin');
  const { follow } = useSeason();
  const load = useAsyncData(readModes, [], { initial: { global: 'auto', buildings: [] } });
  const { global, buildings } = load.data;
  /** Where, and what was picked there since. */
  const [{ scope, picked }, choose] = useState<{ scope: string; picked?: OwnMode }>({ scope: GLOBAL });
  const building = buildings.find(({ _id }) => _id === scope);
  const stored = building ? building.season : global;
  const isThere = building || scope === GLOBAL; // somebody may have switched the building off
  const mode = (isThere && picked) || stored;

  const save = useAction(
    async (where: string | undefined, season: OwnMode) => {
      if (where) await propertiesAPI.update(where, { settings: { season } });
      else await appVersionAPI.update({ season: season as SeasonMode });
    },
    {
      show: 'dialog',
      failureTitle: t('common.error'),
      failure: t('season.saveError'),
      success: t('season.saved'),
      done: (_, where, season) => {
        if (!where) follow(season); // the operator's own app shows it at once
        load.setData((was) =>
          where
            ? { ...was, buildings: was.buildings.map((each) => (each._id === where ? { ...each, season } : each)) }
            : { ...was, global: season as SeasonMode },
        );
        // From here on it shows what is stored, also when somebody else changes that.
        choose((was) => (was.scope === (where ?? GLOBAL) && was.picked === season ? { scope: was.scope } : was));
      },
    },
  );

  const shown = resolveSeason(building ? effectiveSeasonMode(global, mode) : mode);
  const today = seasonForDate();
  const Scopes = buildings.length > MANY ? Combo : ChoiceChips;
  const nameOf = (each: OwnMode) =>
    each === 'auto' && today ? `${t('season.modes.auto')} · ${t(`season.names.${today}`)}` : t(`season.modes.${each}`);
  return (
    <Card gap={SPACING.lg}>
      <Heading icon="sparkles">{t('season.title')}</Heading>
      <Text style={styles.hint}>{t('season.hint')}</Text>
      {load.loading && !load.loaded && !load.error ? (
        <ActivityIndicator color={COLORS.accent} />
      ) : (
        <>
          {load.error && (
            <ErrorBanner
              error={load.error}
              lastUpdated={load.lastUpdated}
              retrying={load.loading}
              onRetry={load.reload}
            />
          )}
          <View style={styles.preview}>
            <BrandLogo size={64} season={shown} />
            <Text style={styles.previewText}>
              {shown ? t('season.showing', { name: t(`season.names.${shown}`) }) : t('season.showingNone')}
            </Text>
          </View>
          {buildings.length > 0 && (
            <Scopes
              label={t('season.scopeLabel')}
              options={[
                { value: GLOBAL, label: t('season.scopeAll') },
                ...buildings.map(({ _id, name, season }) => ({
                  value: _id,
                  label: season === 'inherit' ? name : `${name} · ${t(`season.modes.${season}`)}`,
                })),
              ]}
              value={building ? scope : GLOBAL}
              onChange={(next) => choose({ scope: next })}
            />
          )}
          <ChoiceChips
            label={buildings.length ? t('season.modeLabel') : undefined}
            accessibilityLabel={t('season.modeLabel')}
            options={(building ? (['inherit', ...MODES] as const) : MODES).map((value) => ({
              value,
              label: nameOf(value),
            }))}
            value={mode}
            onChange={(next) => choose({ scope: building?._id ?? GLOBAL, picked: next })}
          />
          <Button
            title={t('season.save')}
            fullWidth
            loading={save.busy}
            onPress={() => save.run(building?._id, mode)}
          />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  preview: { flexDirection: 'row', alignItems: 'center', gap: SPACING.lg },
  previewText: { ...TYPOGRAPHY.body, flex: 1, color: COLORS.text },
});
