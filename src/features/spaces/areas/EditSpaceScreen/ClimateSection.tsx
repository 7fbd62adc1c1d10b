/*
 * Lists the air conditioners that serve one area, each with its programme in words and a button to
 * the programme's screen. The component loads the units itself, but whether the section is open is
 * up to the parent, which hears of changes through onToggle.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { smartHomeAPI, type ClimateAc } from '@/api/smartHome';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { letterRoom } from '@/kit/layout/letters';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { programSummary } from '@/kit/values/programSummary';
import { FormSection } from '../spaceForm/FormSection';

interface Props {
  spaceId: string;
  open: boolean;
  onToggle: (open: boolean) => void;
}

/** The air conditioners of an area and their programmes. */
export function ClimateSection({ spaceId, open, onToggle }: Props) {
  const { t } = useTranslation('adminUsers');
  const navigation = useNavigation();
  // Until the answer arrives, the initial empty list makes the section show its texts for an area
  // without units.
  const { data: acs } = useAsyncData(
    async () => {
      // The call takes no area, so the choice is made here. A unit tied to two areas shows up in
      // both, and one without spaces in neither.
      const all = (await smartHomeAPI.getClimates()).acs ?? [];
      return all.filter(({ spaces }) => spaces?.some(({ id }) => id === spaceId));
    },
    [spaceId],
    { initial: [] },
  );
  // Joining no names gives an empty string, so || moves on to the text for none; units A and B
  // give "A · B".
  return (
    <FormSection
      title={t('spaceForm.sections.climate')}
      subtitle={t('spaceForm.climate.help')}
      summary={acs.map(({ name }) => name).join(' · ') || t('spaceForm.climate.none')}
      open={open}
      onToggle={onToggle}
    >
      {acs.map((ac) => (
        <Ac key={ac.id} ac={ac} />
      ))}
      {!acs.length && <Text style={styles.text}>{t('spaceForm.climate.noneHelper')}</Text>}
      <Button
        title={t('spaceForm.climate.goSmartHome')}
        variant="text"
        size="small"
        onPress={() => navigation.navigate('SmartHome')}
      />
    </FormSection>
  );
}

/**
 * Needs two translators: the button's words are in adminUsers, those of the programme summary in
 * smarthome. The accessibility label adds the unit's name, since the buttons otherwise all read
 * the same.
 */
function Ac({ ac }: { ac: ClimateAc }) {
  const { t } = useTranslation('adminUsers');
  const { t: ofClimate } = useTranslation('smarthome');
  const navigation = useNavigation();
  return (
    <View style={styles.ac}>
      <View style={styles.texts}>
        <Text style={styles.name}>{ac.name}</Text>
        <Text style={styles.text}>{programSummary(ac, ofClimate)}</Text>
      </View>
      <Button
        title={t('spaceForm.climate.configure')}
        accessibilityLabel={`${t('spaceForm.climate.configure')}: ${ac.name}`}
        variant="outline"
        size="small"
        onPress={() => navigation.navigate('AcProgram', { deviceId: ac.id, deviceName: ac.name })}
      />
    </View>
  );
}

/**
 * The texts ask for a basis of letterRoom(140); when the row can't hold that beside the button,
 * flexWrap moves the button below.
 */
const styles = StyleSheet.create({
  ac: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: letterRoom(140), gap: 2 },
  name: TEXTS.strong,
  text: TEXTS.small,
});
