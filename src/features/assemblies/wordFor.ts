import { textOr } from '../../kit/labels';

type Group = 'type' | 'convocation' | 'quorumType' | 'proxyType' | 'majorityBasis';

/** What a value from the server is called. One that we have no word for stands as it came. */
export const wordFor = (group: Group, value?: string) => (value ? textOr(`assemblies:${group}.${value}`, value) : '');
