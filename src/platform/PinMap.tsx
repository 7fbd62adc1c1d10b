import { useEffect, useRef, type ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type MapView from 'react-native-maps';
import { IS_HUAWEI } from '../config';

export interface Point {
  latitude: number;
  longitude: number;
}
export interface PinMapProps {
  /** Null as long as there is none: a press on the map sets the first. */
  point: Point | null;
  onChange: (point: Point) => void;
  style?: StyleProp<ViewStyle>;
}

/** Where the map begins without a point: Panama City as a whole. */
const CITY = { latitude: 8.99, longitude: -79.51, latitudeDelta: 0.15, longitudeDelta: 0.15 };
/** A few blocks. */
const NEAR = { latitudeDelta: 0.006, longitudeDelta: 0.006 };

function GoogleMap({ point, onChange, style }: PinMapProps) {
  const { default: Map, Marker } = require('react-native-maps') as typeof import('react-native-maps');
  const map = useRef<MapView>(null);
  const { latitude, longitude } = point ?? {};
  useEffect(() => {
    if (latitude !== undefined && longitude !== undefined) {
      map.current?.animateToRegion({ latitude, longitude, ...NEAR });
    }
  }, [latitude, longitude]);
  return (
    <Map
      ref={map}
      initialRegion={point ? { ...point, ...NEAR } : CITY}
      toolbarEnabled={false}
      onPress={({ nativeEvent }) => onChange(nativeEvent.coordinate)}
      style={style}
    >
      {point && (
        <Marker draggable coordinate={point} onDragEnd={({ nativeEvent }) => onChange(nativeEvent.coordinate)} />
      )}
    </Map>
  );
}

/**
 * A map with a pin to be set. Null where there is none, and the coordinates have to do: a map without a key would end
 * the app, and Huawei's phones have no Google services.
 */
export const PinMap: ComponentType<PinMapProps> | null =
  process.env.EXPO_PUBLIC_MAPS_KEY && !IS_HUAWEI ? GoogleMap : null;
