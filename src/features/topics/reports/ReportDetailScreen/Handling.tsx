import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import type { Report } from '../../../../api/records';
import { idOf, recordOf } from '../../../../api/refs';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { ButtonRow } from '../../../../kit/ButtonRow';
import { Notice } from '../../../../kit/Notice';
import { useAuth } from '../../../../session/session';
import { TopicPickerModal } from '../../topics/TopicPickerModal';
import { STEPS, useHandling, type SettleReport } from './useHandling';

interface Props {
  report: Report;
  settle: SettleReport;
}

/** What is done about a report: step by step by the staff, or by a topic whose status it then follows. */
export function Handling({ report, settle }: Props) {
  const { t } = useTranslation('reports');
  const navigation = useNavigation();
  const { hasRole } = useAuth();
  const isAdministrator = hasRole(['ADMIN', 'SUPER_ADMIN']);
  const [isPicking, setPicking] = useState(false);

  const { labelOf, step, setTopic } = useHandling(report, settle);
  const current = recordOf(report.linkedTopicId);
  const busy = step.busy || setTopic.busy;
  const isLinked = !!idOf(report.linkedTopicId);
  const next = !isLinked && hasRole(['ADMIN', 'SUPER_ADMIN', 'SECURITY']) && STEPS[report.status];
  const pick = () => setPicking(true);
  if (!isLinked && !next && !isAdministrator) return null;
  return (
    <View style={styles.column}>
      {isLinked && (
        <Notice
          icon="messages-square"
          title={t('detail.linkedTopicTitle')}
          text={current && t('detail.linkedTopicLine', { title: current.title, status: labelOf(current.status) })}
        >
          {current && hasRole(['ADMIN', 'SUPER_ADMIN', 'BOARD']) && (
            <Button
              title={t('detail.viewTopic')}
              variant="text"
              size="small"
              onPress={() => navigation.navigate('TopicDetail', { topicId: current._id })}
              style={styles.link}
            />
          )}
        </Notice>
      )}
      {isLinked && isAdministrator && (
        <ButtonRow
          buttons={[
            { title: t('detail.changeTopic'), variant: 'outline', size: 'small', disabled: busy, onPress: pick },
            {
              title: t('detail.unlinkTopic'),
              variant: 'outline',
              size: 'small',
              disabled: busy,
              onPress: () => void setTopic.run(null),
            },
          ]}
        />
      )}
      {next && (
        <Button
          title={t(`detail.actions.${next.label}`)}
          variant={next.to === 'CERRADO' ? 'secondary' : 'primary'}
          fullWidth
          loading={busy}
          onPress={() => void step.run(next)}
        />
      )}
      {!isLinked && isAdministrator && (
        <>
          <Button
            title={t('detail.createAdminTopic')}
            icon="messages-square"
            variant="outline"
            fullWidth
            onPress={() =>
              navigation.navigate('CreateTopic', {
                audience: 'BOARD',
                sourceReportId: report._id,
                presetTitle: t(`category.${report.category}`, { defaultValue: report.category }),
                presetDescription: report.description,
              })
            }
          />
          <Button title={t('detail.linkExistingTopic')} variant="text" disabled={busy} onPress={pick} />
        </>
      )}
      {isAdministrator && (
        <TopicPickerModal
          visible={isPicking}
          onClose={() => setPicking(false)}
          onSelect={(topic) => {
            setPicking(false);
            void setTopic.run(topic);
          }}
          excludeTopicId={current?._id}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: SPACING.sm },
  link: { alignSelf: 'flex-start', paddingHorizontal: 0 },
});
