export const MIN_ZOOM = 1;
export const MAX_ZOOM = 5;

/** The picture is scaled about the frame's centre, then moved. */
export interface View {
  scale: number;
  x: number;
  y: number;
}
export interface Frame {
  width: number;
  height: number;
}
export const FITTED: View = { scale: 1, x: 0, y: 0 };

const limit = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

export const clampZoom = (scale: number) => limit(scale, MIN_ZOOM, MAX_ZOOM);

/** The picture's edge may reach the frame's edge, not pass it. */
export function clampPan(offset: number, scale: number, extent: number): number {
  const room = Math.max(0, (extent * scale - extent) / 2);
  return limit(offset, -room, room);
}

export function fitView({ scale, x, y }: View, frame: Frame): View {
  const zoom = clampZoom(scale);
  return { scale: zoom, x: clampPan(x, zoom, frame.width), y: clampPan(y, zoom, frame.height) };
}

/** Zooms in or out around the centre of the frame. */
export function zoomBy(view: View, factor: number, frame: Frame): View {
  const scale = clampZoom(view.scale * factor);
  if (scale <= 1.001) return FITTED;
  const ratio = scale / view.scale;
  return fitView({ scale, x: view.x * ratio, y: view.y * ratio }, frame);
}

/** The address at which the server offers a file as a download. */
export function buildDownloadUrl(uri: string, name?: string): string {
  const address = `${uri}${uri.includes('?') ? '&' : '?'}download=1`;
  return name ? `${address}&name=${encodeURIComponent(name)}` : address;
}
