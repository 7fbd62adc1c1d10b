import { StyleSheet, Text } from 'react-native';
import type { Ref, Unit } from '@/api/records';
import { TEXTS } from '@/config/theme';
import { useAuth } from '@/session/session';
import { formatUnit } from './values/units';

interface Props {
  /** For forms: only people with several places need to be told. */
  ifSeveral?: true;
  /** The unit of a record that is changed; unless set, the one in use. */
  unit?: Ref<Unit>;
}

/** Which unit a page is about: its owner may have several. */
export function OwnUnit({ ifSeveral, unit }: Props) {
  const { user } = useAuth();
  const name = formatUnit(unit ?? user?.unitId);
  if (!name || (ifSeveral && (user?.properties?.length ?? 0) < 2)) return null;
  return <Text style={styles.unit}>{name}</Text>;
}

const styles = StyleSheet.create({ unit: TEXTS.strong });
