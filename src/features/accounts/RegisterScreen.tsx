import { authAPI } from '../../api/auth';
import { useTranslation } from '../../i18n/text';
import type { ScreenProps } from '../../kit/screens';
import { ErrorState, LoadingState } from '../../kit/states';
import { useAsyncData } from '../../kit/useAsyncData';
import { NoteCard } from './NoteCard';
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

  const refused = error?.status !== undefined && error.status < 500;
  return (
    <RegisterFrame
      subtitle={t('register.subtitleDefault')}
      signIn={t('register.login')}
      onSignIn={() => navigation.popTo('Login')}
    >
      {loading ? (
        <LoadingState variant="detail" style={{ padding: 0 }} />
      ) : refused ? (
        <NoteCard icon="info" text={t('register.invalidLink')} danger />
      ) : error ? (
        <ErrorState error={error} onRetry={reload} />
      ) : (
        <NoteCard icon="link" text={t('register.needLinkCard')} />
      )}
    </RegisterFrame>
  );
}
