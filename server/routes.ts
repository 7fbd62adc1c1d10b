import type { ClientEvents } from '@/api/liveEvents';
import type { Handler, Listener, OpenRoute } from './domain';
import { fail } from './input';

interface Route {
  verb: string;
  parts: string[];
  run: Handler;
  isOpen: boolean;
}

/** The routes of all domains, and their listeners to what clients say over the real-time channel. */
export function createRoutes() {
  const routes: Route[] = [];
  const names = new Set<string>();
  const listeners = new Map<keyof ClientEvents, Listener>();

  /** `name` is "GET /visits/:id" or "ON chat:join". */
  function add(name: string, answer: Handler | OpenRoute | Listener) {
    if (names.has(name)) throw new Error(`Two domains answer "${name}".`);
    names.add(name);
    const [verb, where] = name.split(' ');
    if (verb === 'ON') return void listeners.set(where as keyof ClientEvents, answer as Listener);
    const isOpen = typeof answer !== 'function';
    routes.push({ verb, parts: where.split('/').slice(1), run: isOpen ? answer.open : (answer as Handler), isOpen });
  }

  /** The route for a path; where several fit, the one whose first differing part is literal. */
  function find(verb: string, where: string) {
    const parts = where.split('/').slice(1).map(decode);
    const fits = routes.filter(
      (route) =>
        route.verb === verb &&
        route.parts.length === parts.length &&
        route.parts.every((part, at) => (part.startsWith(':') ? parts[at] : part === parts[at])),
    );
    const rank = (route: Route) => route.parts.map((part) => (part.startsWith(':') ? '1' : '0')).join('');
    const [route] = fits.sort((a, b) => rank(a).localeCompare(rank(b)));
    if (!route) fail(404, 'Esta dirección no existe.', 'NO_ROUTE');
    const params = route.parts.flatMap((part, at) => (part.startsWith(':') ? [[part.slice(1), parts[at]]] : []));
    return { ...route, params: Object.fromEntries(params) as Record<string, string> };
  }

  return { names, listeners, add, find };
}

function decode(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return fail(400, 'Esta dirección no se entiende.', 'INVALID');
  }
}
