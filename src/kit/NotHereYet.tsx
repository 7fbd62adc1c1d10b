import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { COLORS } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { EmptyState } from './states';

/** Stands behind the routes whose screens are still to be built. */
export function NotHereYet() {
  const { t } = useTranslation('common');
  const navigation = useNavigation();
  const aboveTabs = navigation.getState()?.type === 'stack'; // some of these routes have no header to go back with
  return (
    <View style={styles.frame}>
      <EmptyState
        icon="construction"
        title={t('notHereYet.title')}
        message={t('notHereYet.message')}
        actionLabel={aboveTabs ? t('back') : undefined}
        onAction={navigation.goBack}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, justifyContent: 'center', backgroundColor: COLORS.background },
});
