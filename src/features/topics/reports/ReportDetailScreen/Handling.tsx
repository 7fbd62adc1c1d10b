import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import type { ReportStatus } from '../../../../api/enums';
import type { Report, Topic } from '../../../../api/records';
import { idOf, recordOf } from '../../../../api/refs';
import { reportAPI } from '../../../../api/report';
import { SPACING } from '../../../../config/theme';
import { useTranslation, type NameIn } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { ButtonRow } from '../../../../kit/ButtonRow';
import { Notice } from '../../../../kit/Notice';
import { useAction } from '../../../../kit/useAction';
import { useAuth } from '../../../../session/session';
import { takeOver, type Shown } from '../../takeOver';
import { TopicPickerModal } from '../../topics/TopicPickerModal';
import { reportIn } from '../answers';

interface Step {
  to: ReportStatus;
  label: NameIn<'reports', 'detail.actions'>;
}
/** From each status to the next one; none leads back. */
const STEPS: Partial<Record<ReportStatus, Step>> = {
  ABIERTO: { to: 'EN_PROCESO', label: 'takeCase' },
  EN_PROCESO: { to: 'RESUELTO', label: 'markResolved' },
  RESUELTO: { to: 'CERRADO', label: 'closeReport' },
};

interface Props {
  report: Report;
  shown: Shown<Report>;
}

/** What is done about a report: step by step by the staff, or by a topic whose status it then follows. */
export function Handling({ report, shown }: Props) {
  const { t } = useTranslation('reports');
  const navigation = useNavigation();
  const { hasRole } = useAuth();
  const isAdministrator = hasRole(['ADMIN', 'SUPER_ADMIN']);
  const [isPicking, setPicking] = useState(false);

  const labelOf = (status: string) => t(`status.${status}` as 'status.ABIERTO', { defaultValue: status });

  const takeStep = ({ to }: Step) => {
    const answer = reportAPI.updateStatus(report._id, to);
    return takeOver(shown, answer.then(reportIn), ({ status }) => status === to);
  };
  const step = useAction(takeStep, {
    ask: ({ to }) =>
      to === 'CERRADO'
        ? {
            title: t('detail.closeConfirm.title'),
            message: t('detail.closeConfirm.message'),
            confirmText: t('detail.closeConfirm.confirm'),
            destructive: true,
          }
        : null,
    success: (_, { to }) =>
      t(`detail.statusToast.${to as 'CERRADO'}`, {
        defaultValue: t('detail.alerts.statusUpdated', { status: labelOf(to) }),
      }),
    failure: t('detail.alerts.updateStatusError'),
  });

  const linkTo = (topic: Topic | null) => {
    const answer = reportAPI.setTopic(report._id, topic && topic._id);
    return takeOver(shown, answer.then(reportIn), ({ linkedTopicId }) => idOf(linkedTopicId) === idOf(topic));
  };
  const current = recordOf(report.linkedTopicId);
  const setTopic = useAction(linkTo, {
    ask: (topic) => {
      if (!topic) {
        return {
          title: t('detail.unlinkConfirmTitle'),
          message: t('detail.unlinkConfirmMsg', { title: current?.title ?? '' }),
          confirmText: t('detail.unlinkTopic'),
          destructive: true,
        };
      }
      const values = { title: topic.title, status: labelOf(topic.status) };
      return {
        title: t('detail.linkConfirmTitle'),
        message: current
          ? t('detail.changeConfirmMsg', { ...values, from: current.title })
          : t('detail.linkConfirmMsg', values),
        confirmText: t('detail.linkConfirm'),
      };
    },
    success: (_, topic) => t(topic ? 'detail.linkSuccess' : 'detail.unlinkSuccess'),
    failure: t('detail.linkError'),
  });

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
