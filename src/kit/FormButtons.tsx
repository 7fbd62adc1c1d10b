import { useNavigation } from '@react-navigation/native';
import { text } from '../i18n/text';
import { ButtonRow } from './ButtonRow';

interface Props {
  /** On the button that sends the form. */
  title: string;
  /** What it says to screen readers meanwhile. */
  sending?: string;
  busy: boolean;
  /** While something else is done to the record. */
  disabled?: boolean;
  onSubmit: () => void;
}

/** The footer of a form on a page of its own: back without a change, or send it. */
export function FormButtons({ title, sending, busy, disabled = false, onSubmit }: Props) {
  const navigation = useNavigation();
  return (
    <ButtonRow
      buttons={[
        { title: text('common:cancel'), variant: 'outline', disabled: busy || disabled, onPress: navigation.goBack },
        { title, accessibilityLabel: busy ? sending : undefined, loading: busy, disabled, onPress: onSubmit },
      ]}
    />
  );
}
