/*
 * Renders the part of a walk-in form that says whom the visitor comes to see, on state that the
 * caller's form owns. The switch decides what is mounted below it: while it is on, the unit and
 * recipient fields are gone; while it is off, the chosen unit is handed to the recipient selector.
 */
import type { Unit } from '@/api/records';
import { useTranslation } from '@/i18n/text';
import { Fields } from '@/kit/fields/Fields';
import { RecipientSelector } from '@/kit/fields/RecipientSelector';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { UnitField } from '@/kit/fields/UnitField';
import type { FormPart } from '@/kit/forms/useForm';
import type { AsyncData } from '@/kit/loading/useAsyncData';
import type { WalkInForm } from './walkIn';

interface Props {
  form: FormPart<WalkInForm>;
  units: AsyncData<Unit[]>;
  /** Switching to the administration clears the chosen unit. */
  forgetful?: boolean;
}

/** Whom a walk-in visits: the administration, or a unit and those of its people who are told. */
export function HostFields({ form: { field, values, set }, units, forgetful = false }: Props) {
  // Without `forgetful`, switching to the administration leaves `unitId` in the form's values, so
  // the same unit shows again when the switch goes back. `recipients` is not touched by the switch
  // in either case.
  const { t } = useTranslation('security');
  return (
    <Fields>
      <Fields card>
        <SwitchRow
          {...field('forAdministration')}
          onChange={(on) => set({ forAdministration: on, ...(on && forgetful && { unitId: null }) })}
          label={t('registerVisit.forAdminLabel')}
          help={t('registerVisit.forAdminHint')}
        />
      </Fields>
      {!values.forAdministration && (
        <>
          <UnitField
            {...field('unitId')}
            units={units}
            failure={t('registerVisit.unitsLoadError')}
            label={t('common.destinationUnit')}
            placeholder={t('common.selectUnit')}
            required
          />
          <RecipientSelector {...field('recipients')} unitId={values.unitId} />
        </>
      )}
    </Fields>
  );
}
