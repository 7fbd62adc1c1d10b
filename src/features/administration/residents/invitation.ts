import { fullNameOf } from '@/api/refs';
import type { ResidentInvite } from '@/api/residents';
import { text } from '@/i18n/text';
import { openWhatsApp } from '@/kit/values/share';

/** What the owner hands on to somebody they invited. */
export interface InviteResult {
  link: string;
  name: string;
  phone?: string;
  message?: string;
}

/** Turns an answer without a link into a failure: there would be nothing to share. */
export function needLink(link: string | undefined): string {
  if (!link) throw new Error('The server made no link.');
  return link;
}

/** The invitation from the server's answer. What that lacks is taken from what the owner typed. */
export const resultOf = (
  { inviteLink, residentName, residentPhone }: Partial<ResidentInvite>,
  typed: { firstName: string; lastName: string; phone?: string },
): InviteResult => ({
  link: needLink(inviteLink),
  name: residentName || fullNameOf(typed),
  phone: residentPhone || typed.phone || undefined,
});

export const sendByWhatsApp = ({ name, link, phone }: InviteResult) =>
  openWhatsApp(text('owner:createResident.inviteWaMessage', { name, link }), phone);
