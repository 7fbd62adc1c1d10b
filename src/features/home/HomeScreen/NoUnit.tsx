import { StyleSheet } from 'react-native';
import { SPACING } from '@/config/theme';
import { text, useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Notice } from '@/kit/Notice';
import type { Navigation } from '@/kit/routing/openRoute';

/** For residents and owners who have no unit, or no longer: most of the home screen needs one. */
export function NoUnit({ navigation }: { navigation: Navigation }) {
  const { t } = useTranslation('home');
  return (
    <Notice title={t('noUnit.title')} text={t('noUnit.text')}>
      <Button
        title={text('nav:joinUnit')}
        icon="plus"
        size="small"
        onPress={() => navigation.navigate('JoinUnit')}
        style={styles.button}
      />
    </Notice>
  );
}

const styles = StyleSheet.create({ button: { alignSelf: 'flex-start', marginTop: SPACING.sm } });
