import { initI18n } from '@/i18n/i18n';
import type { Namespace, Translate } from '@/i18n/text';

/** The Spanish texts as a screen's `useTranslation(namespace)` gives them, for functions that take its `t`. */
export const textsOf = <N extends Namespace>(namespace: N) =>
  initI18n('es').getFixedT('es', namespace) as unknown as Translate<N>;
