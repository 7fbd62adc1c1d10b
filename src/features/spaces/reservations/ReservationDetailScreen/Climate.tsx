import type { ReservationDetail } from '../../../../api/reservations';
import { reservationsAPI } from '../../../../api/reservations';
import { useTranslation } from '../../../../i18n/text';
import { Facts } from '../../../../kit/Facts';
import { Notice } from '../../../../kit/Notice';
import { SegmentedControl } from '../../../../kit/SegmentedControl';
import { useAction } from '../../../../kit/useAction';
import { CLIMATE_CHOICES, climateLabel, DEFAULT_CLIMATE } from '../../climate';
import { getPhase } from '../rules';

interface Props {
  detail: ReservationDetail;
  onChanged: () => Promise<unknown>;
}

/** How cold the area will be. It can be changed until the booking ends. */
export function Climate({ detail, onChanged }: Props) {
  const { t } = useTranslation('reservations');
  const { reservation, climateAvailable, climateLocked, climateChoice } = detail;
  const choice = ('climateChoice' in detail ? climateChoice : reservation.climate) || DEFAULT_CLIMATE;

  const change = useAction((climate: string) => reservationsAPI.updateClimate(reservation._id, climate), {
    success: t('climate.changed'),
    failure: t('climate.changeError'),
    done: onChanged,
  });

  if (!climateAvailable) return null;
  const phase = getPhase(reservation);
  if (climateLocked || phase === 'finished') {
    return (
      <>
        <Facts facts={[{ label: t('climate.label'), value: climateLabel(choice) }]} />
        {climateLocked && <Notice text={t('climate.lockedNote')} />}
      </>
    );
  }
  return (
    <SegmentedControl
      label={t('climate.label')}
      accessibilityLabel={t('climate.changeTitle')}
      help={t(phase === 'inProgress' ? 'climate.changeNowHint' : 'climate.changeHint')}
      options={CLIMATE_CHOICES.map((value) => ({ value, label: climateLabel(value) }))}
      value={CLIMATE_CHOICES.find((each) => each === choice) ?? DEFAULT_CLIMATE}
      disabled={change.busy}
      onChange={change.run}
    />
  );
}
