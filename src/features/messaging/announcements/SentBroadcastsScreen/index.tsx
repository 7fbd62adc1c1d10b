/*
 * Shows the sent announcements under a header with their number and, for those who use the
 * generator, a button to write another. The list does the loading and reports the number through
 * `onCount`; the state kept here feeds it back into the header that the same list draws.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { usesComunicadoGenerator } from '../rules';
import { SentBroadcastsList } from './SentBroadcastsList';

export default function SentBroadcastsScreen({ navigation }: ScreenProps<'SentBroadcasts'>) {
  const { t } = useTranslation('broadcasts');
  const { hasRole } = useAuth();
  // Undefined until the first load has ended. The header then shows an empty text rather than a
  // count of 0, which would claim that nothing was sent.
  const [count, setCount] = useState<number>();
  return (
    <SentBroadcastsList
      navigation={navigation}
      onCount={setCount}
      header={
        <View style={styles.header}>
          <Text style={styles.count}>{count === undefined ? '' : t('sent.count', { count })}</Text>
          {usesComunicadoGenerator(hasRole) && (
            <Button
              size="small"
              icon="plus"
              title={t('sent.new')}
              accessibilityLabel={t('sent.newA11y')}
              onPress={() => navigation.navigate('ComunicadoGenerator')}
            />
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: SPACING.md },
  count: TEXTS.quiet,
});
