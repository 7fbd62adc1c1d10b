/*
 * Renders three cards of the building form: mail address, listings and assistant. They keep no
 * state of their own; values, errors and changes go through the `form` they are given. A typed
 * alias passes through `cleanEmailAlias`, coordinates are checked again to place an error at the
 * right field, and a chosen provider brings its model and an emptied key with it. The assistant's
 * card also needs the stored settings, to know whether a key exists.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AiConfig } from '@/api/aiConfig';
import { AMENITIES, AMENITY_LABELS } from '@/api/listingWords';
import { MAIL_DOMAIN, MAIL_SENDER } from '@/config';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { FieldLabel } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { FIELDS, unfilled } from '@/kit/fields/personFields';
import { PlaceField } from '@/kit/fields/PlaceField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import { PinMap } from '@/platform/PinMap';
import { validateCoords } from './coordinates';
import { cleanEmailAlias, suggestEmailAlias } from './emailAlias';
import { assistantValues, hasKeyFor, isKeyed, PROVIDERS, type BuildingValues } from './values';

interface Props {
  /**
   * `touch` is called when a field is left. It takes the name of a form value, so both coordinates
   * report as `location`.
   */
  form: FormPart<BuildingValues> & { touch: (name: keyof BuildingValues) => void };
}

const Hint = ({ children }: { children: string }) => <Text style={styles.hint}>{children}</Text>;

/** The address that the building's mails come from. */
export function AddressCard({ form }: Props) {
  const { t } = useTranslation('superadmin');
  const { emailAlias, name } = form.values;
  // Worked out from the name as it stands in the form, saved or not: "Torre Sol 2" gives
  // "torresol2". A name without usable characters gives "", which hides the button and leaves the
  // fixed placeholder. The button also goes once an alias is typed, so it can't overwrite one.
  const suggested = suggestEmailAlias(name);
  return (
    <Card variant="outlined" title={t('emailAlias.title')}>
      <Input
        {...form.field('emailAlias')}
        {...FIELDS.email}
        {...unfilled}
        clean={cleanEmailAlias}
        onBlur={() => form.touch('emailAlias')}
        label={t('emailAlias.label')}
        placeholder={suggested || 'phedificio'}
        help={
          emailAlias
            ? t('emailAlias.sendsFrom', { address: `${emailAlias}@${MAIL_DOMAIN}` })
            : t('emailAlias.sendsDefault', { address: MAIL_SENDER })
        }
      />
      {!emailAlias && !!suggested && (
        <Button
          title={t('emailAlias.suggest', { alias: suggested, domain: MAIL_DOMAIN })}
          variant="text"
          size="small"
          disabled={form.busy}
          onPress={() => form.set({ emailAlias: suggested })}
          style={styles.link}
        />
      )}
      <Hint>{t('emailAlias.hint')}</Hint>
    </Card>
  );
}

/**
 * Built once, when the module loads. The values are widened to string because the form keeps
 * amenities as string[].
 */
const AMENITY_OPTIONS = AMENITIES.map((value) => ({ value: value as string, label: AMENITY_LABELS[value] }));

/** Whether owners may offer their units, and what each of their listings begins with. */
export function ListingsCard({ form }: Props) {
  const { t } = useTranslation('superadmin');
  // `error` is kept out of the props spread into `PlaceField`, where the messages go to the two
  // coordinates separately.
  const { error, ...location } = form.field('location');
  // The form holds one error for the pair, so the check is run again to find whose it is: with
  // "95" and "-79.52" the latitude gets the error and the longitude none. Without a form error
  // neither field shows a message.
  const wrong = error ? validateCoords(location.value, t) : {};
  const leave = () => form.touch('location');
  return (
    <Card variant="outlined" title={t('broker.title')} gap={SPACING.lg}>
      <SwitchRow {...form.field('allowBrokerListings')} label={t('broker.allow')} help={t('broker.hint')} />
      {form.values.allowBrokerListings && (
        <>
          <View>
            <FieldLabel label={t('broker.amenitiesTitle')} />
            <Hint>{t('broker.amenitiesHint')}</Hint>
          </View>
          <ChoiceChips
            multiple
            {...form.field('amenities')}
            accessibilityLabel={t('broker.amenitiesTitle')}
            options={AMENITY_OPTIONS}
          />
          <PlaceField
            {...location}
            label={t('broker.locationTitle')}
            help={t(PinMap ? 'broker.locationHint' : 'broker.coordsHint')}
            latitude={{ label: t('broker.lat'), placeholder: '8.98', error: wrong.latitude, onBlur: leave }}
            longitude={{ label: t('broker.lng'), placeholder: '-79.52', error: wrong.longitude, onBlur: leave }}
          />
        </>
      )}
    </Card>
  );
}

/** `stored`: the settings as they were last saved. */
export function AssistantCard({ form, stored }: Props & { stored?: AiConfig }) {
  const { t } = useTranslation('superadmin');
  // Choosing a provider has to set model and key in the same step, or a key typed for one provider
  // could be saved for another.
  const { provider } = form.values;
  // True just for the provider that the key was saved with. If "claude" is stored with a key,
  // choosing "gemini" empties model and key and makes the key required; going back to "claude"
  // brings the stored model again and needs no new key.
  const keyStored = hasKeyFor(provider, stored);
  return (
    <Card variant="outlined" title={t('ai.title')} gap={SPACING.lg}>
      <Hint>{t('ai.subtitle')}</Hint>
      <ChoiceChips
        {...form.field('provider')}
        accessibilityLabel={t('ai.title')}
        options={PROVIDERS.map((value) => ({ value: value as string, label: t(`ai.providers.${value}`) }))}
        onChange={(chosen) => form.set(assistantValues(chosen, stored))}
      />
      {isKeyed(provider) && (
        <View style={styles.fields}>
          <Input
            {...form.field('apiKey')}
            {...FIELDS.newPassword}
            {...unfilled}
            label={t('ai.apiKey')}
            placeholder={t(keyStored ? 'ai.keySet' : 'ai.keyPlaceholder')}
            required={!keyStored}
          />
          <Input
            {...form.field('model')}
            {...unfilled}
            autoCapitalize="none"
            autoCorrect={false}
            onNext={undefined}
            label={t('ai.model')}
            placeholder={t('ai.modelPlaceholder')}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * `link` may be at most as wide as the card, since its title holds an alias of up to 40 characters
 * and the mail domain.
 */
const styles = StyleSheet.create({
  fields: { gap: SPACING.lg },
  hint: TEXTS.small,
  // So that its text begins where the field's does.
  link: { alignSelf: 'flex-start', maxWidth: '100%', marginLeft: -SPACING.md },
});
