import { useNavigation } from '@react-navigation/native';
import { text } from '@/i18n/text';
import { ButtonRow } from '../ButtonRow';

interface Props {
  /** On the button that sends the form. */
  title: string;
  /** What it says to screen readers meanwhile. */
  sending?: string;
  busy?: boolean;
  /** While something else is done to the record. */
  disabled?: boolean;
  /** What is sent takes something away. */
  danger?: boolean;
  onSubmit: () => void;
  /** On the other button. */
  cancel?: string;
  /** In a dialog or sheet: closes it. Left out, the page is left. */
  onCancel?: () => void;
}

/** Half a phone's width holds no more in one line. */
const SHORT = 16;

/** The end of a form: back without a change, or send it. */
export function FormButtons({ title, sending, busy = false, disabled = false, danger, onSubmit, ...rest }: Props) {
  const navigation = useNavigation();
  const { cancel = text('common:cancel'), onCancel = navigation.goBack } = rest;
  return (
    <ButtonRow
      buttons={[
        { title: cancel, variant: 'outline', disabled: busy || disabled, onPress: onCancel },
        {
          title,
          variant: danger ? 'destructive' : 'primary',
          accessibilityLabel: busy ? sending : undefined,
          loading: busy,
          disabled,
          onPress: onSubmit,
          style: title.length > SHORT && { flexBasis: 'auto' },
        },
      ]}
    />
  );
}
