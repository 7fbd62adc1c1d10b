import { useEffect, useRef } from 'react';
import { StyleSheet, Text, type ViewInstance } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { show } from '@/kit/layout/scrolling';
import { LiveRegion } from '@/kit/LiveRegion';
import { Notice } from '@/kit/Notice';

export interface SendFailure {
  message: string;
  /** There was no response: another try may succeed. */
  isCutOff: boolean;
}

/** Scrolls itself into view: it may be below the edge of the screen or under the keyboard. */
export function SendError({ failure }: { failure: SendFailure | null }) {
  const { t } = useTranslation('patrol');
  const place = useRef<ViewInstance>(null);
  useEffect(() => {
    if (failure && place.current) show(place.current);
  }, [failure]);
  return (
    <LiveRegion ref={place} alert>
      {failure && (
        <Notice tone="danger" icon={failure.isCutOff ? 'wifi-off' : 'triangle-alert'} text={failure.message}>
          {failure.isCutOff && <Text style={styles.hint}>{t('scan.sendErrorHint')}</Text>}
        </Notice>
      )}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({ hint: TEXTS.small });
