/*
 * Builds the message for a visitor's pass and shares it, with the card as a picture where that
 * works. The screen passes in the card's ref and gets back an action; running it with a visitor
 * composes the texts, tries the picture first and then falls back to the system's plain text
 * sharing.
 */
import type { RefObject } from 'react';
import { Share, type ViewInstance } from 'react-native';
import type { FrequentVisitor } from '@/api/frequentVisitors';
import type { Property } from '@/api/records';
import { recordOf } from '@/api/refs';
import { logFailure } from '@/config/log';
import { useTranslation, type Translate } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { buildDirectionsLinks, shareQrImage } from '@/kit/values/share';
import { useAuth } from '@/session/session';
import { relLabel } from '../frequentVisitor';

/** What goes along with the picture; lines about things we don't know are left out. */
export function passMessage(t: Translate<'owner'>, visitor: FrequentVisitor, building?: Property): string {
  const { name, document, relationship, accessType } = visitor;
  // Without a building or a location this gets undefined, and falsy links leave the directions out
  // of the message.
  const links = buildDirectionsLinks(building?.settings?.brokerLocation);
  // Every type other than PERMANENT is worded as scheduled.
  const isPermanent = accessType === 'PERMANENT';
  // Each optional part is a finished text or '', so the outer template needs no conditions of its
  // own.
  return t('freqVisitorDetail.share.message', {
    name,
    documentLine: document ? t('freqVisitorDetail.share.documentLine', { document }) : '',
    buildingLine: building?.name ? t('freqVisitorDetail.share.buildingLine', { name: building.name }) : '',
    type: t(isPermanent ? 'freqVisitorDetail.share.typePermanent' : 'freqVisitorDetail.share.typeScheduled'),
    relationship: relationship
      ? t('freqVisitorDetail.share.relationshipLine', { relationship: relLabel(relationship) })
      : '',
    directions: links ? t('freqVisitorDetail.share.directions', links) : '',
  });
}

/** Shares the card as a picture with its message, or the message alone without a picture. Failures are only logged. */
export function useSharePass(card: RefObject<ViewInstance | null>) {
  const { t } = useTranslation('owner');
  const { user } = useAuth();
  return useAction(async (visitor: FrequentVisitor) => {
    const title = t('freqVisitorDetail.share.dialogTitle', { name: visitor.name });
    const message = passMessage(t, visitor, recordOf(user?.propertyId));
    // A truthy result means the picture went out with the message. Without this return the share
    // dialog would open a second time with the text alone.
    if (await shareQrImage(card, { dialogTitle: title, message })) return;
    // The catch lets the action end normally when the text share is rejected.
    await Share.share({ message, title }, { dialogTitle: title }).catch((error) => logFailure('Pass:', error));
  });
}
