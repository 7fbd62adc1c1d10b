import { View } from 'react-native';
import type { IconName } from '../../../kit/Icon';
import { IconLine } from '../../../kit/IconLine';

interface Props {
  icon: IconName;
  /** What the icon says. */
  label: string;
  lines?: number;
  children?: string;
}

/** A detail whose icon is read out. Nothing without a text. */
export const Detail = ({ icon, label, lines, children }: Props) =>
  !!children && (
    <View accessible role="group" aria-label={`${label}: ${children}`}>
      <IconLine icon={icon} lines={lines}>
        {children}
      </IconLine>
    </View>
  );
