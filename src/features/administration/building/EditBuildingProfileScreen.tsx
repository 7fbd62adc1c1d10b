/*
 * Loads the user and the building together, then shows a form for each. Both forms are created in
 * `Cards`, which passes each card the other's `busy` as `locked`, so one card's button is disabled
 * while the other is being saved. The question about unsaved changes is also settled there, for
 * both at once.
 */
import { StyleSheet, Text } from 'react-native';
import { propertiesAPI } from '@/api/properties';
import type { Property, User } from '@/api/records';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useAuth } from '@/session/session';
import { BuildingCard, useBuildingForm } from './BuildingCard';
import { ProfileCard, useProfileForm } from './ProfileCard';

/** The administration's own contact data, and the building's record: two cards, each saved by itself. */
export default function EditBuildingProfileScreen() {
  const { t } = useTranslation('adminUsers');
  const { readUser } = useAuth();
  const load = useAsyncData(
    async () => {
      // If either request fails, the whole load fails, so the cards never open with half of the
      // records.
      const [user, { property }] = await Promise.all([readUser(), propertiesAPI.getMy()]);
      return { user, property };
    },
    [],
    { reloadOnFocus: false }, // a reload would replace what is being typed
  );
  return (
    <AsyncForm load={load} errorTitle={t('building.loadErrorTitle')}>
      {(records) => <Cards {...records} />}
    </AsyncForm>
  );
}

/**
 * A component of its own, because the form hooks need records that exist only after the load.
 */
function Cards({ user, property }: { user: User; property: Property | null }) {
  const { t } = useTranslation('adminUsers');
  const profile = useProfileForm(user);
  const building = useBuildingForm(property);
  const changed = [profile, building].filter(({ dirty }) => dirty);
  const sent = changed.filter(({ busy }) => busy);
  // Changes count as unsaved while some dirty form isn't being sent. With both dirty and one busy,
  // 2 > 1 holds; with a single form, dirty and busy, 1 > 1 doesn't, and only the last argument is
  // true.
  useUnsavedChanges(changed.length > sent.length, {}, sent.length > 0);

  return (
    <FormScreen>
      <Text style={styles.subtitle}>{t('building.subtitle')}</Text>
      <ProfileCard form={profile} locked={building.busy} />
      <BuildingCard form={building} locked={profile.busy} />
    </FormScreen>
  );
}

const styles = StyleSheet.create({ subtitle: TEXTS.quiet });
