/*
 * Tracks parcels that reception holds for the units of a building, from arrival to hand-over.
 * Registering one stores a row with a fresh pickup code and then notifies its audience; delivering
 * it changes that same row and notifies again. Each answer passes through `show`, which decides
 * per viewer whether the pickup code goes along. Whether a parcel belongs to a viewer is settled
 * by `isTheirs`, which governs both a resident's access and the sight of that code.
 */
import { PackageStatus } from '@/api/enums';
import type { Package } from '@/api/packages';
import { picture, type Demo } from '../demo';
import {
  anyText,
  domain,
  fail,
  fullName,
  HOUR,
  list,
  need,
  newest,
  oneOf,
  only,
  optional,
  table,
  text,
  type Me,
  type New,
  type Stored,
} from '../domain';
import { newPickupCode } from '../passes';
import { unitMembers } from './units';

/**
 * The server's own view of a parcel. `toldIds` is for working out the audience and access, and
 * `show` takes it off before a parcel is sent.
 */
type StoredPackage = Stored<Package> & {
  propertyId: string;
  qrToken: string;
  /** The people of the unit who are notified; everybody when empty. */
  toldIds?: string[];
};

/**
 * Ages are given in hours before the demo's clock rather than as dates, so the list looks recent
 * whenever the demo starts.
 */
export const packageTable = table<StoredPackage>((demo) => {
  const { building, people, units, clock } = demo;
  // `more` is spread last so that a row can replace a default, such as another guard in
  // `receivedBy` or the status PENDING. An age of 0.4 hours puts the arrival 24 minutes ago.
  const parcel = (unit: string, senderName: string, hoursAgo: number, more: Partial<StoredPackage> = {}) => ({
    status: 'NOTIFIED' as const,
    senderName,
    unitId: units[unit]._id,
    qrToken: newPickupCode(),
    receivedBy: people.guard._id,
    receivedAt: clock.iso(-hoursAgo * HOUR),
    propertyId: building._id,
    ...more,
  });
  // `hoursAgo` counts back from now, not from the arrival, so it has to be smaller than the
  // parcel's own age: 98 and 90 mean that it waited 8 hours.
  const delivered = (hoursAgo: number, to: Partial<StoredPackage>) => ({
    status: 'DELIVERED' as const,
    deliveredAt: clock.iso(-hoursAgo * HOUR),
    ...to,
  });
  const { resident, owner, neighbor, director, guard2 } = people;
  return [
    parcel('A-5B', 'Librería Central', 0.4, {
      description: 'Caja mediana',
      trackingNumber: 'LC-20718',
      photoUrl: photo(demo),
    }),
    parcel('A-5A', 'Farmacia del Parque', 3, { notes: 'Mantener en frío', recipientId: neighbor._id }),
    parcel('B-4D', 'Tribunal Electoral', 20, { description: 'Sobre manila', receivedBy: guard2._id }),
    parcel('A-2D', 'Courier del Istmo', 29, {
      description: 'Dos cajas pequeñas',
      trackingNumber: 'PTY-55120934',
      carrier: 'Courier del Istmo',
    }),
    parcel('B-3C', 'Óptica Bella Vista', 46, { status: 'PENDING' }),
    parcel('A-3A', 'Floristería Orquídea', 30, {
      description: 'Arreglo de flores',
      recipientId: director._id,
      ...delivered(26, { deliveredTo: director._id }),
    }),
    parcel('A-5B', 'Ferretería Bolívar', 98, delivered(90, { deliveredTo: resident._id })),
    parcel('A-5B', 'Mercado Agrícola', 120, {
      recipientId: owner._id,
      ...delivered(117, { deliveredToName: 'Delia Ortega (empleada doméstica)' }),
    }),
  ];
});

/** A photo of a taped cardboard box. */
function photo({ uploads }: Demo): string {
  // Handed to `keep` as a function, so nothing is drawn at this point.
  const draw = () =>
    picture(480, 360, (x, y) => {
      // The bounds are fractions of the picture's size: at 480 by 360 the box covers 96 to 384
      // across and 90 to 306 down.
      const isBox = x > 0.2 && x < 0.8 && y > 0.25 && y < 0.85;
      if (!isBox) return y > 0.7 ? [94, 74, 58] : [206, 202, 194];
      // Tested before the shading by height, so that the strip of tape runs unbroken over the lid
      // and the front.
      if (x > 0.46 && x < 0.54) return [222, 196, 150];
      return y < 0.4 ? [196, 152, 102] : [176, 132, 84];
    });
  return uploads.keep(draw, 'paquete.png').url;
}

export const packages = domain(({ store, clock, embed, notify }) => {
  const parcels = store.table(packageTable);
  const NOT_FOUND = 'No se encontró el paquete.';

  // `recipientId` is filled for a single addressee, so several addressees are recognised through
  // `toldIds`. Rows without that list, like the demo's, give false here instead of undefined.
  const isAddressed = ({ recipientId, toldIds }: StoredPackage, id: string) =>
    recipientId === id || !!toldIds?.includes(id);
  /** Packages that came to their unit since they live there, and those addressed to them, wherever they live now. */
  const isTheirs = (parcel: StoredPackage, user: Me) =>
    isAddressed(parcel, user._id) || user.hadUnit(parcel.unitId, parcel.receivedAt);
  // `qrToken` has to come after the spread of the parcel, since it overrides the stored code with
  // undefined for viewers whose parcel it isn't.
  const show = ({ toldIds, ...parcel }: StoredPackage, user: Me) => {
    // When nobody is found, the spread below adds nothing and `recipientId` stays as `embed` left
    // it. Otherwise the phone is added from the full record, as reception may have to call.
    const recipient = store.people.named(parcel.recipientId);
    return {
      ...embed(parcel, 'unitId', 'receivedBy', 'deliveredTo'),
      ...(recipient && { recipientId: { ...recipient, phone: store.people.get(recipient._id)?.phone } }),
      // Whoever shows this code gets the package, so guards don't see it.
      qrToken: isTheirs(parcel, user) ? parcel.qrToken : undefined,
    };
  };
  // The caller passes rows that the user may see; this narrows them by status and sorts them,
  // newest arrival first. Without a status nothing is filtered out.
  const listed = (shown: StoredPackage[], status: unknown, user: Me) => {
    // Inside this function the name hides the imported `only`, which restricts a route to roles.
    const only = optional(status, oneOf, PackageStatus, 'estado');
    const rows = shown.filter((parcel) => !only || parcel.status === only);
    return { packages: newest(rows, 'receivedAt').map((parcel) => show(parcel, user)) };
  };
  /** Leaves out whoever has since left the building, or moved in after the package came. */
  const audienceOf = ({ toldIds, unitId, receivedAt, propertyId }: StoredPackage) => ({
    user: toldIds?.length ? toldIds : store.membersOf(unitId, receivedAt).map(({ _id }) => _id),
    property: propertyId,
  });
  // The parcel must already be stored, since the notification carries its `_id`. The audience is
  // worked out anew at each call, so the message about delivery can reach fewer people than the
  // one about arrival.
  const tell = (parcel: StoredPackage, type: 'PACKAGE_ARRIVED' | 'PACKAGE_DELIVERED', title: string, message: string) =>
    notify(audienceOf(parcel), {
      type,
      title,
      message,
      data: { packageId: parcel._id },
      preference: 'packages',
    });

  /** Who picks up the package: the addressee or somebody of the unit by id, anybody else by name. */
  const takerOf = (parcel: StoredPackage, body: Record<string, unknown>) => {
    // The id wins: a name sent along with it is ignored. Without an id the name is required.
    // Either way the result has just one of the two fields, which the delivery spreads into the
    // row.
    const id = optional(body.deliveredToId, text, 'persona');
    if (!id) return { deliveredToName: text(body.deliveredToName, 'nombre de quien retira', 120) };
    // Also people who are switched off in the app: the guard finds them among the unit's people.
    const isTheirs = id === parcel.recipientId || unitMembers(store, parcel.unitId, true).some(({ _id }) => _id === id);
    // The addressee passes even after leaving the unit, because that comparison comes before the
    // search among its people.
    if (!isTheirs) fail(400, 'Esa persona no es de la unidad.', 'NOT_OF_UNIT');
    return { deliveredTo: id };
  };
  // Takes a stored parcel as well as the result of `takerOf`, so that an earlier and a new
  // hand-over can be compared. It gives an empty string when neither a known person nor a name is
  // there.
  const nameOfTaker = ({ deliveredTo, deliveredToName }: Partial<StoredPackage>) => {
    const person = store.people.named(deliveredTo);
    return person ? fullName(person) : (deliveredToName ?? '');
  };

  return {
    'POST /packages': only(['SECURITY', 'ADMIN'], ({ user, body, file }) => {
      const unit = store.units.need(text(body.unitId, 'unidad'), user);
      const toldIds = list(body.recipientIds, text, 'destinatarios');
      // Today's members, without the arrival date that `audienceOf` passes, as the parcel is
      // arriving right now.
      const members = store.membersOf(unit._id).map(({ _id }) => _id);
      // An empty list passes, since `every` holds for no elements, and later stands for the whole
      // unit. One id from elsewhere refuses the entire request before anything is stored.
      if (!toldIds.every((id) => members.includes(id))) fail(400, 'Esa persona no es de la unidad.', 'NOT_OF_UNIT');
      // With one id in `toldIds`, that person also becomes `recipientId`. With two, `recipientId`
      // stays undefined and both are still recognised by `isAddressed`.
      const fields: New<StoredPackage> = {
        status: 'NOTIFIED',
        unitId: unit._id,
        senderName: text(body.senderName, 'remitente', 120),
        description: anyText(body.description, 'descripción'),
        trackingNumber: anyText(body.trackingNumber, 'número de guía', 200),
        notes: anyText(body.notes, 'notas'),
        photoUrl: file('photo', 'image')?.url,
        qrToken: newPickupCode(),
        receivedAt: clock.iso(),
        receivedBy: user._id,
        recipientId: toldIds.length === 1 ? toldIds[0] : undefined,
        toldIds,
        propertyId: unit.propertyId,
      };
      const parcel = parcels.add(fields);
      tell(parcel, 'PACKAGE_ARRIVED', 'Llegó un paquete', `De ${parcel.senderName}. Te espera en recepción.`);
      return { package: show(parcel, user) };
    }),

    'GET /packages/all': only(['SECURITY', 'ADMIN'], ({ user, query }) =>
      listed(parcels.of(user.propertyId), query.status, user),
    ),
    'GET /packages/my-packages': ({ user, query }) =>
      listed(
        parcels.of(user.propertyId).filter((parcel) => isTheirs(parcel, user)),
        query.status,
        user,
      ),
    'GET /packages/validate/:code': only(['SECURITY', 'ADMIN'], ({ user, params }) => {
      // The search goes over the codes of the whole table. Passing the result through `need`
      // together with the user applies the same check as a lookup by id, and an unknown code
      // arrives there as undefined.
      const found = parcels.find(({ qrToken }) => qrToken === params.code);
      return { package: show(parcels.need(found?._id, user, 'No se encontró un paquete con este código.'), user) };
    }),
    'GET /packages/:id': ({ user, params }) => {
      const parcel = parcels.need(params.id, user, NOT_FOUND);
      // Staff may open whatever `need` lets through; others must pass the same test that reveals
      // the pickup code.
      need(user.is('SECURITY', 'ADMIN') || isTheirs(parcel, user));
      return { package: show(parcel, user) };
    },

    'PATCH /packages/:id/deliver': only(['SECURITY', 'ADMIN'], ({ user, params, body }) => {
      const parcel = parcels.need(params.id, user, NOT_FOUND);
      const taker = takerOf(parcel, body);
      const name = nameOfTaker(taker);
      // A repeated request for the same taker gets the parcel back without a second notification,
      // a new time or doubled notes. For a taker given by name both ids are undefined and equal,
      // so the names decide.
      if (parcel.status === 'DELIVERED') {
        const same = parcel.deliveredTo === taker.deliveredTo && nameOfTaker(parcel) === name;
        if (!same) fail(409, `Este paquete ya fue entregado a ${nameOfTaker(parcel)}.`, 'DELIVERED');
        return { package: show(parcel, user) };
      }
      // Keeps the notes from the arrival and puts the new ones on a line below. Filtering out
      // empty parts avoids a stray line break when just one of them exists.
      const notes = [parcel.notes, anyText(body.notes, 'notas')].filter(Boolean).join('\n');
      // The notification and the answer below go on using `parcel`, so they rely on `change`
      // updating this very object.
      parcels.change(parcel, { status: 'DELIVERED', deliveredAt: clock.iso(), ...taker, notes });
      tell(parcel, 'PACKAGE_DELIVERED', 'Paquete entregado', `Lo retiró ${name} en recepción.`);
      return { package: show(parcel, user) };
    }),
  };
});
