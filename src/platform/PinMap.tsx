import { useEffect, useRef, type ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import MapView, { Marker } from 'react-native-maps';
import { HAS_MAPS } from '@/config';

export interface Point {
  latitude: number;
  longitude: number;
}
interface PinMapProps {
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
  const map = useRef<MapView>(null);
  /** The person has just moved the pin themselves: the map then stays where it is. */
  const isMoved = useRef(false);
  const { latitude, longitude } = point ?? {};
  useEffect(() => {
    if (latitude !== undefined && longitude !== undefined && !isMoved.current) {
      map.current?.animateToRegion({ latitude, longitude, ...NEAR });
    }
    isMoved.current = false;
  }, [latitude, longitude]);
  const put = ({ nativeEvent }: { nativeEvent: { coordinate: Point } }) => {
    isMoved.current = !!point;
    onChange(nativeEvent.coordinate);
  };
  return (
    <MapView
      ref={map}
      initialRegion={point ? { ...point, ...NEAR } : CITY}
      toolbarEnabled={false}
      onPress={put}
      onPoiClick={put} // on the name of a place, often that of the building itself
      style={style}
    >
      {point && <Marker draggable coordinate={point} onDragEnd={put} />}
    </MapView>
  );
}

/** A map on which a pin can be set. Null where there are no maps: screens then ask for the coordinates. */
export const PinMap: ComponentType<PinMapProps> | null = HAS_MAPS ? GoogleMap : null;
