/*
 * Handles the monthly maintenance fee: what an owner has to pay, the proof of payment they send,
 * and the administration's answer to it. The invoice is computed from the building's scheme and
 * the unit, never stored, and it also decides who may send a proof and for which month. A proof
 * starts as ENVIADO and moves between that, REVISAR and REFLEJADO as the administration decides.
 * Its owner can withdraw it only while it is ENVIADO, and hears of a decision only when the status
 * really changes.
 */
import type { CurrentInvoice, PaymentProof } from '@/api/comprobantes';
import { document, sample, type DemoPerson } from '../demo';
import {
  ADMINISTRATION,
  DAY,
  dayKey,
  domain,
  fail,
  HOUR,
  MONTHS,
  need,
  newest,
  only,
  oneOf,
  optional,
  scanTypeOf,
  table,
  text,
  unitLabel,
  type Me,
  type New,
  type Stored,
  type Tools,
} from '../domain';
import { ownedUnit } from './places';

/** A payment proof that an owner has sent. */
type StoredProof = Stored<PaymentProof> & { propertyId: string; ownerId: string; unitId: string };

/**
 * The sample proofs count back from the server's clock, so there are always some that were
 * answered and some that still wait.
 */
export const proofTable = table<StoredProof>(({ building, people, units, clock, uploads }) => {
  const receipt = sample('cuota.png');
  const sent = (
    person: DemoPerson,
    unit: string,
    hoursAgo: number,
    more: Partial<StoredProof> = {},
  ): New<StoredProof> => {
    // Content, file name and stored type all follow from the type asked for, so a sample never
    // claims to be a PDF while holding a picture.
    const isPdf = more.fileType === 'pdf';
    const file = isPdf ? document('Transferencia ACH - Cuota de mantenimiento') : receipt;
    const submittedAt = clock.iso(-hoursAgo * HOUR);
    return {
      propertyId: building._id,
      ownerId: people[person]._id,
      unitId: units[unit]._id,
      period: clock.dayOf(submittedAt).slice(0, 7),
      fileUrl: uploads.keep(file, isPdf ? 'comprobante.pdf' : 'comprobante.png').url,
      fileType: 'image',
      status: 'ENVIADO',
      submittedAt,
      ...more,
    };
  };
  const reviewed = (daysAgo: number) => clock.iso(-daysAgo * DAY);
  return [
    sent('owner', 'A-5B', 61 * 24, { status: 'REFLEJADO', reviewedAt: reviewed(60) }),
    sent('director', 'A-3A', 34 * 24, { status: 'REFLEJADO', reviewedAt: reviewed(33) }),
    sent('owner', 'A-5B', 30 * 24, { status: 'REFLEJADO', reviewedAt: reviewed(29), fileType: 'pdf' }),
    sent('treasurer', 'B-4D', 10, { status: 'REFLEJADO', reviewedAt: clock.iso(-HOUR) }),
    sent('twohomes', 'A-2D', 9, {
      status: 'REVISAR',
      reviewedAt: clock.iso(-HOUR),
      adminNote: 'El monto no coincide con la cuota del mes.',
    }),
    sent('neighbor', 'A-5A', 8, { fileType: 'pdf' }),
    sent('owner', 'A-5B', 7),
    sent('director', 'A-3A', 2),
  ];
});

/** "Vence el 10 de marzo." In a month without that day it is the last one. */
function dueIn(period: string, dueDay: number): string {
  // Day 0 of a month is the last day of the one before. The month here counts from 1 while
  // `Date.UTC` counts from 0, so 2026-02 asks for day 0 of March: the 28th. A due day of 31 then
  // becomes 28.
  const [year, month] = period.split('-').map(Number);
  const lastDay = new Date(Date.UTC(year, month, 0)).getUTCDate();
  return `Vence el ${Math.min(dueDay, lastDay)} de ${MONTHS[month - 1]}.`;
}

/** This month's maintenance fee for the owner of the current unit; null for everybody else. */
function invoiceFor({ store, clock }: Tools, user: Me): (CurrentInvoice & { period: string }) | null {
  // Everything hangs on the unit that the user owns. Without one the result is null, which the app
  // gets as it is and which sending a proof turns into a refusal.
  const unit = store.units.get(ownedUnit(user));
  const property = store.properties.get(user.propertyId);
  if (!unit || !property) return null;
  const { mode, pricePerM2, currency, dueDay, note } = property.maintenance ?? {};
  // The price per square metre is rounded to cents: 80.5 m² at 1.25 is 100.625 and becomes 100.63.
  // A missing price or area counts as 0, which ends as no amount.
  const amounts: Record<string, number | undefined> = {
    PER_UNIT: unit.maintenanceFee,
    PER_M2: Math.round((pricePerM2 ?? 0) * (unit.area ?? 0) * 100) / 100,
  };
  // Only modes listed in `amounts` ask for money. With NONE, or with no scheme at all, there is
  // neither an amount nor a due date, but the building's note is still shown.
  const asksForMoney = !!mode && mode in amounts;
  const period = clock.month();
  return {
    period,
    amount: (asksForMoney && amounts[mode]) || null, // 0 means that nobody has entered the fee or the area yet
    currency: currency || 'USD',
    note: [asksForMoney && dueDay && dueIn(period, dueDay), note].filter(Boolean).join('\n'),
    bankAccount: property.bankAccount,
  };
}

/**
 * The keys are the statuses that the administration can set, and the route picks by them: a new
 * status needs a text here.
 */
const outcomesFor = (unit: string) => ({
  REFLEJADO: { title: 'Pago confirmado', message: `La administración confirmó tu pago de ${unit}.` },
  REVISAR: {
    title: 'Tu comprobante está en revisión',
    message: `La administración aún no ha confirmado tu pago de ${unit}. Si el monto o el archivo no son correctos, envía otro comprobante.`,
  },
  ENVIADO: {
    title: 'Tu pago ya no está confirmado',
    message: `La administración revisará de nuevo tu comprobante de ${unit}.`,
  },
});

export const comprobantes = domain((tools) => {
  const { store, clock, embed, notify, uploads } = tools;
  const proofs = store.table(proofTable);
  return {
    'GET /comprobantes/current-invoice': ({ user }) => invoiceFor(tools, user),
    'GET /comprobantes/mine': ({ user }) => {
      // Owners with two homes see just the proofs of the unit they are currently in.
      const own = proofs.of(user.propertyId).filter((each) => each.ownerId === user._id && each.unitId === user.unitId);
      return { proofs: newest(own, 'submittedAt') };
    },
    'POST /comprobantes': ({ user, file }) => {
      // Taken from the same computation that the app shows, so the proof belongs to the month of
      // the invoice and the sender can't choose another.
      const invoice = invoiceFor(tools, user);
      need(invoice, 'Solo el propietario de la unidad envía comprobantes.');
      const sent = file('file', 'image', 'pdf') ?? fail(400, 'Adjunta el comprobante.', 'FILE_MISSING');
      return {
        proof: proofs.add({
          propertyId: user.propertyId,
          ownerId: user._id,
          unitId: user.unitId!,
          period: invoice.period,
          fileUrl: sent.url,
          fileType: scanTypeOf(sent),
          status: 'ENVIADO',
          submittedAt: clock.iso(),
        }),
      };
    },
    'DELETE /comprobantes/:id': ({ user, params }) => {
      const proof = proofs.need(params.id, user);
      // Being in the same building isn't enough: a neighbor is refused with 403.
      need(proof.ownerId === user._id);
      // From here on the administration relies on the file. If it sets the proof back to ENVIADO,
      // the owner may withdraw it again.
      if (proof.status !== 'ENVIADO') fail(409, 'La administración ya revisó este comprobante.', 'ALREADY_REVIEWED');
      proofs.remove(proof);
      uploads.remove(proof.fileUrl);
    },

    'GET /comprobantes': only(ADMINISTRATION, ({ user, query }) => {
      const from = optional(query.from, dayKey, 'desde') ?? '';
      // Sorts as text after the usual day keys, so without `to` the period has no end.
      const to = optional(query.to, dayKey, 'hasta') ?? '9999';
      /** Pending proofs from before `from` are included, so that they don't vanish when a new month begins. */
      const isWithin = ({ submittedAt, status }: StoredProof) => {
        const day = clock.dayOf(submittedAt);
        // With `from` on 1 February, a proof of 28 January is listed while it waits and drops out
        // once it is answered. `to` has no such exception: what came later stays out even if it is
        // pending.
        return (day >= from || status === 'ENVIADO') && day <= to;
      };
      const sent = proofs.of(user.propertyId).filter(isWithin);
      return { proofs: newest(sent, 'submittedAt').map((each) => embed(each, 'ownerId', 'unitId')) };
    }),
    'PATCH /comprobantes/:id/status': only(ADMINISTRATION, ({ user, params, body }) => {
      const proof = proofs.need(params.id, user, 'El propietario eliminó este comprobante.');
      const status = oneOf(body.status, ['ENVIADO', 'REFLEJADO', 'REVISAR'] as const, 'estado');
      // Read before the changes below, since they update this same object.
      const former = proof.status;
      const isNews = former !== status; // the same call may come again
      const adminNote = optional(body.adminNote, text, 'nota', 500);
      // The former note was about the former status.
      if (isNews) proofs.change(proof, { adminNote: '', reviewedAt: clock.iso() });
      // Has to follow the reset above, or a note sent with this decision would be wiped. Without a
      // note the field stays as it is: blank after a new status, untouched when the same call is
      // repeated, which also keeps the first review time.
      proofs.change(proof, { status, adminNote });
      // Going back to pending is only worth a notice if the owner was told that the payment was confirmed.
      if (isNews && (status !== 'ENVIADO' || former === 'REFLEJADO')) {
        // Goes to the one who sent the proof, even if somebody else owns the unit by now.
        notify(
          { user: proof.ownerId, property: proof.propertyId },
          {
            type: 'PAYMENT_REQUEST', // opens the page with the payment proofs
            ...outcomesFor(unitLabel(store.units.named(proof.unitId)))[status],
            preference: 'financial',
          },
        );
      }
      return { proof: embed(proof, 'ownerId', 'unitId') };
    }),
  };
});
