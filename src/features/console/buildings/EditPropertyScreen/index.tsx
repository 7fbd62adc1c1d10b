/*
 * Edits one building, which is kept as two records: the property and its assistant's settings.
 * `read` loads both, `valuesOf` turns them into one set of form values, and the cards change
 * those. On saving, the values are compared with the stored ones part by part, so a request goes
 * out just for a part that changed, the property first.
 */
import { aiConfigAPI } from '@/api/aiConfig';
import { propertiesAPI } from '@/api/properties';
import { fallBackTo } from '@/config/log';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { validatePropertyBasics } from '../basics';
import { PropertyBasicFields } from '../PropertyBasicFields';
import { validateCoords } from './coordinates';
import { hasWrongPoint } from './emailAlias';
import { AddressCard, AssistantCard, ListingsCard } from './sections';
import {
  assistantFieldsOf,
  hasKeyFor,
  isAssistantChanged,
  isKeyed,
  isPropertyChanged,
  propertyFieldsOf,
  TOGETHER,
  valuesOf,
  type Stored,
} from './values';

/** The form also opens without the assistant's settings, if only they fail to load. */
async function read(id: string, known?: Stored): Promise<Stored> {
  const { property } = await propertiesAPI.getById(id);
  // On the first load nothing is known yet, so a failed request leaves `assistant` undefined; on a
  // reread the settings known before are kept. A failure of the property's request isn't caught
  // here and fails the whole read.
  return { property, assistant: await aiConfigAPI.get(id).catch(fallBackTo(known?.assistant)) };
}

/** What the operator sets for one building. */
export default function EditPropertyScreen({ navigation, route }: ScreenProps<'EditProperty'>) {
  const { propertyId } = route.params;
  const load = useAsyncData(() => read(propertyId), [propertyId], { reloadOnFocus: false, fresh: true });
  return (
    <AsyncForm load={load}>
      {(loaded) => <PropertyForm key={propertyId} loaded={loaded} onSaved={navigation.goBack} />}
    </AsyncForm>
  );
}

function PropertyForm({ loaded, onSaved }: { loaded: Stored; onSaved: () => void }) {
  const { t } = useTranslation('superadmin');
  const { refreshUser } = useAuth();
  const form = useForm(valuesOf, {
    record: loaded,
    reread: (known) => read(known.property._id, known),
    together: TOGETHER,
    check: (values, { assistant }) => {
      // Both coordinates share one form field, so the first error stands for the pair: latitude
      // "8.98" with an empty longitude gives no latitude error, and the longitude's is used.
      const { latitude, longitude } = values.allowBrokerListings ? validateCoords(values.location, t) : {};
      const { provider, apiKey } = values;
      return {
        ...validatePropertyBasics(values, t),
        emailAlias: hasWrongPoint(values.emailAlias) && t('emailAlias.wrongPoint'),
        location: latitude ?? longitude,
        apiKey: isKeyed(provider) && !hasKeyFor(provider, assistant) && !apiKey.trim() && t('ai.needKey'),
      };
    },
    changed: (values, saved) => isPropertyChanged(values, saved) || isAssistantChanged(values, saved),
    send: async (values, record): Promise<void> => {
      const { _id } = record.property;
      // Taken before the first request, as the state that both parts are compared with. Saving the
      // property sends no provider, model or key, so the second comparison still holds after it.
      const stored = valuesOf(record);
      if (isPropertyChanged(values, stored)) {
        const { property } = await propertiesAPI.update(_id, propertyFieldsOf(values));
        // If saving the assistant's settings fails, the next try sends only those.
        if (property) form.bringUpToDate({ ...record, property });
      }
      // A typed key counts as a change by itself, since the stored side is compared with an empty
      // key.
      if (isAssistantChanged(values, stored)) {
        await aiConfigAPI.set({ propertyId: _id, ...assistantFieldsOf(values) });
      }
    },
    about: ({ name }) => name,
    done: () => void refreshUser(), // it may be the building that the operator is signed in to
    success: t('editProperty.updateSuccess'),
    failure: ({ said }, values, record) => {
      // The record tells which request failed: while the property's part still differs, it was
      // that one, otherwise the assistant's. The latter has its message shown right here, so null
      // is returned.
      if (isPropertyChanged(values, valuesOf(record))) return said ?? t('editProperty.updateError');
      void showMessage(t('common.error'), t('editProperty.aiSaveError'));
      return null;
    },
    whenInFront: onSaved,
  });

  return (
    <FormScreen footer={<FormButtons title={t('editProperty.save')} busy={form.busy} onSubmit={form.submit} />}>
      <Card variant="outlined" title={t('propertyForm.basicInfo')} gap={SPACING.lg}>
        <PropertyBasicFields form={form} />
      </Card>
      <AddressCard form={form} />
      <ListingsCard form={form} />
      <AssistantCard form={form} stored={form.record.assistant} />
    </FormScreen>
  );
}
