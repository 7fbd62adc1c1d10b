import { useState } from 'react';
import { aiConfigAPI, type AiConfig } from '@/api/aiConfig';
import { propertiesAPI } from '@/api/properties';
import type { Property } from '@/api/records';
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
import type { ScreenProps } from '@/kit/screens';
import { validatePropertyBasics } from '../basics';
import { PropertyBasicFields } from '../PropertyBasicFields';
import { validateCoords } from './coordinates';
import { AddressCard, AssistantCard, ListingsCard } from './sections';
import {
  assistantFieldsOf,
  hasKeyFor,
  isAssistantChanged,
  isKeyed,
  isPropertyChanged,
  propertyFieldsOf,
  valuesOf,
} from './values';

/** What the operator sets for one building. */
export default function EditPropertyScreen({ navigation, route }: ScreenProps<'EditProperty'>) {
  const { propertyId } = route.params;
  const load = useAsyncData(
    async () => {
      const { property } = await propertiesAPI.getById(propertyId);
      return { property, assistant: await aiConfigAPI.get(propertyId).catch(fallBackTo(undefined)) };
    },
    [propertyId],
    { reloadOnFocus: false, fresh: true },
  );
  return (
    <AsyncForm load={load}>
      {(loaded) => <PropertyForm key={propertyId} {...loaded} onSaved={navigation.goBack} />}
    </AsyncForm>
  );
}

interface Props {
  property: Property;
  assistant?: AiConfig;
  onSaved: () => void;
}

function PropertyForm({ property, assistant, onSaved }: Props) {
  const { t } = useTranslation('superadmin');
  /** What the server has: the building and its assistant are saved one after the other. */
  const [stored, setStored] = useState(() => valuesOf(property, assistant));

  const form = useForm(stored, {
    check: (values) => {
      const { latitude, longitude } = values.allowBrokerListings ? validateCoords(values.location, t) : {};
      const { provider, apiKey } = values;
      return {
        ...validatePropertyBasics(values, t),
        location: latitude ?? longitude,
        apiKey: isKeyed(provider) && !hasKeyFor(provider, assistant) && !apiKey.trim() && t('ai.needKey'),
      };
    },
    changed: (values) => isPropertyChanged(values, stored) || isAssistantChanged(values, stored),
    send: async (values) => {
      if (isPropertyChanged(values, stored)) {
        await propertiesAPI.update(property._id, propertyFieldsOf(values));
        const { provider, model, apiKey } = stored;
        setStored({ ...values, provider, model, apiKey });
      }
      if (isAssistantChanged(values, stored)) {
        await aiConfigAPI.set({ propertyId: property._id, ...assistantFieldsOf(values) });
      }
    },
    success: t('editProperty.updateSuccess'),
    failure: ({ said }, values) => {
      if (isPropertyChanged(values, stored)) return said ?? t('editProperty.updateError');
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
      <AssistantCard form={form} stored={assistant} />
    </FormScreen>
  );
}
