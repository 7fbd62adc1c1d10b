import type { ReactNode } from 'react';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { isRefusal } from '@/kit/loading/asyncDataError';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import { SignedOutScreen } from './SignedOutScreen';
import { useStartOver } from './useStartOver';

interface Props<T> {
  token: string | undefined;
  /** Asks the server what the link stands for. */
  look: (token: string) => Promise<T>;
  title: string;
  /** The message for a link without a token. */
  missing: string;
  /** When the server refuses the link without a message. */
  refused: string;
  /** The form, once the link has proved good. */
  children: (record: T, token: string) => ReactNode;
}

/** A screen that a link opens. When the link is no good, all that is left is to sign in. */
export function LinkScreen<T>({ token, look, title, missing, refused, children }: Props<T>) {
  const { t } = useTranslation('auth');
  const goToLogin = useStartOver();
  const { data, loading, error, reload } = useAsyncData(async () => (await look(token!)) ?? null, [token], {
    enabled: Boolean(token),
    reloadOnFocus: false,
  });
  if (token && data) return children(data, token);

  // Without a token nothing was asked; an answer without a record is a refusal too.
  const wasRefused = !error || isRefusal(error);
  const deadEnd = token ? (error?.said ?? refused) : missing;
  return (
    <SignedOutScreen title={title}>
      {loading ? (
        <LoadingState variant="detail" />
      ) : wasRefused ? (
        <>
          <Notice tone="danger" text={deadEnd} />
          <Button title={t('goLogin')} variant="outline" fullWidth onPress={() => goToLogin()} />
        </>
      ) : (
        <ErrorState error={error} onRetry={reload} />
      )}
    </SignedOutScreen>
  );
}
