/*
 * Runs a warning or fine from issue to decision: managers issue it to a unit, an owner or the
 * administration answers it, the board votes and the administration resolves it. The case's
 * `status` carries this order: EMITIDO at issue, EN_VOTACION once a defence is in, RESUELTO after
 * the decision; defence, vote and resolution refuse a case in the wrong state. Routes that take a
 * case id load it through `find`, which checks reading rights before the route's own, narrower
 * check. Answers are built by `show`, which decides how much of the ballots a user sees.
 */
import type { BallotChoice, Resolution } from '@/api/expediente';
import {
  ADMINISTRATION,
  anyText,
  DAY,
  domain,
  fail,
  fullName,
  isAdministration,
  list,
  MANAGERS,
  need,
  number,
  oneOf,
  only,
  onlyRole,
  optional,
  plain,
  text,
  unitLabel,
  type Me,
} from '../../domain';
import { askAssistant } from '../aiConfig';
import { draftMeasure } from './draft';
import {
  expedientesFor,
  expedienteTable,
  isOfOwnUnit,
  isOwner,
  mayRead,
  ownersOf,
  residentsOf,
  type StoredExpediente,
} from './records';

export { casesInVote, expedienteTable } from './records';

const TYPES = ['LLAMADO', 'MULTA'] as const;
const CHOICES: BallotChoice[] = ['ACCEPT', 'REJECT'];
const RESOLUTIONS: Resolution[] = ['ACCEPTED', 'REJECTED'];
const USUAL_DAYS = 5;

export const expediente = domain(({ store, clock, embed, notify }) => {
  const expedientes = store.table(expedienteTable);
  // Uses `??`, so a property that has set 0 days keeps 0; only an unset value falls back to 5.
  const daysOf = (propertyId: string) => store.properties.get(propertyId)?.settings?.descargoDays ?? USUAL_DAYS;

  // `ballots` and `defendedBy` are taken out first, so the spread can't carry voter ids to the
  // client. Managers get ballots with their voters; others get the bare choices, enough to count
  // two ACCEPT against one REJECT.
  const show = ({ ballots, defendedBy, ...each }: StoredExpediente, user: Me) => ({
    ...embed(each, 'unitId', 'issuedBy', 'resolvedBy'),
    descargoVote: {
      ballots: user.is(...MANAGERS)
        ? ballots.map((ballot) => embed(ballot, 'voterId'))
        : ballots.map(({ choice }) => ({ choice })),
    },
  });
  const answer = (each: StoredExpediente, user: Me) => ({ expediente: show(each, user) });
  const find = (id: string, user: Me) => {
    const found = expedientes.need(id, user, 'Esta medida ya no está disponible.');
    need(mayRead(store, found, user), 'Esta medida es de otra unidad.');
    return found;
  };
  const unitOf = (id: unknown, user: Me) => store.units.need(text(id, 'unidad'), user);
  /** Checks that the chosen people live in the unit. Those chosen before may stay, even if they have moved out. */
  const recipients = (value: unknown, unitId: string, former: string[] = []) => {
    const known = [...former, ...residentsOf(store, unitId).map(({ _id }) => _id)];
    // The set drops repeated ids, so somebody chosen twice is stored once.
    const ids = [...new Set(list(value, text, 'residentes'))];
    if (!ids.every((id) => known.includes(id))) fail(400, 'Esa persona no vive en la unidad.', 'NO_RESIDENT');
    return ids;
  };
  // One person can be in `to` twice, for instance an owner who is also on the board, hence the
  // set. `by` is excepted, having just done what the notice tells.
  const tell = (to: string[], each: StoredExpediente, type: string, title: string, by: Me) =>
    notify(
      { user: [...new Set(to)], property: each.propertyId },
      { type, title, message: each.title, data: { screen: 'ExpedienteDetail', expedienteId: each._id } },
      { except: by._id },
    );
  const idsOf = (people: { _id: string }[]) => people.map(({ _id }) => _id);
  // Keeps to the people `mayRead` lets in besides managers: owners who held the unit when the case
  // was created, and chosen residents who still live there. Somebody who bought the unit later
  // gets no notice.
  const involved = ({ unitId, recipientResidentIds, createdAt }: StoredExpediente) => [
    ...idsOf(ownersOf(store, unitId, createdAt)),
    ...idsOf(residentsOf(store, unitId)).filter((id) => recipientResidentIds.includes(id)),
  ];
  const managersOf = (propertyId: string) => idsOf(store.peopleOf(propertyId, ['ADMIN', 'BOARD']));

  return {
    'GET /expediente': ({ user, query }) => {
      const scope = optional(query.scope, oneOf, ['junta'] as const, 'vista');
      const wanted = plain(query.q ?? '').trim();
      // Both sides go through `plain`, so they are compared in the same form. Without a query
      // `wanted` is empty, which is found in any text, and the whole list stays.
      const isWanted = ({ title, body, unitId }: StoredExpediente) =>
        [title, body, unitLabel(store.units.named(unitId))].some((words) => plain(words).includes(wanted));
      return {
        expedientes: expedientesFor(store, user, scope)
          .filter(isWanted)
          .map((each) => show(each, user)),
      };
    },
    'GET /expediente/:id': ({ user, params }) => answer(find(params.id, user), user),

    'GET /expediente/unit/:unitId/recipients': ({ user, params }) => {
      // The case of a deleted unit can still be opened: nobody lives there any more.
      if (!store.units.get(params.unitId) && store.units.named(params.unitId)) return { owners: [], residents: [] };
      const unit = unitOf(params.unitId, user);
      // Asks for a present owner, without a moment, because this lists who lives in the unit now.
      // The routes on an existing case ask for an owner at its creation instead.
      need(MANAGERS.includes(user.role) || isOwner(store, user, unit._id));
      const named = (people: ReturnType<typeof ownersOf>) =>
        people.map((person) => ({ _id: person._id, name: fullName(person) }));
      return { owners: named(ownersOf(store, unit._id)), residents: named(residentsOf(store, unit._id)) };
    },

    'POST /expediente/draft': onlyRole(MANAGERS, ({ user, body }) => {
      const unit = unitOf(body.unitId, user);
      const facts = {
        type: oneOf(body.type, TYPES, 'tipo'),
        infractor: anyText(body.infractor, 'infractor', 200),
        fecha: anyText(body.fecha, 'fecha', 100),
        descripcion: text(body.descripcion, 'descripción'),
        medida: anyText(body.medida, 'medida'),
      };
      // The local draft is passed as a function, so it is built only if `askAssistant` calls it.
      return askAssistant(store, user, 'expediente', facts, () =>
        draftMeasure(facts, unitLabel(unit), daysOf(user.propertyId)),
      );
    }),

    'POST /expediente': onlyRole(MANAGERS, ({ user, body }) => {
      const unitId = unitOf(body.unitId, user)._id;
      const type = oneOf(body.type, TYPES, 'tipo');
      // The fields are checked while this argument is built, so a refused title or recipient
      // throws before anything is stored. A MULTA needs at least 0.01; a LLAMADO gets 0 whatever
      // was sent. The deadline is the start of the last day: with 5 days, a case issued on the
      // 10th gets the 15th at 00:00.
      const issued = expedientes.add({
        type,
        unitId,
        title: text(body.title, 'título', 300),
        body: text(body.body, 'texto', 20_000),
        amount: type === 'MULTA' ? number(body.amount, 'monto', { min: 0.01 }) : 0,
        recipientResidentIds: recipients(body.recipientResidentIds, unitId),
        status: 'EMITIDO',
        issuedBy: user._id,
        descargoDeadline: clock.at(daysOf(user.propertyId), '00:00'),
        propertyId: user.propertyId,
        ballots: [],
      });
      const title = type === 'MULTA' ? 'Recibiste una multa' : 'Recibiste un llamado de atención';
      // Needs the record that `add` returned: `involved` compares owners with its `createdAt`,
      // which isn't among the fields above.
      tell(involved(issued), issued, 'EXPEDIENTE_ISSUED', title, user);
      return answer(issued, user);
    }),

    /** The defence. It is late once the last day has ended. */
    'POST /expediente/:id/descargo': ({ user, params, body, file }) => {
      const found = find(params.id, user);
      // Narrower than `find`: a chosen resident can open the case but can't answer for the unit,
      // unless also an owner since its creation.
      need(
        isAdministration(user) || isOwner(store, user, found.unitId, found.createdAt),
        'Solo el propietario de la unidad o la administración pueden presentar el descargo.',
      );
      const words = text(body.text, 'descargo', 20_000);
      const { descargo, descargoDeadline } = found;
      // Must come before the status check, since the first defence has already moved the case on.
      // The same person repeating the same text, as after a lost reply, gets the first result and
      // causes no second notice; any other text is a conflict.
      if (descargo?.submittedAt) {
        const isSame = found.defendedBy === user._id && descargo.text === words;
        if (!isSame) fail(409, 'Ya se presentó un descargo. No se puede cambiar.', 'SUBMITTED');
        return { ...answer(found, user), late: descargo.late };
      }
      if (found.status !== 'EMITIDO' && found.status !== 'DESCARGO') {
        fail(409, 'Esta medida ya no admite descargos.', 'WRONG_STATUS');
      }
      // A deadline of the 15th at 00:00 makes a defence late from the 16th at 00:00. A late one is
      // still accepted, only marked; without a deadline none is late.
      const late = !!descargoDeadline && clock.now() >= Date.parse(descargoDeadline) + DAY;
      const fileUrl = file('file', 'image')?.url;
      expedientes.change(found, {
        descargo: { text: words, fileUrl, submittedAt: clock.iso(), late },
        defendedBy: user._id,
        status: 'EN_VOTACION',
      });
      tell(managersOf(found.propertyId), found, 'EXPEDIENTE_DESCARGO', 'Nuevo descargo para revisar', user);
      return { ...answer(found, user), late };
    },

    'POST /expediente/:id/vote': ({ user, params, body }) => {
      const found = find(params.id, user);
      need(user.is('BOARD'), 'Solo la junta directiva vota.');
      // A board member may own or live in the unit being judged. The "junta" list drops cases by
      // the same test, so list and vote agree.
      need(!isOfOwnUnit(found, user), 'Eres parte de esta unidad: no puedes votar sobre su expediente.');
      const choice = oneOf(body.choice, CHOICES, 'voto');
      if (found.status !== 'EN_VOTACION') fail(409, 'La votación ya terminó.', 'WRONG_STATUS');
      // One ballot per voter: voting ACCEPT and then REJECT leaves a single REJECT. Without this
      // search a second vote would count twice.
      const own = found.ballots.find(({ voterId }) => voterId === user._id);
      if (own) own.choice = choice;
      else found.ballots.push({ voterId: user._id, choice });
      return answer(found, user);
    },

    'PATCH /expediente/:id/resolve': only(ADMINISTRATION, ({ user, params, body }) => {
      const found = find(params.id, user);
      const resolution = oneOf(body.resolution, RESOLUTIONS, 'resolución');
      const resolutionNote = optional(body.note, text, 'fundamento');
      // Comes before the status check, because a resolved case is no longer EN_VOTACION. Repeating
      // one's own decision returns the stored case without a new date or notice, and a note sent
      // with the repeat isn't saved.
      if (found.resolution === resolution && found.resolvedBy === user._id) return answer(found, user);
      if (found.status !== 'EN_VOTACION') fail(409, 'Esta medida ya se resolvió.', 'WRONG_STATUS');
      // The ballots aren't counted here: the administration's choice decides, whatever the board
      // voted.
      const resolved = { resolution, resolutionNote, resolvedBy: user._id, resolvedAt: clock.iso() };
      expedientes.change(found, { ...resolved, status: 'RESUELTO' });
      // `resolution` judges the defence, not the measure: ACCEPTED cancels the fine or warning,
      // REJECTED upholds it.
      const title =
        resolution === 'ACCEPTED'
          ? 'Se aceptó el descargo: la medida quedó sin efecto'
          : 'Se rechazó el descargo: la medida quedó firme';
      tell([...involved(found), ...managersOf(found.propertyId)], found, 'EXPEDIENTE_RESOLVED', title, user);
      return answer(found, user);
    }),

    'PATCH /expediente/:id/share': ({ user, params, body }) => {
      const found = find(params.id, user);
      need(MANAGERS.includes(user.role) || isOwner(store, user, found.unitId, found.createdAt));
      const former = found.recipientResidentIds;
      // Passing `former` lets people who have moved out stay on the list. The sent list replaces
      // the old one, so an id left out loses its place.
      found.recipientResidentIds = recipients(body.residentIds, found.unitId, former);
      // Only newcomers are told: going from a and b to b and c notifies c. This works because
      // `former` was read before the list was replaced.
      const added = found.recipientResidentIds.filter((id) => !former.includes(id));
      tell(added, found, 'EXPEDIENTE_SHARED', 'Te compartieron una medida de tu unidad', user);
      return answer(found, user);
    },
  };
});
