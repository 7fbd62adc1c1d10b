/*
 * Declares the finance screens twice over: `FinanceRoutes` says which params each route takes, and
 * `financeScreens` gives its title, path and component. `Screens<FinanceRoutes>` ties the table to
 * the type, so a new screen needs an entry in both. Components are dynamic imports handed to
 * `lazy`, so a screen can be loaded apart from this table.
 */
import type { Certification } from '@/api/certifications';
import type { Provider } from '@/api/providers';
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` marks a route that takes no params.
 */
export type FinanceRoutes = {
  BillingConfig: undefined;
  MaintenanceFees: undefined;
  PaymentsReceived: undefined;
  PaymentNotices: undefined;
  Certifications: undefined;
  /** The record from the list, or `isNew` for an empty form. */
  CertificationEdit: { certification?: Certification; isNew?: boolean };
  Providers: undefined;
  /** The record from the list, or `isNew` for an empty form. */
  ProviderEdit: { provider?: Provider; isNew?: boolean };
  AccountStatements: undefined;
  /**
   * Only the id travels, and the path 'estados-de-cuenta/:statementId' can supply it. The edit
   * routes take a whole record instead, which a path can't hold.
   */
  AccountStatementDetail: { statementId: string };
  MyAccountStatement: undefined;
  FinancialStatements: undefined;
  FinancialStatementDetail: { statementId: string };
  /**
   * Both the params and the id may be absent, to go with `:statementId?` in the path:
   * 'informe-financiero' opens without an id, and 'informe-financiero/abc' gives 'abc'.
   */
  FinancialReport: { statementId?: string } | undefined;
};

/**
 * Three screens have no `path`: the two edit forms and `FinancialStatementDetail`. A param named
 * in a path must have the same name in `FinanceRoutes`, or the screen would look for it in vain.
 */
export const financeScreens: Screens<FinanceRoutes> = {
  BillingConfig: {
    title: 'billingConfig',
    path: 'cuotas/configuracion',
    component: lazy(() => import('./fees/BillingConfigScreen')),
  },
  MaintenanceFees: {
    title: 'maintenanceFees',
    path: 'cuotas',
    component: lazy(() => import('./fees/MaintenanceFeesScreen')),
  },
  PaymentsReceived: {
    title: 'paymentsReceived',
    path: 'pagos-recibidos',
    component: lazy(() => import('./payments/PaymentsReceivedScreen')),
  },
  PaymentNotices: {
    title: 'paymentNotices',
    path: 'pagos',
    component: lazy(() => import('./payments/PaymentNoticesScreen')),
  },
  Certifications: {
    title: 'certifications',
    path: 'certificaciones',
    component: lazy(() => import('./certifications/CertificationsScreen')),
  },
  CertificationEdit: {
    title: 'certificationEdit',
    component: lazy(() => import('./certifications/CertificationEditScreen')),
  },
  Providers: {
    title: 'providers',
    path: 'proveedores',
    component: lazy(() => import('./providers/ProvidersScreen')),
  },
  ProviderEdit: {
    // The title depends on the params, so it is worked out from the route: `isNew` gives
    // 'titleNew', and anything else, undefined included, gives 'titleEdit'. This is no component,
    // so it calls `text` where a component would use the `useTranslation` hook.
    options: ({ route }) => ({
      title: text(`adminOps:providers.edit.${route.params.isNew ? 'titleNew' : 'titleEdit'}`),
    }),
    component: lazy(() => import('./providers/ProviderEditScreen')),
  },
  AccountStatements: {
    title: 'accountStatements',
    path: 'estados-de-cuenta',
    component: lazy(() => import('./accountStatements/AccountStatementsScreen')),
  },
  AccountStatementDetail: {
    title: 'accountStatementDetail',
    path: 'estados-de-cuenta/:statementId',
    component: lazy(() => import('./accountStatements/AccountStatementDetailScreen')),
  },
  MyAccountStatement: {
    title: 'myAccountStatement',
    path: 'mi-estado-de-cuenta',
    component: lazy(() => import('./accountStatements/MyAccountStatementScreen')),
  },
  FinancialStatements: {
    title: 'financialStatements',
    path: 'estados-financieros',
    component: lazy(() => import('./financialStatements/FinancialStatementsScreen')),
  },
  FinancialStatementDetail: {
    title: 'financialStatementDetail',
    component: lazy(() => import('./financialStatements/FinancialStatementDetailScreen')),
  },
  FinancialReport: {
    title: 'financialReport',
    path: 'informe-financiero/:statementId?',
    component: lazy(() => import('./financialStatements/FinancialReportScreen')),
  },
};
