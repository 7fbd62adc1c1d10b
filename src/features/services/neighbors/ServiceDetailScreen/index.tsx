/*
 * Shows a single service and offers what the signed-in user may do with it. The route brings a
 * whole listing or just an id; the id drives the loading, and what is drawn comes from the loaded
 * record. `standingOf` turns that record and the user into rights, which decide on the suspension
 * card and the buttons for reporting, editing and deleting. Reactivating and deleting share one
 * busy state, and both go back when they succeed.
 */
import { useState } from 'react';
import { serviceCatalogAPI } from '@/api/serviceCatalog';
import { COLORS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { WidePicture } from '@/kit/files/WidePicture';
import { useAction } from '@/kit/forms/useAction';
import { useHandedOn } from '@/kit/layout/broughtBack';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { callPhone, openChatWith } from '@/kit/values/share';
import { useAuth } from '@/session/session';
import { standingOf } from './standing';
import { ReportDialog } from './ReportDialog';
import { ServiceCard } from './ServiceCard';
import { SuspensionCard } from './SuspensionCard';

/** One listing of the directory: how to reach whoever offers it, and what may be done about it. */
export default function ServiceDetailScreen({ navigation, route }: ScreenProps<'ServiceDetail'>) {
  const { t } = useTranslation('services');
  const { user } = useAuth();
  const { listing: opened, listingId } = route.params ?? {};
  // The handed-on listing wins over the bare id. With `||` an empty id is passed over as well, and
  // if neither is there the empty result turns loading off below.
  const id = opened?._id || listingId || '';
  const load = useAsyncData(() => serviceCatalogAPI.get(id), [id], {
    known: useHandedOn(opened),
    enabled: !!id,
  });
  // The dialog is mounted only while this is true, so closing it also discards its component.
  const [isReporting, setReporting] = useState(false);

  // Sets the status back to `ACTIVE`. Unlike deleting, it runs without a question first.
  const reactivate = useAction(() => serviceCatalogAPI.setStatus(id, 'ACTIVE'), {
    repeatable: true,
    about: () => load.data?.name,
    success: t('detail.reactivated'),
    failure: t('detail.reactivateFailed'),
    whenInFront: () => navigation.goBack(),
  });
  const remove = useAction(() => serviceCatalogAPI.remove(id), {
    // Deleting is confirmed first, with a cancel text of its own.
    ask: () => ({
      title: t('detail.deleteConfirm'),
      message: t('detail.deleteMessage'),
      confirmText: t('detail.delete'),
      cancelText: t('detail.cancel'),
      destructive: true,
    }),
    repeatable: true,
    // A function, so the name is taken from the loaded data when it is asked for; on the first
    // render there may be none.
    about: () => load.data?.name,
    success: t('detail.deleted'),
    failure: t('detail.deleteFailed'),
    whenInFront: () => navigation.goBack(),
  });
  // Either action disables the buttons of both, so a service can't be deleted halfway through its
  // reactivation. The spinners still follow their own action.
  const busy = reactivate.busy || remove.busy;

  return (
    <AsyncScreen load={load} gone={{ icon: 'wrench', title: t('detail.unavailable') }}>
      {(listing) => {
        // The default gives the call label and both phone buttons a string even if the service has
        // no phone.
        const { name, phone = '', image, status } = listing;
        // The rights differ by role and poster. An `ADMIN` looking at another's ordinary service
        // may manage it but not edit it, and so sees the delete button alone; the poster gets both
        // and no report button.
        const { mayEdit, mayManage, mayReport } = standingOf(listing, user);
        // Kept apart because it joins the row only with `mayEdit`. The row itself asks for
        // `mayManage`, which hides no edit button: whoever may edit, the poster or an operator on
        // a promoted service, may also manage.
        const edit = {
          title: t('detail.edit'),
          icon: 'pencil' as const,
          variant: 'outline' as const,
          disabled: busy,
          // Hands over the loaded record, which may be newer than the one this screen was opened
          // with.
          onPress: () => navigation.navigate('CreateService', { listing }),
        };
        return (
          <>
            {!!image?.url && <WidePicture url={image.url} label={name} height={200} />}
            <ServiceCard listing={listing} />
            <ButtonRow
              buttons={[
                {
                  title: t('detail.call'),
                  icon: 'phone',
                  accessibilityLabel: t('detail.callPhone', { phone }),
                  onPress: () => callPhone(phone),
                },
                {
                  title: t('detail.whatsapp'),
                  icon: 'message-circle',
                  variant: 'outline',
                  onPress: () => openChatWith(phone),
                },
              ]}
            />
            {mayManage && status === 'SUSPENDED' && (
              <SuspensionCard
                reports={listing.reports}
                busy={reactivate.busy}
                disabled={busy}
                onReactivate={reactivate.run}
              />
            )}
            {mayReport && (
              <Button
                title={t('detail.report')}
                icon="flag"
                variant="text"
                color={COLORS.warning}
                disabled={busy}
                onPress={() => setReporting(true)}
              />
            )}
            {mayManage && (
              <ButtonRow
                buttons={[
                  ...(mayEdit ? [edit] : []),
                  {
                    title: t('detail.delete'),
                    icon: 'trash',
                    variant: 'danger',
                    loading: remove.busy,
                    disabled: busy,
                    onPress: remove.run,
                  },
                ]}
              />
            )}
            {isReporting && <ReportDialog listing={listing} onClose={() => setReporting(false)} />}
          </>
        );
      }}
    </AsyncScreen>
  );
}
