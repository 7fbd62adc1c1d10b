/*
 * Builds the pages for connecting a mailbox. The form has no method, so the browser sends a GET:
 * the callback finds state in its query, with code if the person agrees or error if they cancel.
 */
import { html, page } from '../../domain';
import type { Consent } from './records';

/** Stands in for the mail provider's page that asks for permission to read the mailbox. */
export const consentPage = (emailAddress: string, { state, code }: Consent, callback: string) =>
  page(
    'Acceso al correo del edificio',
    html`<p>Página de prueba, en lugar de la de Google.</p>
      <p>
        Telqa Home pide permiso para <b>leer los correos</b> de <b>${emailAddress}</b>. No podrá enviar ni borrar nada.
      </p>
      <form action="${callback}">
        <input type="hidden" name="state" value="${state}" />
        <button name="code" value="${code}" style="padding: 0.8rem 1.2rem; font: inherit">Permitir</button>
        <button name="error" value="access_denied" style="padding: 0.8rem 1.2rem; font: inherit">Cancelar</button>
      </form>`,
  );

/**
 * Depends on nothing in the request, so it is built once.
 */
export const DEAD_CONSENT = page(
  'Esta solicitud ya no sirve',
  html`<p>Vuelve a la <a href="/correo">bandeja inteligente</a> y conecta el Gmail de nuevo.</p>`,
);
