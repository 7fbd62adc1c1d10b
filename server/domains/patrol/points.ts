/*
 * Holds the control points and patrol routes of a property and lets its administrators edit them.
 * A route refers to its points by id, so creating or changing one checks these ids against the
 * active points, and deleting a point takes its id out of the property's routes. Deleted rows stay
 * in both tables with `isActive` false, which is why lists filter on it and edits test it. Rounds
 * take copies of the points through `asExpected`, so later edits don't alter them.
 */
import { UserRole } from '@/api/enums';
import type { ControlPoint, PatrolRoute } from '@/api/patrol';
import { picture } from '../../demo';
import { anyText, changes, fail, flag, list, oneOf, only, table, text, type Stored, type Tools } from '../../domain';
import { newPointCode } from '../../passes';
import { activityTable } from '../adminActivity/activities';

interface Kept {
  propertyId: string;
  /** False once it is deleted. The record stays, since older rounds refer to it. */
  isActive: boolean;
}
type StoredPoint = ControlPoint & Kept;
type StoredRoute = Stored<PatrolRoute> & Kept;

const pool = () =>
  picture(320, 240, (x, y) => {
    if (y < 0.4) return y < 0.34 ? [168, 204, 232] : [214, 206, 190];
    // The inner sine bends the stripes along the height, and the threshold of 0.8 leaves thin
    // bright ripples on darker water.
    return Math.sin(x * 24 + Math.sin(y * 40) * 2) > 0.8 ? [170, 226, 238] : [62, 164, 196];
  });

export const pointTable = table<StoredPoint>(({ building, uploads }) => {
  const point = (name: string, location: string, description: string, more: Partial<StoredPoint> = {}) => ({
    name,
    location,
    description,
    qrCode: newPointCode(),
    propertyId: building._id,
    isActive: true,
    ...more,
  });
  return [
    point('Portón principal', 'Planta baja, entrada', 'Revisar que el portón cierre y que la cámara tenga luz.'),
    point('Sala de bombas', 'Sótano 1', 'Leer la presión y buscar fugas.'),
    point('Estacionamientos', 'Sótano 2', 'Luces encendidas, ningún auto con la puerta abierta.'),
    point('Planta eléctrica', 'Sótano 1, junto a la rampa', 'Nivel de diésel sobre la mitad.'),
    point('Piscina', 'Piso 1, terraza', 'Reja con llave después de las 10 p. m.', {
      imageUrl: uploads.keep(pool, 'piscina.png').url,
    }),
    point('Azotea torre A', 'Torre A, piso 6', 'Puerta cerrada y luz de obstáculo encendida.'),
    point('Azotea torre B', 'Torre B, piso 6', 'Puerta cerrada y luz de obstáculo encendida.'),
    point('Salida a la calle 48', 'Planta baja, atrás', ''),
    point('Garita vieja', 'Planta baja', '', { isActive: false }),
  ];
});

/**
 * Stops are found by the names in `pointTable`. Renaming a point there without changing it here
 * makes the lookup fail and stops the demo from loading.
 */
export const routeTable = table<StoredRoute>(({ building, store }) => {
  const points = store.table(pointTable);
  // The order of `stops` is the order of the walk. The events of the demo rounds refer to
  // positions in it, so reordering moves their findings to other places.
  const route = (name: string, description: string, assignedRoles: UserRole[], stops: string[]) => ({
    name,
    description,
    assignedRoles,
    controlPoints: stops.map((stop) => points.find((point) => point.name === stop)!._id),
    propertyId: building._id,
    isActive: true,
  });
  return [
    route(
      'Ronda nocturna',
      'Cada dos horas, de 10 p. m. a 6 a. m.',
      ['SECURITY'],
      ['Portón principal', 'Piscina', 'Azotea torre A', 'Azotea torre B', 'Estacionamientos', 'Salida a la calle 48'],
    ),
    route('Apertura', '', ['ADMIN', 'SECURITY'], ['Portón principal', 'Piscina', 'Salida a la calle 48']),
    route('Revisión de equipos', 'Los lunes', ['ADMIN'], ['Sala de bombas', 'Planta eléctrica']),
  ];
});

/** A control point as a round stores it, with what is to be checked there. */
export const asExpected = ({ _id, name, location, description, qrCode, photoPrompt }: StoredPoint): ControlPoint => ({
  _id,
  name,
  location,
  qrCode,
  photoPrompt,
  verificationDescription: description,
});

/**
 * These three readers take the raw value alone, so that they serve both for direct calls when
 * adding and as the field readers that `changes` expects when editing.
 */
const name = (value: unknown) => text(value, 'nombre', 200);
const location = (value: unknown) => anyText(value, 'ubicación', 200);
const description = (value: unknown) => anyText(value, 'descripción');

/** The routes with which the administration sets up control points and patrol routes. */
export function patrolPoints({ store }: Tools) {
  const points = store.table(pointTable);
  const routes = store.table(routeTable);

  // Takes the property first and returns a reader for the sent value, since `changes` has no way
  // to pass the property along.
  const stopsOf =
    (propertyId: string) =>
    (sent: unknown): string[] => {
      const ids = list(sent, text, 'puntos');
      // Has to be checked separately, because `every` below would accept an empty list.
      if (!ids.length) fail(400, 'La ruta necesita al menos un punto.', 'NO_POINTS');
      // A point counts when it belongs to the property and isn't deleted. A single id that fails
      // refuses the whole list, so a route is never stored with part of what was sent.
      const isThere = (id: string) => points.of(propertyId).some((point) => point._id === id && point.isActive);
      return ids.every(isThere) ? ids : fail(409, 'Uno de los puntos ya no existe. Elige de nuevo.', 'POINT_GONE');
    };
  // Residents and other roles can't be assigned a route: just these two values are accepted.
  const rolesOf = (sent: unknown) =>
    list(sent, (role) => oneOf(role, [UserRole.ADMIN, UserRole.SECURITY], 'para quién es'));

  return {
    'GET /patrol/control-points': only(['ADMIN'], ({ user, query }) => ({
      controlPoints: points.of(user.propertyId).filter(({ isActive }) => isActive || flag(query.includeInactive)),
    })),
    'POST /patrol/control-points': only(['ADMIN'], ({ user, body, file }) => ({
      controlPoint: points.add({
        name: name(body.name),
        location: location(body.location),
        description: description(body.description),
        imageUrl: file('image', 'image')?.url,
        qrCode: newPointCode(),
        propertyId: user.propertyId,
        isActive: true,
      }),
    })),
    'PATCH /patrol/control-points/:id': only(['ADMIN'], ({ user, params, body, file }) => {
      const point = points.need(params.id, user);
      // `need` still finds deleted points, as their rows remain, so an edit has to be refused
      // here.
      if (!point.isActive) fail(409, 'Este punto ya fue eliminado.', 'POINT_GONE');
      const edited = changes<StoredPoint>(body, { name, location, description });
      return { controlPoint: points.change(point, { ...edited, imageUrl: file('image', 'image')?.url }) };
    }),
    'DELETE /patrol/control-points/:id': only(['ADMIN'], ({ user, params }) => {
      // There is no test of `isActive`: deleting again, after a lost answer, changes nothing more
      // and succeeds.
      const point = points.need(params.id, user);
      points.change(point, { isActive: false });
      // Without this, a route would keep an id that `stopsOf` refuses, and sending its unchanged
      // stops back in an edit would fail with POINT_GONE.
      for (const route of routes.of(point.propertyId)) {
        route.controlPoints = route.controlPoints.filter((id) => id !== point._id);
      }
    }),

    'GET /patrol/routes': only(['ADMIN'], ({ user }) => ({
      routes: routes.of(user.propertyId).filter(({ isActive }) => isActive),
    })),
    'POST /patrol/routes': only(['ADMIN'], ({ user, body }) => {
      // The fields are read while the object is being built, so invalid input throws before a
      // route or a journal entry exists.
      const route = routes.add({
        name: name(body.name),
        description: description(body.description),
        controlPoints: stopsOf(user.propertyId)(body.controlPoints),
        assignedRoles: rolesOf(body.assignedRoles),
        propertyId: user.propertyId,
        isActive: true,
      });
      // Puts the new route in the administration's journal. The name is copied, so the entry still
      // shows it after the route is renamed.
      store.table(activityTable).add({
        propertyId: user.propertyId,
        type: 'PATROL_ROUTE_CREATED',
        actorId: user._id,
        meta: { name: route.name },
      });
      return { route };
    }),
    'PATCH /patrol/routes/:id': only(['ADMIN'], ({ user, params, body }) => {
      const route = routes.need(params.id, user);
      if (!route.isActive) fail(409, 'Esta ruta ya fue eliminada.', 'ROUTE_GONE');
      // Stops are checked against the property of the route itself. The readers listed here are
      // the full set of editable fields.
      const edited = changes<StoredRoute>(body, {
        name,
        description,
        controlPoints: stopsOf(route.propertyId),
        assignedRoles: rolesOf,
      });
      return { route: routes.change(route, edited) };
    }),
    'DELETE /patrol/routes/:id': only(['ADMIN'], ({ user, params }) => {
      // Marks the row instead of removing it, and like the deletion of a point it can be repeated.
      routes.change(routes.need(params.id, user), { isActive: false });
    }),
  };
}
