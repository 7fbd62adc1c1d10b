import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';

/** "Reports" is a tab for the administration; for guards the same name leads to the list itself. */
export const AliasRedirect = ({ route }: ScreenProps<'Reports'>) => <Redirect to="ReportsList" params={route.params} />;
