/*
 * Shows a form for two credentials, with instructions that can be unfolded above it. The form's
 * values, its submission and the cancelling belong to the credentials prop; this card holds only
 * whether the steps are open. The instructions come from the text catalog, where marked parts turn
 * into bold text, code or links. Between them stands the redirect address to copy: the one passed
 * in, or one built on the media base if that is missing or empty.
 */
import { useState, type ReactNode } from 'react';
import { Platform, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { text as anyText, Trans, useTranslation, type TextKey } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { Notice } from '@/kit/Notice';
import { openAddress } from '@/kit/routing/openAddress';
import { MEDIA_BASE } from '@/kit/values/media';
import { copyAndTell } from '@/kit/values/share';
import type { Credentials } from './useCredentials';

/**
 * The family name differs by platform: Menlo on iOS, and the generic monospace on Android and the
 * web.
 */
const monospaced = Platform.select({ ios: 'Menlo', default: 'monospace' });

interface Props {
  /**
   * The button and the done key on the second field both call form.submit. Cancelling is offered
   * only while editing, and it is disabled during a submission.
   */
  credentials: Credentials;
  /** The address to which the provider redirects once it has the permission. */
  redirectUri?: string;
}

/** Asks for the client ID and secret that the building got from its mail provider, and explains how to get them. */
export function SetupCard({ credentials: { form, editing, cancel }, redirectUri }: Props) {
  const { t } = useTranslation('adminOps');
  // The steps start folded, which leaves the two fields near the top for somebody who already has
  // the values.
  const [showsSteps, setShowsSteps] = useState(false);
  return (
    <Card title={t('mail.setup.title')} gap={SPACING.lg}>
      <Text style={styles.text}>{t('mail.setup.intro')}</Text>
      <Collapsible
        title={t('mail.setup.stepsToggle')}
        open={showsSteps}
        arrows={['chevron-down', 'chevron-right']}
        onChange={setShowsSteps}
      >
        <Rich text="mail.setup.step0" />
        <Rich text="mail.setup.step1" />
        <Rich text="mail.setup.step2" />
        <Rich text="mail.setup.step3" />
        <RedirectAddress address={redirectUri || `${MEDIA_BASE}/api/mail/callback`} />
        <Rich text="mail.setup.step4" />
        <Notice tone="warning">
          <Rich text="mail.setup.note1" />
          <Rich text="mail.setup.note2" />
          <Rich text="mail.setup.note3" />
        </Notice>
      </Collapsible>
      <Input
        {...form.field('clientId')}
        {...FIELDS.code}
        label={t('mail.setup.clientId')}
        placeholder="1234567890-abc123.apps.googleusercontent.com"
        returnKeyType="next"
      />
      <Input
        {...form.field('clientSecret')}
        {...FIELDS.secretCode}
        label={t('mail.setup.clientSecret')}
        placeholder="GOCSPX-••••••••"
        returnKeyType="done"
        onSubmitEditing={form.submit}
      />
      <Button title={t('mail.setup.save')} fullWidth loading={form.busy} onPress={form.submit} />
      <Text style={styles.note}>{t('mail.setup.secretNote')}</Text>
      {editing && <Button title={t('common.cancel')} variant="text" disabled={form.busy} onPress={cancel} />}
    </Card>
  );
}

/** To be copied: the provider takes only exactly this address. */
const RedirectAddress = ({ address }: { address: string }) => (
  <View style={styles.address}>
    <Text selectable style={styles.code}>
      {address}
    </Text>
    <Button
      title={anyText('owner:createResident.copyLink')}
      icon="copy"
      variant="outline"
      size="small"
      onPress={() => void copyAndTell(address)}
    />
  </View>
);

/** A name or an address from the provider's pages. An address is a link. */
function Code({ children }: { children?: ReactNode }) {
  // The children may be one text, a list of texts or nothing. Wrapping, flattening and joining
  // gives a single string in each case: "client" and "Id" become "clientId", and undefined becomes
  // an empty text.
  const address = [children].flat().join('');
  if (!address.startsWith('https://')) return <Text style={styles.code}>{children}</Text>;
  // Opens the joined address, while the children are rendered as they came.
  return (
    <Text role="link" onPress={() => openAddress(address)} style={[styles.code, styles.link]}>
      {children}
    </Text>
  );
}

/** A text of the catalog with its bold parts and its codes. */
function Rich({ text }: { text: TextKey<'adminOps'> }) {
  const { t } = useTranslation('adminOps');
  // The keys are the names of the tags in the catalog's texts, so renaming one here means renaming
  // it in each translation. The code element is given without children; the marked part of the
  // text becomes its content, which is why Code declares them as optional.
  const components = { b: <Text style={styles.bold} />, code: <Code /> };
  return (
    <Text style={styles.text}>
      <Trans t={t} i18nKey={text} components={components} />
    </Text>
  );
}

/**
 * Bold and code set no size of the quiet text around them except for code's own 14; nested Text
 * inherits what it does not set.
 */
const styles = StyleSheet.create({
  text: TEXTS.quiet,
  note: TEXTS.small,
  bold: { fontFamily: FONTS.semiBold, color: COLORS.text },
  code: { fontFamily: monospaced, fontSize: 14, color: COLORS.accent },
  link: { textDecorationLine: 'underline' },
  address: { gap: SPACING.md, padding: SPACING.md, borderRadius: RADIUS.sm, backgroundColor: COLORS.inputBackground },
});
