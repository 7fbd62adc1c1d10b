import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { authAPI, type RegistrationBuilding } from '../../api/auth';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Button } from '../../kit/Button';
import { FormScreen } from '../../kit/FormScreen';
import { Icon } from '../../kit/Icon';
import { Input } from '../../kit/Input';
import { Notice } from '../../kit/Notice';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useAuth } from '../../session/session';
import { extractToken } from './registrationLink';
import { UnitsField } from './UnitsField';

/** An owner of further units, here or in another building, asks for them with that building's link. */
export default function JoinUnitScreen({ navigation, route }: ScreenProps<'JoinUnit'>) {
  const { t } = useTranslation('auth');
  const { refreshUser } = useAuth();
  const [link, setLink] = useState(route.params?.token ?? '');
  const [linkError, setLinkError] = useState('');
  const [building, setBuilding] = useState<(RegistrationBuilding & { token: string }) | null>(null);
  const [unitIds, setUnitIds] = useState<string[]>([]);
  const [unitsError, setUnitsError] = useState('');

  const search = useAction(
    async (token: string) => ({ ...(await authAPI.getBuildingByRegistrationToken(token)), token }),
    {
      failure: ({ kind }) => {
        // On a dead line nothing is known about the link.
        setLinkError(t(kind === 'network' ? 'networkError' : 'joinUnit.errorInvalidToken'));
        return null;
      },
      done: setBuilding,
    },
  );
  const lookUp = () => {
    const token = extractToken(link);
    setLinkError(token ? '' : t('joinUnit.errorEmptyToken'));
    if (token) void search.run(token);
  };
  useEffect(() => {
    if (route.params?.token) lookUp();
    // Only what the screen was opened with is looked up unasked.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  const join = useAction((token: string) => authAPI.joinByToken(token, unitIds), {
    success: (answer) => answer.message || t('joinUnit.successMsg'),
    show: 'dialog',
    failureTitle: t('joinUnit.errorTitle'),
    failure: t('joinUnit.errorGeneric'),
    done: refreshUser,
    whenInFront: () => navigation.goBack(),
  });
  const submit = () => {
    if (building && unitIds.length) void join.run(building.token);
    else setUnitsError(t('joinUnit.errorNoUnit'));
  };
  const changeLink = () => {
    setBuilding(null);
    setUnitIds([]);
    setUnitsError('');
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
            onPress={submit}
            testID="join-unit-submit"
          />
        )
      }
    >
      <Notice text={t('joinUnit.intro')} style={styles.note} />
      {building ? (
        <>
          <View style={styles.building}>
            <Icon name="building-2" size={22} color={COLORS.accent} />
            <Text role="heading" aria-level={2} style={styles.name}>
              {building.name}
            </Text>
          </View>
          <UnitsField
            units={building.units}
            value={unitIds}
            onChange={(ids) => {
              setUnitIds(ids);
              if (ids.length) setUnitsError('');
            }}
            label={t('joinUnit.unitsLabel')}
            placeholder={t('joinUnit.unitsPlaceholder')}
            title={t('joinUnit.selectUnits')}
            error={unitsError}
            disabled={join.busy}
            testID="join-unit-picker"
          />
          <Notice text={t('joinUnit.approvalNote')} style={styles.note} />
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
            value={link}
            onChange={(text) => {
              setLink(text);
              setLinkError('');
            }}
            error={linkError}
            label={t('joinUnit.tokenLabel')}
            placeholder={t('joinUnit.tokenPlaceholder')}
            required
            autoCapitalize="none"
            autoCorrect={false}
            keyboardType="url"
            disabled={search.busy}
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
  note: { marginBottom: SPACING.xl },
  building: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, marginBottom: SPACING.xl },
  name: { ...TYPOGRAPHY.h3, flex: 1, color: COLORS.text },
});
