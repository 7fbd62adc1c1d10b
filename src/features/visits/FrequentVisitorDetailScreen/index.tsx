/*
 * Loads one visitor together with the QR picture and shows the pass, the facts and the buttons
 * that fit the visitor's state. The load result feeds the render function, and the actions feed
 * back into it: a change is merged into the loaded data, and a removal leaves the screen. One ref
 * ties the card to the share action, which captures what PassCard has drawn.
 */
import { useRef } from 'react';
import type { ViewInstance } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '@/api/frequentVisitors';
import { fallBackTo } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { DeleteButton } from '@/kit/DeleteButton';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { ErrorState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useVisitorActions } from '../useVisitorActions';
import { FrequentVisitorFacts } from './FrequentVisitorFacts';
import { PassCard } from './PassCard';
import { useSharePass } from './useSharePass';

/** A frequent visitor's pass, as the person who gave it sees it. */
export default function FrequentVisitorDetailScreen({ navigation, route }: ScreenProps<'FrequentVisitorDetail'>) {
  const { t } = useTranslation('owner');
  // This id is the load's only dependency, so another visitorId starts a new load.
  const { visitorId } = route.params;
  // The picture never changes, so one is enough for as long as the screen is open.
  const picture = useRef(route.params.qrCode ?? '');
  // The visitor comes first, so a failing getById fails the whole load before a picture is asked
  // for. A failing getQR does not: it turns into '' and the visitor is shown without a code.
  const load = useAsyncData(async () => {
    const { frequentVisitor } = await frequentVisitorsAPI.getById(visitorId);
    // The right side of ||= runs only while the ref holds ''. With a picture from the route or
    // from an earlier load, getQR is not called at all.
    picture.current ||= await frequentVisitorsAPI.getQR(visitorId).then(
      ({ qrCode }) => qrCode ?? '',
      fallBackTo(''), // asked for again with the next load
    );
    // The cast adds undefined to the type, so the compiler makes the render function handle a
    // reply without a visitor.
    return { visitor: frequentVisitor as FrequentVisitor | undefined, picture: picture.current };
  }, [visitorId]);
  // Merges the given fields into the loaded visitor without a request: { isActive: false } changes
  // that field and keeps the name, the schedule and the picture. If nothing is loaded, or the
  // reply had no visitor, the data stays as it is.
  const changeVisitor = (fields: Partial<FrequentVisitor>) =>
    load.setData((was) => was && { ...was, visitor: was.visitor && { ...was.visitor, ...fields } });

  // Stays null until PassCard has mounted with a picture, because the View that takes the ref is
  // drawn only then.
  const card = useRef<ViewInstance>(null);
  const share = useSharePass(card);
  const { deactivate, reactivate, remove } = useVisitorActions('freqVisitorDetail', {
    onChange: changeVisitor,
    // Back to the list that is open below, not to a second one.
    onRemove: () => navigation.popTo('FrequentVisitors'),
  });

  return (
    <AsyncScreen load={load} width="form">
      {({ visitor, picture: uri }) => {
        // A load can succeed and still bring no visitor. Everything below reads the visitor's
        // fields, so this check has to come first.
        if (!visitor) {
          return <ErrorState message={t('freqVisitorDetail.notFound')} error={null} onRetry={load.reload} />;
        }
        // An active pass can be shared and deactivated; an inactive one gets the warning and a
        // reactivate button where the share button was. Edit and delete are there in both states.
        const { isActive } = visitor;
        return (
          <>
            <Notice tone="warning" icon="ban" alert text={!isActive && t('freqVisitorDetail.inactiveBanner')} />
            <PassCard ref={card} visitor={visitor} picture={uri} />

            {isActive ? (
              <Button
                title={t('freqVisitorDetail.shareQr')}
                icon="share-2"
                fullWidth
                loading={share.busy}
                onPress={() => share.run(visitor)}
              />
            ) : (
              <Button
                title={t('freqVisitorDetail.reactivate')}
                fullWidth
                loading={reactivate.busy}
                onPress={() => reactivate.run(visitor)}
              />
            )}
            <Button
              title={t('freqVisitorDetail.edit')}
              icon="pencil"
              variant="outline"
              fullWidth
              onPress={() => navigation.navigate('CreateFrequentVisitor', { visitor })}
            />

            <FrequentVisitorFacts visitor={visitor} />

            {isActive && (
              <Button
                title={t('freqVisitorDetail.deactivate')}
                variant="outline"
                fullWidth
                loading={deactivate.busy}
                onPress={() => deactivate.run(visitor)}
              />
            )}
            <DeleteButton
              title={t('freqVisitorDetail.delete')}
              loading={remove.busy}
              onPress={() => remove.run(visitor)}
            />
          </>
        );
      }}
    </AsyncScreen>
  );
}
