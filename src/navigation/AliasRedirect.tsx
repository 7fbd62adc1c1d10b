import { Redirect } from '@/kit/Redirect';
import type { ScreenProps } from '@/kit/screens';

/** "Reports" is a tab for the administration; for guards the same name leads to the list itself. */
export const AliasRedirect = ({ route }: ScreenProps<'Reports'>) => <Redirect to="ReportsList" params={route.params} />;
