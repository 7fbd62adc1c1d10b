/*
 * Checks where a notice leads, given its type and data. The cases cover targets with their ids,
 * fallbacks to a list when an id is missing, types without a target, and a screen named in the
 * data.
 */
import { getNavTarget } from './notices';

/**
 * Holds ids for several targets at once, so a case passes only if the type picks the right ones.
 */
const ids = { reportId: 'r1', topicId: 't1', focusVoteId: 'v1', eventId: 'e1', eventCode: 'ABC', chatId: 'c1' };

test.each([
  ['VISIT_VALIDATION', ids, undefined],
  ['SOMETHING_NEW', ids, undefined],
  ['TOPIC_VOTE', ids, { screen: 'TopicDetail', params: { topicId: 't1', focusVoteId: 'v1' } }],
  ['TOPIC_VOTE', {}, { screen: 'TemasAbiertos' }],
  ['EVENT_CANCELLED', ids, { screen: 'EventDetail', params: { eventId: 'e1', code: 'ABC' } }],
  ['EVENT_CANCELLED', { eventCode: 'ABC' }, { screen: 'EventsList' }],
  ['INTERCOM_MESSAGE', undefined, { screen: 'Messages' }],
  ['SERVICE_REPORTED', {}, undefined],
  // the screen named in the data decides, unless its id is missing
  [
    'TOPIC_MESSAGE',
    { screen: 'ReportDetail', reportId: 'r1', topicId: 't1' },
    { screen: 'ReportDetail', params: { reportId: 'r1' } },
  ],
  ['TOPIC_MESSAGE', { screen: 'ReportDetail', topicId: 't1' }, { screen: 'TopicDetail', params: { topicId: 't1' } }],
  [
    'OTHER',
    { screen: 'FinancialReport', financialStatementId: 'f1' },
    { screen: 'FinancialReport', params: { statementId: 'f1' } },
  ],
])('a notice of type %s with %j', (type, data, target) => {
  // toEqual ignores properties that are undefined, so params left undefined count as absent.
  expect(getNavTarget({ type, data })).toEqual(target);
});
