import { Children, Fragment, type ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Card } from '../Card';
import { Divider } from '../Divider';

interface Props {
  title?: string;
  children: ReactNode;
  /** The style of the card around the rows. */
  style?: StyleProp<ViewStyle>;
}

/** Rows of a menu or of settings in one card, with a line between them. */
export const RowGroup = ({ title, children, style }: Props) => (
  <View style={styles.group}>
    {!!title && (
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
    )}
    <Card variant="outlined" noPadding style={style}>
      {Children.toArray(children).map((row, at) => (
        <Fragment key={at}>
          {at > 0 && <Divider />}
          {row}
        </Fragment>
      ))}
    </Card>
  </View>
);

const styles = StyleSheet.create({
  group: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
});
