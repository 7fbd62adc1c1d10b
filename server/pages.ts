/** A response other than JSON. */
export class Raw {
  constructor(
    readonly type: string,
    readonly content: string,
  ) {}
}

/** Redirects the browser: `return new Redirect('/correo')`. */
export class Redirect {
  constructor(readonly to: string) {}
}

class Html {
  constructor(readonly text: string) {}
}
type Part = string | number | null | undefined | Html | readonly Part[];

function escaped(part: Part): string {
  if (part instanceof Html) return part.text;
  if (typeof part === 'object' && part) return part.map(escaped).join('');
  return String(part ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** A piece of a page: html`<h1>${name}</h1>`. What is put in is shown as the text it is, unless it is `html` itself. */
export const html = (texts: TemplateStringsArray, ...parts: Part[]) =>
  new Html(String.raw({ raw: texts }, ...parts.map(escaped)));

/** A page for people outside the app: `return page('Política de Privacidad', html`<p>…</p>`)`. */
export const page = (title: string, content: Html) =>
  new Raw(
    'text/html',
    html`<!doctype html>
      <html lang="es">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>${title}</title>
        <body
          style="max-width: 40rem; margin: 3rem auto; padding: 0 1rem; font: 1rem/1.6 sans-serif; overflow-wrap: anywhere"
        >
          <h1>${title}</h1>
          ${content}
        </body>
      </html>`.text,
  );
