/*
 * Shows the badges of the listed status kinds, after two examples of sizes, an unknown code and a
 * line with an end text. `getStatusKeys` gives the codes of a kind, and `getStatusBadge` turns
 * kind and code into the props spread into `Badge`. No code of the mapped rows is written here, so
 * they follow whatever those two return.
 */
import { Text } from 'react-native';
import { TEXTS } from '@/config/theme';
import { Badge } from '../Badge';
import { BadgeLine } from '../BadgeLine';
import { ScreenContainer } from '../layout/ScreenContainer';
import { getStatusBadge, getStatusKeys, type StatusKind } from '../values/status';
import { Example } from './Example';

/**
 * One example per entry, in this order. The type doesn't report a kind that was left out.
 */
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

export const Statuses = () => (
  <ScreenContainer padded>
    <Example name="Badge: small, large, an unknown status" row>
      <Badge {...getStatusBadge('patrolSeverity', 'alta')} size="small" />
      <Badge {...getStatusBadge('visit', 'PENDING')} size="large" />
      <Badge {...getStatusBadge('report', 'DESCONOCIDO')} />
    </Example>
    <Example name="BadgeLine: the time stays beside the first badges">
      <BadgeLine end={<Text style={TEXTS.small}>hace 1 semana</Text>}>
        {getStatusKeys('topic').map((code) => (
          <Badge key={code} {...getStatusBadge('topic', code)} size="small" />
        ))}
      </BadgeLine>
    </Example>
    {KINDS.map((kind) => (
      <Example key={kind} name={`Badge: ${kind}`} row>
        {getStatusKeys(kind).map((code) => (
          <Badge key={code} {...getStatusBadge(kind, code)} />
        ))}
      </Example>
    ))}
  </ScreenContainer>
);
