import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { appVersionAPI } from '@/api/appVersion';
import { propertiesAPI } from '@/api/properties';
import type { SeasonMode } from '@/api/records';
import { fallBackTo } from '@/config/log';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import BrandLogo from '@/kit/BrandLogo';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Combo } from '@/kit/fields/Combo';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { ErrorBanner } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { effectiveSeasonMode, resolveSeason, SEASON_KEYS, seasonForDate, useSeason } from '@/session/season';

type OwnMode = SeasonMode | 'inherit';
interface Scope {
  _id: string;
  name?: string;
  season: OwnMode;
}

const GLOBAL = 'global';
/** With more buildings than this, chips for all of them would push the button off the screen. */
const MANY = 20;
const MODES: readonly SeasonMode[] = ['auto', 'off', ...SEASON_KEYS];

/** The whole service first, then each active building. */
async function readScopes(former: Scope[]): Promise<Scope[]> {
  const [{ season }, buildings] = await Promise.all([
    appVersionAPI.getAdmin(),
    propertiesAPI.getAll().then(
      ({ properties = [] }) =>
        properties
          .filter(({ isActive }) => isActive !== false)
          .map(({ _id, name, settings }): Scope => ({ _id, name, season: settings?.season || 'inherit' })),
      // The season of all can be set without the buildings. Those that were shown stay in the list: else what was picked
      // for one of them would be saved for all.
      fallBackTo(former),
    ),
  ]);
  return [{ _id: GLOBAL, season: season || 'auto' }, ...buildings];
}

/** Which season's look the app has, everywhere or in one building. */
export function SeasonCard() {
  const { t } = useTranslation('superadmin');
  const { follow } = useSeason();
  const shownBuildings = useRef<Scope[]>([]);
  const load = useAsyncData(() => readScopes(shownBuildings.current), [], {
    initial: [{ _id: GLOBAL, season: 'auto' }],
  });
  const [everywhere, ...buildings] = load.data;
  useEffect(() => void (shownBuildings.current = load.data.slice(1)), [load.data]);
  /** For which building or all, and the season that was picked there but not saved yet. */
  const [chosen, choose] = useState<{ _id: string; picked?: OwnMode }>({ _id: GLOBAL });
  const scope = load.data.find(({ _id }) => _id === chosen._id) ?? everywhere; // the building may be off by now
  const mode = (scope._id === chosen._id && chosen.picked) || scope.season;

  const save = useAction(
    async ({ _id }: Scope, season: OwnMode) => {
      if (_id === GLOBAL) await appVersionAPI.update({ season: season as SeasonMode });
      else await propertiesAPI.update(_id, { settings: { season } });
    },
    {
      repeatable: true,
      about: ({ name }) => name,
      show: 'dialog',
      failureTitle: t('common.error'),
      failure: t('season.saveError'),
      success: t('season.saved'),
      done: (_, { _id }, season) => {
        if (_id === GLOBAL) follow(season); // the operator's own app shows it at once
        load.setData((was) => was.map((each) => (each._id === _id ? { ...each, season } : each)));
        // Without a pick, the card follows what is stored, also when somebody else changes it.
        choose((was) => (was._id === _id && was.picked === season ? { _id } : was));
      },
    },
  );

  const shown = resolveSeason(effectiveSeasonMode(everywhere.season, mode));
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
                ...buildings.map(({ _id, name = '', season }) => ({
                  value: _id,
                  label: season === 'inherit' ? name : `${name} · ${t(`season.modes.${season}`)}`,
                })),
              ]}
              value={scope._id}
              onChange={(_id) => choose({ _id })}
            />
          )}
          <ChoiceChips
            label={buildings.length ? t('season.modeLabel') : undefined}
            accessibilityLabel={t('season.modeLabel')}
            options={(scope === everywhere ? MODES : (['inherit', ...MODES] as const)).map((value) => ({
              value,
              label: nameOf(value),
            }))}
            value={mode}
            onChange={(picked) => choose({ _id: scope._id, picked })}
          />
          <Button title={t('season.save')} fullWidth loading={save.busy} onPress={() => save.run(scope, mode)} />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
  preview: { flexDirection: 'row', alignItems: 'center', gap: SPACING.lg },
  previewText: { ...TEXTS.plain, flex: 1 },
});
