/*
 * Lets the person pick the air conditioning of a booking and sends the choice at once, with no
 * separate save. Depending on the booking it draws a notice, nothing, or the control, whose value
 * comes from the booking's detail and not from state of its own. That is why a successful change
 * calls `onChanged`, through which the parent fetches the detail anew.
 */
import { reservationsAPI, type ReservationDetail } from '@/api/reservations';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { useAction } from '@/kit/forms/useAction';
import { Notice } from '@/kit/Notice';
import { CLIMATE_CHOICES, climateLabel, type ClimateChoice } from '../../climate';
import { afterLostChange } from '../changes';
import { getPhase, spaceOf } from '../rules';
import { airOf, mayChooseAir } from './air';

interface Props {
  detail: ReservationDetail;
  onChanged: () => Promise<unknown>;
}

/** Changes how cold the area will be, or says why that isn't possible. */
export function Climate({ detail, onChanged }: Props) {
  const { t } = useTranslation('reservations');
  const { reservation, climateAvailable, climateLocked } = detail;
  // After a failed call, the handler gets the test for a change that was made all the same: the
  // stored choice equals the one just sent.
  const change = useAction(
    (climate: string) =>
      reservationsAPI
        .updateClimate(reservation._id, climate)
        .catch(afterLostChange(reservation._id, ({ climateChoice }) => climateChoice === climate)),
    {
      about: () => spaceOf(reservation)?.name,
      success: t('climate.changed'),
      failure: t('climate.changeError'),
      done: onChanged,
    },
  );

  // Has to come before the next check, which is also false for a locked slot and would return null
  // in place of the explanation.
  if (climateAvailable && climateLocked) return <Notice text={t('climate.lockedNote')} />;
  if (!mayChooseAir(detail)) return null;
  return (
    <SegmentedControl
      label={t('climate.label')}
      accessibilityLabel={t('climate.changeTitle')}
      help={t(getPhase(reservation) === 'inProgress' ? 'climate.changeNowHint' : 'climate.changeHint')}
      options={CLIMATE_CHOICES.map((value) => ({ value, label: climateLabel(value) }))}
      value={airOf(detail) as ClimateChoice}
      disabled={change.busy}
      onChange={change.run}
    />
  );
}
