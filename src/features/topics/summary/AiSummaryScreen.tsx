/*
 * Picks the API and the detail page that belong to the requested kind, and leaves loading and
 * display to `AiSummaryCard`.
 */
import { reportAPI } from '@/api/report';
import { topicsAPI } from '@/api/topics';
import { FormScreen } from '@/kit/forms/FormScreen';
import type { ScreenProps } from '@/kit/routing/screens';
import { AiSummaryCard } from './AiSummaryCard';

/** The digest of the open topics, or of the open reports. */
export default function AiSummaryScreen({ navigation, route }: ScreenProps<'AiSummary'>) {
  // Decides both the source and the target of presses, so an id can't open the wrong kind of page.
  const isOfTopics = route.params.kind === 'topics';
  const open = (id: string) =>
    isOfTopics
      ? navigation.navigate('TopicDetail', { topicId: id })
      : navigation.navigate('ReportDetail', { reportId: id });
  // `aiSummary` is handed over uncalled and without its object, so it may not rely on `this`.
  return (
    <FormScreen>
      <AiSummaryCard fetch={(isOfTopics ? topicsAPI : reportAPI).aiSummary} onPressItem={open} />
    </FormScreen>
  );
}
