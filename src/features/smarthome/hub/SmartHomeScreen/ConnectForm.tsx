/*
 * Asks for the cloud credentials and region and sends them to the server. The form's state is made
 * by a hook that the screen calls, while the component draws it and redirects "back" as long as it
 * is mounted. Submitting runs the check, then the trimmed request; success empties the credentials
 * and calls `onConnected`.
 */
import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { smartHomeAPI, type CloudAccount } from '@/api/smartHome';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useBackToClose } from '@/kit/layout/browserBack';
import { useIsInFront } from '@/kit/layout/focus';

const CONNECT_REGIONS = ['us', 'eu', 'cn', 'in'] as const;
const EMPTY: CloudAccount = { clientId: '', clientSecret: '', region: 'us' };

/** Belongs to the screen and not to `ConnectForm`, so that what was typed is still there when the form opens again. */
export function useConnectForm(onConnected: () => void) {
  const { t } = useTranslation('smarthome');
  const form = useForm(EMPTY, {
    // Blanks alone count as missing. Both fields are checked in one go, so both messages can show
    // together.
    check: ({ clientId, clientSecret }) => ({
      clientId: !clientId.trim() && t('connect.clientIdRequired'),
      clientSecret: !clientSecret.trim() && t('connect.clientSecretRequired'),
    }),
    // Trims what is sent, not what stands in the fields: " abc123def " goes out without its
    // spaces.
    send: (values) => smartHomeAPI.connect(trimmed(values)),
    done: () => {
      // Without this the credentials would be there again when the form is next opened, as its
      // state outlives the component. The region is not reset.
      form.fill({ clientId: '', clientSecret: '' });
      onConnected();
    },
    repeatable: true,
    success: ({ devicesFound }) => t('alerts.connectedMessage', { count: devicesFound }),
    failure: t('alerts.connectFailedGeneric'),
    leave: false,
  });
  return form;
}

/** The form replaces the device list on the same screen: "back" returns to the list instead of leaving the screen. */
function useBackToDevices(close: () => void) {
  const navigation = useNavigation();
  useBackToClose(useIsInFront(), close);
  // Holds up the removal of the screen for as long as the form is mounted.
  usePreventRemove(true, ({ data: { action } }) => {
    // The action was already stopped when this runs. Going back closes the form; any other action,
    // such as a reset, has to be dispatched again or it would be lost.
    if (action.type === 'GO_BACK' || action.type === 'POP') close();
    else navigation.dispatch(action);
  });
}

/**
 * `form` comes from the parent so that unmounting this component doesn't discard the input.
 */
interface Props {
  form: ReturnType<typeof useConnectForm>;
  onCancel: () => void;
}

/** Links the building to its project in the device cloud. */
export function ConnectForm({ form, onCancel }: Props) {
  const { t } = useTranslation('smarthome');
  useBackToDevices(onCancel);
  return (
    <FormScreen
      footer={
        <FormButtons
          title={t('connect.submit')}
          busy={form.busy}
          onSubmit={form.submit}
          cancel={t('connect.cancel')}
          onCancel={onCancel}
        />
      }
    >
      <Input
        {...form.field('clientId')}
        {...FIELDS.code}
        label={t('connect.clientIdLabel')}
        placeholder={t('connect.clientIdPlaceholder')}
        returnKeyType="next"
        required
      />
      <Input
        {...form.field('clientSecret')}
        {...FIELDS.secretCode}
        label={t('connect.clientSecretLabel')}
        placeholder={t('connect.clientSecretPlaceholder')}
        returnKeyType="done"
        onSubmitEditing={form.submit}
        required
      />
      <SegmentedControl
        {...form.field('region')}
        label={t('connect.regionLabel')}
        options={CONNECT_REGIONS.map((region) => ({ value: region, label: t(`connect.regions.${region}`) }))}
      />
    </FormScreen>
  );
}
