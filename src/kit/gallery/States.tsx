/*
 * Renders the error, empty, loading and skeleton components with fixed props, so that their looks
 * can be compared without a request. Some examples are written out, others are mapped from a list
 * of kinds or variants. The callbacks are all `nothing`, so pressing a button here has no effect.
 */
import { ScreenContainer } from '../layout/ScreenContainer';
import type { AsyncDataErrorKind } from '../loading/asyncDataError';
import {
  SkeletonAvatar,
  SkeletonChatItem,
  SkeletonPackageItem,
  SkeletonStatsCard,
  SkeletonText,
} from '../loading/Skeleton';
import { ErrorBanner, ErrorState, EmptyState, LoadingState } from '../loading/states';
import { Example } from './Example';
import { nothing } from './fakes';

/**
 * The type rejects a misspelt kind but not a missing one: a kind added to `AsyncDataErrorKind` is
 * only shown once it is listed here.
 */
const KINDS: AsyncDataErrorKind[] = ['network', 'forbidden', 'notFound', 'server', 'unknown'];
/**
 * A function, so that the 24 hours are counted back from the render and not from the module's
 * loading.
 */
const yesterday = () => new Date(Date.now() - 86_400_000);

/**
 * Among the error states, only "server" gets `retrying`, so one of the five shows a retry under
 * way.
 */
export const States = () => (
  <ScreenContainer padded>
    <Example name="ErrorBanner">
      <ErrorBanner onRetry={nothing} lastUpdated={new Date()} />
      <ErrorBanner onRetry={nothing} lastUpdated={yesterday()} error={{ kind: 'server', message: '', cause: null }} />
      <ErrorBanner onRetry={nothing} retrying message="No pudimos cargar los comentarios" />
    </Example>
    <Example name="EmptyState">
      <EmptyState
        icon="users"
        title="Aún no hay visitas"
        message="Cuando anuncies una, aparece aquí."
        actionLabel="Anunciar visita"
        onAction={nothing}
      />
    </Example>
    {KINDS.map((kind) => (
      <Example key={kind} name={`ErrorState: ${kind}`}>
        <ErrorState onRetry={nothing} error={{ kind, message: '', cause: null }} retrying={kind === 'server'} />
      </Example>
    ))}
    {(['list', 'cards', 'detail'] as const).map((variant) => (
      <Example key={variant} name={`LoadingState: ${variant}`}>
        <LoadingState variant={variant} rows={2} />
      </Example>
    ))}
    <Example name="Skeletons">
      <SkeletonAvatar size={64} />
      <SkeletonText lineHeight={12} lastLineWidth="40%" />
      <SkeletonChatItem />
      <SkeletonPackageItem />
      <SkeletonStatsCard />
    </Example>
  </ScreenContainer>
);
