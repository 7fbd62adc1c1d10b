/*
 * Loads the routine named by the route's id and lays out its title, facts and one card per
 * exercise, with a start button in the footer. Pressing start goes through acceptDisclaimer first,
 * and a true answer leads on to GymFollow with the same id. The minutes and the dose come from
 * routine.ts as ready texts, which are empty when there is nothing to tell, and the screen then
 * leaves their place out.
 */
import { StyleSheet, Text, View } from 'react-native';
import { gymAPI, type GymStep } from '@/api/gym';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { PictureTile } from '@/kit/files/PictureTile';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { acceptDisclaimer } from './disclaimer';
import { minutesOf, setsReps, stepCountOf } from './routine';

/** A routine with its exercises, to look through before it is begun. */
export default function GymRoutineDetailScreen({ navigation, route }: ScreenProps<'GymRoutineDetail'>) {
  const { t } = useTranslation('gym');
  const { id } = route.params;
  // An undefined answer is turned into null, so "no such routine" has one form in load.data. The
  // id is the dependency: another id means another request.
  const load = useAsyncData(async () => (await gymAPI.getRoutine(id)) ?? null, [id], { reloadOnFocus: false });
  const start = useAction(acceptDisclaimer, {
    // A refused disclaimer gives false, which stops the && before the navigation, so the reader
    // stays on this screen.
    whenInFront: (accepted) => accepted && navigation.navigate('GymFollow', { id }),
  });
  // False while nothing is loaded, and also when the routine has no steps or an empty list. In the
  // latter two cases the footer still shows the button, but disabled, as there would be nothing to
  // follow.
  const hasSteps = !!load.data?.steps?.length;
  return (
    <AsyncScreen
      load={load}
      gone={{ icon: 'dumbbell', title: t('detail.notFound') }}
      footer={
        load.data && (
          <Button
            title={t('detail.start')}
            icon="play"
            size="large"
            fullWidth
            disabled={!hasSteps}
            onPress={start.run}
          />
        )
      }
    >
      {(routine) => {
        // A routine may come without steps; the empty default lets the map below run and draw no
        // cards.
        const { title, level, description, steps = [] } = routine;
        // 45 estimated minutes give "45 min"; 0 or none give an empty text. The !! below makes a
        // boolean of it, since React Native doesn't accept a bare string inside a View.
        const minutes = minutesOf(routine);
        return (
          <>
            <View style={styles.head}>
              <Heading level={1}>{title}</Heading>
              <View style={styles.facts}>
                {!!level && <Text style={[styles.small, styles.level]}>{level}</Text>}
                {!!minutes && (
                  <View style={styles.fact}>
                    <Icon name="clock" size={16} color={COLORS.textSecondary} />
                    <Text style={styles.small}>{minutes}</Text>
                  </View>
                )}
                <Text style={styles.small}>{stepCountOf(routine, t)}</Text>
              </View>
              {!!description && <Text style={styles.description}>{description}</Text>}
            </View>
            {steps.map((step, at) => (
              <StepCard key={at} step={step} number={at + 1} />
            ))}
            <Text style={styles.small}>{t('disclaimer.footer')}</Text>
          </>
        );
      }}
    </AsyncScreen>
  );
}

function StepCard({ step, number }: { step: GymStep; number: number }) {
  const { t } = useTranslation('gym');
  const name = `${number}. ${step.name}`;
  // The rest is added to whatever setsReps returns: 3 sets of 12 with a restSec of 30 read "3 x 12
  // · ", the word for rest, then "30s". A rest of 0 or none adds nothing. The card's accessibility
  // label reuses this text after the numbered name.
  const dose = setsReps(step, t) + (step.restSec ? ` · ${t('detail.rest')} ${step.restSec}s` : '');
  return (
    <Card gap={SPACING.md} accessibilityLabel={`${name}. ${dose}`} style={styles.step}>
      <PictureTile file={step.imageUrl} icon="dumbbell" size={52} />
      <View style={styles.texts}>
        <Text numberOfLines={lineLimit(2)} style={styles.name}>
          {name}
        </Text>
        {!!dose && <Text style={styles.small}>{dose}</Text>}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: SPACING.sm },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md, rowGap: SPACING.xs },
  fact: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  small: TEXTS.small,
  level: { fontFamily: FONTS.semiBold, color: COLORS.textAccent },
  description: TEXTS.plain,
  step: { flexDirection: 'row', alignItems: 'center', padding: SPACING.md },
  texts: { flex: 1, gap: 2 },
  name: TEXTS.strong,
});
