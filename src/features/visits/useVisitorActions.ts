/*
 * Builds the actions on a frequent visitor, each tying a server call to its texts and to what
 * follows a success. Deactivating and deleting carry a question for the user, reactivating does
 * not. A changed pass is reported through `onChange` and a deleted one through `onRemove`, so the
 * caller has to update its own copy of the visitor.
 */
import { frequentVisitorsAPI, type FrequentVisitor } from '@/api/frequentVisitors';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';

interface Options {
  /** Called with the visitor's changed fields. */
  onChange: (fields: Partial<FrequentVisitor>) => unknown;
  onRemove: () => void;
}

/** Deactivates, reactivates and deletes a frequent visitor. The list and the pass's page have texts of their own. */
export function useVisitorActions(texts: 'freqVisitors' | 'freqVisitorDetail', { onChange, onRemove }: Options) {
  const { t } = useTranslation('owner');
  // Keyed by visitor, so that in a list one that is being handled can be told from the others.
  const busyKey = ({ _id }: FrequentVisitor) => _id;

  const deactivate = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.deactivate(_id), {
    busyKey,
    ask: ({ name }) => ({
      title: t(`${texts}.deactivateTitle`),
      message: t(`${texts}.deactivateConfirm`, { name }),
      confirmText: t(`${texts}.deactivate`),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t(`${texts}.deactivatedSuccess`),
    failure: t(`${texts}.deactivateError`),
    done: () => onChange({ isActive: false }),
  });
  const reactivate = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.update(_id, { isActive: true }), {
    busyKey,
    repeatable: true,
    about: ({ name }) => name,
    success: t(`${texts}.reactivatedSuccess`),
    failure: t(`${texts}.reactivateError`),
    // `isActive` stands last, so it is reported as true even if the answer has no visitor in it or
    // one with an older value.
    done: (answer) => onChange({ ...answer.frequentVisitor, isActive: true }),
  });
  const remove = useAction(({ _id }: FrequentVisitor) => frequentVisitorsAPI.remove(_id), {
    busyKey,
    ask: ({ name }) => ({
      title: t(`${texts}.deleteTitle`),
      message: t(`${texts}.deleteConfirm`, { name }),
      confirmText: t(`${texts}.delete`),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t(`${texts}.deletedSuccess`),
    failure: t(`${texts}.deleteError`),
    whenInFront: onRemove,
  });
  return { deactivate, reactivate, remove };
}
