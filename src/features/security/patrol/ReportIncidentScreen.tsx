/*
 * Takes severity, description and location, and reports them as an incident of the round named in
 * the route. useForm checks and trims the fields and passes a Report to send. useSendOnce gets the
 * means to find that report among the incidents the server already lists, so that a repeated try
 * can be told from a new incident. The templates just add words to the description, which stays
 * editable.
 */
import { StyleSheet, Text, View } from 'react-native';
import { IncidentSeverity } from '@/api/enums';
import { patrolAPI, type RoundIncident } from '@/api/patrol';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { ScreenProps } from '@/kit/routing/screens';
import { SeverityField } from './SeverityField';

/**
 * Keys, not texts: each is looked up under report.template, so a new entry needs a translation
 * there.
 */
const TEMPLATES = [
  'doorUnlocked',
  'brokenLight',
  'waterLeak',
  'suspiciousPerson',
  'unauthorizedVehicle',
  'propertyDamage',
] as const;

type Report = Pick<RoundIncident, 'description' | 'severity' | 'location'>;

/** Something a guard comes across between two points. */
export default function ReportIncidentScreen({ navigation, route }: ScreenProps<'ReportIncident'>) {
  const { t } = useTranslation('patrol');
  const { roundId } = route.params;
  // The round's id is part of kind, which keeps equal reports from different rounds apart.
  const send = useSendOnce<Report, RoundIncident, void>({
    kind: `incident of ${roundId}`,
    send: (report) => patrolAPI.reportIncident(roundId, report),
    list: async () => (await patrolAPI.getRoundById(roundId)).round.incidents ?? [],
    // A report without a location has no such key, so a missing location and an empty one must
    // compare as equal here.
    isSame: (made, sent) => made.description === sent.description && (made.location ?? '') === (sent.location ?? ''),
    madeAt: ({ reportedAt }) => reportedAt,
    nameOf: ({ description }) => description,
  });
  const form = useForm(
    { description: '', location: '', severity: IncidentSeverity.MEDIUM as IncidentSeverity },
    {
      // A description of three spaces trims to nothing and gets the error; with any other text the
      // value is false, for no error.
      check: ({ description }) => ({ description: !description.trim() && t('report.descRequired') }),
      // Text decides whether there is something to lose: spaces, or another severity alone, don't
      // count as a change.
      changed: ({ description, location }) => !!(description.trim() || location.trim()),
      // Trimmed as in the check. A blank location is left out of the report altogether, since
      // spreading the falsy result of && adds no key.
      send: ({ description, location, severity }) =>
        send({
          description: description.trim(),
          ...(location.trim() && { location: location.trim() }),
          severity,
        }),
      about: ({ description }) => description,
      show: 'dialog',
      failureTitle: t('report.submitError'),
      success: t('report.reportedMsg'),
      comesBack: true,
      whenInFront: () => navigation.goBack(),
    },
  );
  const description = form.field('description');
  // In an empty field the words stand alone; behind "Gate open" they start a new line, so nothing
  // already written is lost. Going through the field's own onChange keeps the form's state in
  // step.
  const addTemplate = (words: string) =>
    description.onChange(description.value ? `${description.value}\n${words}` : words);

  return (
    <FormScreen
      footer={
        <Button
          title={t('report.submit')}
          icon="send"
          size="large"
          fullWidth
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Text style={styles.text}>{t('report.subtitle')}</Text>
      <Card title={t('report.severityLevel')}>
        <SeverityField {...form.field('severity')} accessibilityLabel={t('report.severityLevel')} />
      </Card>
      <Card gap={SPACING.md}>
        <Input
          {...description}
          label={t('report.descriptionLabel')}
          required
          placeholder={t('report.descPlaceholder')}
          multiline
          autoCapitalize="sentences"
        />
        <Text style={styles.text}>{t('report.quickTemplates')}</Text>
        <View style={styles.templates}>
          {TEMPLATES.map((key) => {
            // The translated words are both the button's title and what goes into the report, so
            // the description is in the language the guard sees.
            const words = t(`report.template.${key}`);
            return (
              <Button
                key={key}
                title={words}
                accessibilityLabel={t('report.templateA11y', { text: words })}
                icon="plus"
                variant="secondary"
                size="small"
                disabled={form.busy}
                onPress={() => addTemplate(words)}
              />
            );
          })}
        </View>
        <Input
          {...form.field('location')}
          label={t('report.location')}
          placeholder={t('report.locationPlaceholder')}
          icon="map-pin"
          autoCapitalize="sentences"
          returnKeyType="done"
        />
      </Card>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  templates: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});
