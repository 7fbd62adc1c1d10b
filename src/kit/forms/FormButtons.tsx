import { useNavigation } from '@react-navigation/native';
import { text } from '@/i18n/text';
import { ButtonRow } from '../ButtonRow';

interface Props {
  /** The text of the button that sends the form. */
  title: string;
  /** That button's label for screen readers while `busy`. */
  sending?: string;
  busy?: boolean;
  /** For while another action on the same record is running. */
  disabled?: boolean;
  /** Makes the button solid red, for a form that deletes or cancels something. */
  danger?: boolean;
  onSubmit: () => void;
  /** The other button's text, "Cancelar" unless set. */
  cancel?: string;
  /** What the other button does, such as closing a dialog. Unless set, it goes back to the previous screen. */
  onCancel?: () => void;
}

/** The most letters that fit on a button of half a phone's width. */
const SHORT = 16;

/** The two buttons at the end of a form: cancel, and send it. */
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
