/*
 * Lists the building's certifications and leads to the screen where one is added, changed or read.
 * The loaded records are sorted by urgency and drawn as rows, and a press hands the whole record
 * to CertificationEdit. The user's role changes the texts and whether adding is offered, not which
 * records are listed.
 */
import { useMemo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { certificationsAPI, type Certification } from '@/api/certifications';
import { MANAGERS } from '@/api/enums';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { byUrgency } from './certification';
import { CertificationRow } from './CertificationRow';

/** What the building has to have certified regularly, the most urgent first. */
export default function CertificationsScreen({ navigation }: ScreenProps<'Certifications'>) {
  const { t } = useTranslation('adminOps');
  // A reader's press opens the same screen as a manager's, and no role goes along in the
  // parameters, so CertificationEdit has to find out for itself who may write.
  const canEdit = useAuth().hasRole(MANAGERS);
  const load = useAsyncData(async () => (await certificationsAPI.list()).certifications, [], { initial: [] });
  // byUrgency sorts a copy, so the loaded data keeps its own order. The memo sorts again only when
  // a load brings another array.
  const certifications = useMemo(() => byUrgency(load.data), [load.data]);

  // A new certification is announced by isNew and has no record; an existing one travels as the
  // record itself.
  const add = () => navigation.navigate('CertificationEdit', { isNew: true });
  const open = (certification: Certification) => navigation.navigate('CertificationEdit', { certification });

  return (
    <AsyncList
      load={load}
      items={certifications}
      header={
        <>
          <Text style={styles.help}>
            {t(canEdit ? 'certifications.list.header' : 'certifications.list.headerReadOnly')}
          </Text>
          {canEdit && (
            <Button title={t('certifications.list.add')} icon="plus" variant="outline" fullWidth onPress={add} />
          )}
        </>
      }
      empty={{
        icon: 'shield-check',
        title: t('certifications.list.empty'),
        message: canEdit ? t('certifications.list.emptyHint') : undefined,
        actionLabel: canEdit ? t('certifications.list.add') : undefined,
        onAction: add,
      }}
      renderItem={(each) => (
        <CertificationRow
          certification={each}
          hint={t(canEdit ? 'certifications.list.editHint' : 'certifications.list.viewHint')}
          onPress={() => open(each)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ help: TEXTS.quiet });
