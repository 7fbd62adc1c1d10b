import { authAPI } from '@/api/auth';
import { useTranslation } from '@/i18n/text';
import { isRefusal } from '@/kit/loading/asyncDataError';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { OwnerForm } from './OwnerForm';
import { RegisterFrame } from './RegisterFrame';

/** Owners make their account through their building's link; without one, this screen tells where to get it. */
export default function RegisterScreen({ navigation, route }: ScreenProps<'Register'>) {
  const { t } = useTranslation('auth');
  const token = route.params?.token ?? '';
  const { data, loading, error, reload } = useAsyncData(() => authAPI.getBuildingByRegistrationToken(token), [token], {
    enabled: Boolean(token),
    reloadOnFocus: false,
  });
  if (token && data) return <OwnerForm building={data} token={token} />;

  return (
    <RegisterFrame
      subtitle={t('register.subtitleDefault')}
      signIn={t('register.login')}
      // Back to the same sign-in: its parameters may hold the units that somebody is about to join.
      onSignIn={() => navigation.popTo('Login', undefined, { merge: true })}
    >
      {loading ? (
        <LoadingState variant="detail" />
      ) : error && isRefusal(error) ? (
        <Notice tone="danger" text={t('register.invalidLink')} />
      ) : error ? (
        <ErrorState error={error} onRetry={reload} />
      ) : (
        <Notice icon="link" text={t('register.needLinkCard')} />
      )}
    </RegisterFrame>
  );
}
