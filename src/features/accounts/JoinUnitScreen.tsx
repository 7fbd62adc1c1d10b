/*
 * Asks for units in two steps, each with its own form. The first turns a pasted link into a
 * building, the second sends the units chosen from that building. `building` is the switch between
 * them: while it is null the link is asked, afterwards the units and the submit button appear. A
 * link that the screen was opened with is looked up at once. After a successful request the
 * session is refreshed.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { authAPI, type RegistrationBuilding } from '@/api/auth';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { extractToken } from './registrationLink';
import { UnitsField } from './UnitsField';

/** An owner of further units, here or in another building, asks for them with that building's link. */
export default function JoinUnitScreen({ navigation, route }: ScreenProps<'JoinUnit'>) {
  const { t } = useTranslation('auth');
  const { refreshUser } = useAuth();
  // The token is kept beside the building it led to, so the request for units doesn't depend on
  // the text in the link field.
  const [building, setBuilding] = useState<(RegistrationBuilding & { token: string }) | null>(null);

  const search = useForm(
    { link: route.params?.token ?? '' },
    {
      // Stops input in which no token is found before anything is sent.
      check: ({ link }) => ({ link: !extractToken(link) && t('joinUnit.errorEmptyToken') }),
      // The field holds the raw text, so the token is extracted again here. It is added to the
      // server's answer, and `done` stores the two as one value.
      send: async ({ link }) => {
        const token = extractToken(link);
        return { ...(await authAPI.getBuildingByRegistrationToken(token)), token };
      },
      leave: false,
      // Without a connection, the link may still be a good one.
      failure: ({ kind }) => ({ link: t(kind === 'network' ? 'networkError' : 'joinUnit.errorInvalidToken') }),
      done: setBuilding,
    },
  );
  const { submit: lookUp } = search;
  // State keeps the first value, so parameters that change later don't start a search.
  const [given] = useState(route.params?.token);
  // `lookUp` has to keep its identity between renders: with a new function each time, this effect
  // would run and search again. The link is already in the form as its starting value.
  useEffect(() => {
    if (given) lookUp(); // without a press, only the link that the screen was opened with
  }, [given, lookUp]);

  const join = useForm(
    { units: [] as string[] },
    {
      // An empty selection is the only thing refused here; at least one unit must be chosen.
      check: ({ units }) => ({ units: !units.length && t('joinUnit.errorNoUnit') }),
      // `building` can't be null here: the button that submits is rendered only while there is
      // one.
      send: ({ units }) => authAPI.joinByToken(building!.token, units),
      leave: false,
      about: () => building?.name,
      success: (answer) => answer.message || t('joinUnit.successMsg'),
      show: 'dialog',
      failureTitle: t('joinUnit.errorTitle'),
      failure: t('joinUnit.errorGeneric'),
      done: refreshUser,
      whenInFront: () => navigation.goBack(),
    },
  );
  // The chosen units belong to the building that is given up, so they are emptied with it;
  // otherwise they could be sent with the next building's token. The link form isn't touched and
  // still holds its text for correction.
  const changeLink = () => {
    setBuilding(null);
    join.set({ units: [] });
  };

  return (
    <FormScreen
      footer={
        building && (
          <Button
            title={t('joinUnit.submit')}
            accessibilityLabel={join.busy ? t('joinUnit.submitting') : undefined}
            size="large"
            fullWidth
            loading={join.busy}
            onPress={join.submit}
            testID="join-unit-submit"
          />
        )
      }
    >
      <Notice text={t('joinUnit.intro')} />
      {building ? (
        <>
          <View style={styles.building}>
            <Icon name="building-2" size={22} color={COLORS.accent} />
            <Heading style={styles.name}>{building.name}</Heading>
          </View>
          <UnitsField
            {...join.field('units')}
            units={building.units}
            label={t('joinUnit.unitsLabel')}
            placeholder={t('joinUnit.unitsPlaceholder')}
            title={t('joinUnit.selectUnits')}
            testID="join-unit-picker"
          />
          <Notice text={t('joinUnit.approvalNote')} />
          <Button
            title={t('joinUnit.changeLink')}
            variant="ghost"
            size="small"
            disabled={join.busy}
            onPress={changeLink}
          />
        </>
      ) : (
        <>
          <Input
            {...search.field('link')}
            label={t('joinUnit.tokenLabel')}
            placeholder={t('joinUnit.tokenPlaceholder')}
            required
            autoCapitalize="none"
            autoCorrect={false}
            keyboardType="url"
            returnKeyType="search"
            onSubmitEditing={lookUp}
            testID="join-unit-token"
          />
          <Button
            title={t('joinUnit.searchBuilding')}
            accessibilityLabel={search.busy ? t('joinUnit.searching') : undefined}
            fullWidth
            loading={search.busy}
            onPress={lookUp}
          />
        </>
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  building: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  name: { ...TYPOGRAPHY.h3, flex: 1 },
});
