import { Alert, type AlertButton } from 'react-native';

export interface SystemAlert {
  title: string;
  message?: string;
  buttons: Pick<AlertButton, 'text' | 'style'>[];
  onAnswer: (index: number) => void;
}

/** The system's own dialog: Android shows three buttons at most. False where there is none. */
export function showSystemAlert({ title, message, buttons, onAnswer }: SystemAlert): boolean {
  Alert.alert(
    title,
    message,
    buttons.map((button, index) => ({ ...button, onPress: () => onAnswer(index) })),
    { cancelable: true, onDismiss: () => onAnswer(-1) },
  );
  return true;
}
