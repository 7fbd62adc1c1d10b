/*
 * Serves the routes by which an owner hands a unit's vote to another owner or to an outsider, and
 * by which managers decide on it. A proxy is stored as PENDING, a manager then moves it to
 * APPROVED or REJECTED, and its giver can withdraw it unless it is approved. The options route and
 * the giving route share the same helpers for active proxies and limits, so what is offered agrees
 * with what is accepted. Approval changes the stored row first and calls `settle` last, because
 * votes and attendance depend on approved proxies.
 */
import type { Proxy, ProxyOptions } from '@/api/assembly';
import {
  email,
  doorOf,
  fail,
  fullName,
  isManager,
  MANAGERS,
  need,
  oneOf,
  onlyRole,
  optional,
  text,
  unitLabel,
  type Call,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { ownersIn, standingsIn, stands } from './owners';
import { assemblyTable, isOver, proxyTable, type StoredAssembly, type StoredProxy } from './records';

/**
 * Both a parsed request and a stored proxy fit this type, which lets `whoIs` compare a new
 * delegate with those already on record.
 */
type Delegate = Pick<StoredProxy, 'type' | 'delegateUserId' | 'delegateName' | 'delegateEmail' | 'delegateDocumentId'>;

/** Identifies a proxy's delegate: by user id, or by identity number without dashes and blanks. */
const whoIs = ({ type, delegateUserId, delegateDocumentId = '' }: Delegate) =>
  type === 'INTERNAL' ? delegateUserId : delegateDocumentId.replace(/[\s.-]/g, '').toUpperCase();

/**
 * Proxies: owners let somebody else vote for their unit, once the administration has approved it. `settle` then updates
 * votes and attendance.
 */
export function proxies(
  { store, embed, notify, uploads }: Tools,
  settle: (assembly: StoredAssembly, proxy: StoredProxy) => void,
): Routes {
  const assemblies = store.table(assemblyTable);
  const proxies = store.table(proxyTable);

  // Pending proxies count as active too, so a unit can't be given a second time while the first
  // proxy awaits its review. The owners are read once and passed to `stands` for the whole search.
  const activeIn = ({ _id, propertyId }: StoredAssembly) => {
    const owners = ownersIn(store, propertyId);
    return proxies.where((each) => each.assemblyId === _id && each.status !== 'REJECTED' && stands(owners, each));
  };
  // A limit of 0 or none at all means unlimited. With a limit of 2, outsiders recorded as 8-123-45
  // and 8 123 45 are the same person, 812345, so a third proxy for 8.123.45 is refused, since 2 >=
  // 2.
  const isAtLimit = ({ rules }: StoredAssembly, active: StoredProxy[], delegate: Delegate) => {
    const most = rules.maxProxiesPerPerson;
    return !!most && active.filter((each) => whoIs(each) === whoIs(delegate)).length >= most;
  };
  // Whoever doesn't have the role OWNER gets an empty list, which ends the options early and
  // refuses the giving of a proxy.
  const ownUnits = (user: Me) =>
    user.role === 'OWNER' ? ownersIn(store, user.propertyId).filter(({ userId }) => userId === user._id) : [];
  const needOpen = (assembly: StoredAssembly) => {
    if (isOver(assembly)) fail(409, 'La asamblea ya terminó.', 'WRONG_STATUS');
    if (!assembly.rules.allowProxies) fail(409, 'Esta asamblea no admite poderes.', 'NO_PROXIES');
  };
  // Outsiders pass, since they have no account to look up.
  const needOwner = (assembly: StoredAssembly, { type, delegateUserId }: Delegate) => {
    const isOwner = ownersIn(store, assembly.propertyId).some(({ userId }) => userId === delegateUserId);
    if (type === 'INTERNAL' && !isOwner) fail(409, 'El delegado no es propietario en el edificio.', 'NO_OWNER');
  };

  /** Whoever can review proxies, which an owner's seat on the board isn't enough for. */
  const managersOf = ({ propertyId }: StoredAssembly) =>
    store.places.of(propertyId).flatMap((place) => (isManager(place) ? place.userId : []));
  const tell = (user: string | string[], title: string, about: string, assembly: StoredAssembly) =>
    notify(
      { user, property: assembly.propertyId },
      { type: 'PROXY', title, message: `${about} · ${assembly.title}`, preference: 'assemblies' },
    );

  // Takes over just the fields that belong to the type, so a name or document sent along with an
  // INTERNAL proxy isn't stored.
  const delegateOf = ({ user, body }: Call, { rules }: StoredAssembly): Delegate => {
    const type = oneOf(body.type, ['INTERNAL', 'EXTERNAL'] as const, 'tipo de poder');
    if (type === 'INTERNAL') {
      const delegateUserId = text(body.delegateUserId, 'delegado');
      if (delegateUserId === user._id) fail(400, 'Elige a otra persona: tu voto ya es tuyo.', 'INVALID');
      return { type, delegateUserId };
    }
    if (!rules.allowExternalProxies) {
      fail(409, 'Esta asamblea solo admite poderes a otro propietario del edificio.', 'NO_EXTERNAL');
    }
    return {
      type,
      delegateName: text(body.delegateName, 'nombre del delegado', 200),
      delegateEmail: optional(body.delegateEmail, email),
      delegateDocumentId: text(body.delegateDocumentId, 'cédula o documento', 60),
    };
  };

  return {
    'GET /assemblies/:id/proxy-options': ({ user, params }): ProxyOptions => {
      const assembly = assemblies.need(params.id, user);
      const { allowProxies, allowExternalProxies, maxProxiesPerPerson } = assembly.rules;
      const rules = { allowProxies, allowExternalProxies, maxProxiesPerPerson };
      const own = ownUnits(user);
      if (!own.length) return { rules, units: [], delegates: [] };

      const standingOf = standingsIn(store, user.propertyId);
      const active = activeIn(assembly);
      // Includes units whose proxy is still pending, so `hasActiveProxy` is true before any
      // approval.
      const given = new Set(active.map(({ grantorUnitId }) => grantorUnitId));
      // An owner of several units has a row for each of them; the grouping below turns these into
      // one delegate with a list of doors.
      const others = ownersIn(store, user.propertyId).filter(({ userId }) => userId !== user._id);
      return {
        rules,
        units: own.map(({ unitId }) => {
          const { aliquotValue: aliquot, unitIsUpToDate: isUpToDate } = standingOf(unitId);
          return { ...store.units.get(unitId)!, hasActiveProxy: given.has(unitId), isUpToDate, aliquot };
        }),
        delegates: [...Map.groupBy(others, ({ userId }) => userId)]
          .map(([_id, held]) => {
            const { firstName, lastName } = store.people.get(_id)!;
            const units = held.map(({ unitId }) => doorOf(store.units.get(unitId)!));
            const atLimit = isAtLimit(assembly, active, { type: 'INTERNAL', delegateUserId: _id });
            return { _id, firstName, lastName, units, atLimit };
          })
          .sort((one, other) => fullName(one).localeCompare(fullName(other), 'es')),
      };
    },

    /** Once approved, all owners see a proxy, but only its giver and the managers see its papers. */
    'GET /assemblies/:id/proxies': ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      const standingOf = standingsIn(store, assembly.propertyId);
      const show = (proxy: StoredProxy) => {
        // Takes out the two internal ids for good, and the three private fields until `isWhole`
        // puts them back. A new private field on a stored proxy has to be named here too, or
        // `known` will show it to other owners.
        const { propertyId, assemblyId, delegateEmail, delegateDocumentId, documentUrl, ...known } = proxy;
        const isWhole = isManager(user) || proxy.grantorUserId === user._id;
        const { aliquotValue, unitIsUpToDate } = standingOf(proxy.grantorUnitId);
        return {
          ...embed(known, 'grantorUserId', 'grantorUnitId', 'delegateUserId'),
          aliquotValue,
          ...(isWhole && { delegateEmail, delegateDocumentId, documentUrl, unitIsUpToDate }),
        } as Proxy;
      };
      // An internal delegate who isn't a manager sees the proxy only after its approval, like the
      // other owners.
      const isSeen = ({ status, grantorUserId }: StoredProxy) =>
        isManager(user) || grantorUserId === user._id || (user.role === 'OWNER' && status === 'APPROVED');
      // Doesn't go through `activeIn`, so rejected proxies stay in the list for their giver and
      // the managers.
      const all = proxies.where(({ assemblyId }) => assemblyId === assembly._id);
      return { proxies: all.filter(isSeen).map(show) };
    },

    'POST /assemblies/:id/proxies': (call) => {
      const { user, params, body, file } = call;
      const assembly = assemblies.need(params.id, user);
      const grantorUnitId = text(body.unitId, 'unidad');
      need(
        ownUnits(user).some(({ unitId }) => unitId === grantorUnitId),
        'Solo puedes delegar el voto de una unidad tuya.',
      );
      needOpen(assembly);
      const delegate = delegateOf(call, assembly);
      const active = activeIn(assembly);
      const former = active.find((each) => each.grantorUnitId === grantorUnitId);
      // Sending the same proxy again succeeds quietly, but another delegate, or a co-owner of the
      // unit, gets a conflict. This must come before the limit check: the former proxy counts
      // there itself, so with a limit of 1 a mere repetition would be refused.
      if (former) {
        const isSame = former.grantorUserId === user._id && whoIs(former) === whoIs(delegate);
        return isSame ? undefined : fail(409, 'Esa unidad ya tiene un poder en esta asamblea.', 'HAS_PROXY');
      }
      needOwner(assembly, delegate);
      if (isAtLimit(assembly, active, delegate)) {
        fail(409, 'Esa persona ya tiene el máximo de poderes en esta asamblea.', 'AT_LIMIT');
      }
      proxies.add({
        propertyId: assembly.propertyId,
        assemblyId: assembly._id,
        grantorUserId: user._id,
        grantorUnitId,
        status: 'PENDING',
        ...delegate,
        documentUrl: file('document', 'image', 'pdf', 'word')?.url,
      });
      tell(managersOf(assembly), 'Poder por revisar', unitLabel(store.units.get(grantorUnitId)), assembly);
    },

    /** A decision is final: after one, the other is refused. */
    'PATCH /assemblies/:id/proxies/:proxyId/review': onlyRole(MANAGERS, ({ user, params, body }) => {
      const assembly = assemblies.need(params.id, user);
      const status = oneOf(body.status, ['APPROVED', 'REJECTED'] as const, 'estado');
      const proxy = proxies.get(params.proxyId);
      // An unknown id gives undefined, which differs from the assembly's id as well, so this one
      // check covers both a revoked proxy and one from another assembly.
      if (proxy?.assemblyId !== assembly._id) fail(404, 'El propietario ya revocó este poder.', 'NOT_FOUND');
      // Repeating a decision ends here, without a second round of notices or another `settle`, and
      // even when the assembly is over by now.
      if (proxy.status === status) return;
      if (proxy.status !== 'PENDING') fail(409, 'Este poder ya fue revisado.', 'REVIEWED');
      needOpen(assembly);
      // Checked again because the delegate may have stopped being an owner since the proxy was
      // given. A rejection needs no such check.
      if (status === 'APPROVED') needOwner(assembly, proxy);
      // Changes the stored row in place. It has to happen before `settle`, as the roll counts
      // approved proxies only.
      proxy.status = status;
      const { grantorUserId, grantorUnitId, delegateUserId, delegateName } = proxy;
      const unit = unitLabel(store.units.get(grantorUnitId));
      if (status === 'REJECTED') {
        tell(grantorUserId, 'Poder rechazado', unit, assembly);
        return;
      }
      // An outsider has no user id, so nobody is found and the owner is asked to cast the vote for
      // them.
      const neighbor = store.people.get(delegateUserId);
      if (neighbor) {
        tell(grantorUserId, 'Poder aprobado', `${fullName(neighbor)} votará por ${unit}`, assembly);
        tell(neighbor._id, 'Te dieron un poder', `Votarás por ${unit}`, assembly);
      } else {
        const how = `${delegateName} votará por ${unit} desde tu cuenta: marca tú su voto en la app`;
        tell(grantorUserId, 'Poder aprobado', how, assembly);
      }
      // Not reached by a rejection: a pending proxy had no effect on votes or attendance that
      // would need an update.
      settle(assembly, proxy);
    }),

    'DELETE /assemblies/:id/proxies/:proxyId': ({ user, params }) => {
      const proxy = proxies.get(params.proxyId);
      if (!proxy) return; // the same call came before
      need(proxy.grantorUserId === user._id);
      // Pending and rejected proxies can be withdrawn, but an approved one has already changed who
      // votes for the unit.
      if (proxy.status === 'APPROVED') fail(409, 'La administración ya aprobó este poder.', 'REVIEWED');
      proxies.remove(proxy);
      uploads.remove(proxy.documentUrl);
    },
  };
}
