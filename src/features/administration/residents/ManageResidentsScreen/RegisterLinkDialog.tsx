/*
 * Asks how many people a registration link is for and whether they are tenants, requests it, and
 * then offers it for sharing in the same dialog. `link` decides which half is drawn: the choices
 * while it is unset, the finished link afterwards. `generate` fills it and `close` clears it.
 * While the request runs, the choices and the cancel button are disabled.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { residentsAPI } from '@/api/residents';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Tick } from '@/kit/fields/Tick';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { openWhatsApp } from '@/kit/values/share';
import { needLink } from '../invitation';
import { ShareLink } from '../ShareLink';

/**
 * Strings, because they serve as the chips' values and labels; `Number` converts them for the
 * request and the counted texts.
 */
const MOST = ['1', '2', '3', '4', '5'];

interface Props {
  /**
   * The parent holds this: the dialog can't hide itself, only ask for it through `onClose`.
   */
  visible: boolean;
  onClose: () => void;
}

/** A link by which people register themselves in the owner's unit. Each opening makes a new one. */
export function RegisterLinkDialog({ visible, onClose }: Props) {
  const { t } = useTranslation('owner');
  // Has to be one of `MOST` for a chip to appear chosen. `close` leaves this and `isTenant` alone,
  // so while the dialog stays mounted, the next opening offers the last choice.
  const [most, setMost] = useState('5');
  const [isTenant, setIsTenant] = useState(false);
  const [link, setLink] = useState<string>();
  // With '3' chosen, the request carries `maxUses: 3`. What `needLink` returns goes to `setLink`,
  // which turns the dialog to its second half.
  const generate = useAction(
    async () => needLink((await residentsAPI.createInviteLink({ maxUses: Number(most), isTenant })).link),
    { done: setLink, show: 'dialog', failureTitle: t('manageResidents.linkError') },
  );
  // The dialog itself and the buttons for done and cancel all leave through here. If `link`
  // weren't cleared, the next opening would show the old link instead of the choices.
  const close = () => {
    setLink(undefined);
    onClose();
  };

  // The count in the ready text is read from `most` again. It still matches the request, since the
  // chips are disabled while that runs and gone once there is a link.
  return (
    <CardDialog visible={visible} onClose={close} busy={generate.busy} title={t('manageResidents.registerLinkTitle')}>
      {link ? (
        <>
          <Text style={styles.text}>{t('manageResidents.linkReady', { count: Number(most) })}</Text>
          <ShareLink
            link={link}
            title={t('manageResidents.shareLinkWhatsApp')}
            onWhatsApp={() => openWhatsApp(t('manageResidents.registerLinkWaMessage', { link }))}
            onNotCopied={() => toast.info(t('manageResidents.copyHint'))}
          />
          <Button title={t('manageResidents.done')} variant="text" fullWidth onPress={close} />
        </>
      ) : (
        <>
          <Text style={styles.text}>{t('manageResidents.registerLinkDesc')}</Text>
          <ChoiceChips
            label={t('manageResidents.maxResidents')}
            options={MOST.map((value) => ({
              value,
              label: value,
              spoken: t('manageResidents.maxResidentsOption', { count: Number(value) }),
            }))}
            value={most}
            onChange={setMost}
            disabled={generate.busy}
          />
          <Pressable
            role="checkbox"
            aria-checked={isTenant}
            disabled={generate.busy}
            onPress={() => setIsTenant(!isTenant)}
            style={styles.check}
          >
            <Tick checked={isTenant} />
            <Text style={styles.checkText}>{t('manageResidents.linkTenant')}</Text>
          </Pressable>
          <Button
            title={t('manageResidents.generateLink')}
            accessibilityLabel={generate.busy ? t('manageResidents.generating') : undefined}
            fullWidth
            loading={generate.busy}
            onPress={() => void generate.run()}
          />
          <Button title={t('common.cancel')} variant="text" fullWidth disabled={generate.busy} onPress={close} />
        </>
      )}
    </CardDialog>
  );
}

/**
 * `minHeight` keeps the checkbox row easy to hit even when its text takes a single line.
 */
const styles = StyleSheet.create({
  text: TEXTS.quiet,
  check: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  checkText: { ...TEXTS.plain, flex: 1 },
});
