/*
 * Maps each of the assistant's routes to its path, its title and a screen that is imported lazily.
 */
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` means that a route takes no parameters. `Screens<AssistantRoutes>` ties the table
 * below to these names.
 */
export type AssistantRoutes = {
  AIAssistant: undefined;
  AIDocuments: undefined;
  AIQuestions: undefined;
  Correo: undefined;
};

export const assistantScreens: Screens<AssistantRoutes> = {
  AIAssistant: {
    path: 'asistente',
    component: lazy(() => import('./conversation/AIAssistantScreen')),
    // A function, so the title is looked up when the options are asked for and not when this
    // module loads.
    options: () => ({ title: text('ai:header.title'), headerShown: false }), // it renders a header of its own
  },
  AIDocuments: {
    title: 'aiDocuments',
    path: 'documentos-ia',
    component: lazy(() => import('./documents/AIDocumentsScreen')),
  },
  AIQuestions: {
    title: 'aiQuestions',
    path: 'consultas-ia',
    component: lazy(() => import('./questions/AIQuestionsScreen')),
  },
  Correo: { title: 'mailInbox', path: 'correo', component: lazy(() => import('./mail/MailInboxScreen')) },
};
