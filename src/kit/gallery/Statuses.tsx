import { useState } from 'react';
import { Badge } from '../Badge';
import BrandLogo from '../BrandLogo';
import { PrivacyConsent } from '../PrivacyConsent';
import { ScreenContainer } from '../ScreenContainer';
import { getStatusBadge, getStatusKeys, type StatusKind } from '../status';
import { Example } from './Example';

const KINDS: StatusKind[] = [
  'visit',
  'reservation',
  'report',
  'topic',
  'package',
  'poll',
  'assembly',
  'patrolSeverity',
  'patrolRound',
  'membership',
  'proxy',
  'payment',
  'protocolCategory',
  'reportCategory',
];

export function Statuses() {
  const [consent, setConsent] = useState(false);
  return (
    <ScreenContainer padded>
      {KINDS.map((kind) => (
        <Example key={kind} name={`Badge: ${kind}`} row>
          {getStatusKeys(kind).map((code) => (
            <Badge key={code} {...getStatusBadge(kind, code)} />
          ))}
        </Example>
      ))}
      <Example name="BrandLogo" row>
        <BrandLogo size={64} />
        <BrandLogo size={64} season="navidad" />
        <BrandLogo size={64} season="halloween" />
        <BrandLogo size={64} season="patrias" />
      </Example>
      <Example name="PrivacyConsent">
        <PrivacyConsent value={consent} onChange={setConsent} error="Acepta la política para seguir" />
      </Example>
    </ScreenContainer>
  );
}
