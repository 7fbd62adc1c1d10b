import type { ListingFields, ListingPrefill } from '@/api/broker';
import { AMENITIES, AMENITY_LABELS, FEATURE_LABELS, OPERATION_LABELS, PROPERTY_TYPE_LABELS } from '@/api/listingWords';
import type { Property } from '@/api/records';
import { html, page, type StoredUnit } from '../../domain';

// Texts and pages of the listing service, written by a few rules from what is known about a unit.

const labelsOf = (labels: Record<string, string>, codes: readonly string[] = []) =>
  codes.map((code) => labels[code]).filter(Boolean);
const series = new Intl.ListFormat('es');
/** For use within a sentence: "Cocina equipada" → "cocina equipada", but "CCTV" stays. */
const inline = (label: string) => label.replace(/^\p{Lu}(?=\p{Ll})/u, (letter) => letter.toLowerCase());
const inSeries = (labels: readonly string[]) => series.format(labels.map(inline));
const counted = (count: number | undefined, one: string, many: string) =>
  count ? [`${count} ${count === 1 ? one : many}`] : [];

function roomsOf({ bedrooms, bathrooms, halfBathrooms, parkingSpaces, builtArea }: ListingFields['unit']): string[] {
  return [
    ...counted(bedrooms, 'recámara', 'recámaras'),
    ...counted(bathrooms, 'baño', 'baños'),
    ...counted(halfBathrooms, 'medio baño', 'medios baños'),
    ...counted(parkingSpaces, 'estacionamiento', 'estacionamientos'),
    ...(builtArea ? [`${builtArea.value} m² construidos`] : []),
  ];
}

/** Writes a description from a form that may still be mostly empty. */
export function describe({ operation, unit, building, content }: ListingFields, { name }: Property): string {
  const type = labelsOf(PROPERTY_TYPE_LABELS, [unit.propertyType])[0] ?? 'Unidad';
  const place = [name, building.neighborhood, building.province].filter(Boolean).join(', ');
  const [rooms, features] = [roomsOf(unit), labelsOf(FEATURE_LABELS, unit.features)];
  const amenities = labelsOf(AMENITY_LABELS, building.amenities);
  return [
    `${type} en ${inline(OPERATION_LABELS[operation] ?? 'venta')} en ${place}.`,
    rooms.length && `Tiene ${series.format(rooms)}.`,
    features.length && `Características: ${inSeries(features)}.`,
    content.highlights?.length && `${content.highlights.join('. ')}.`,
    amenities.length && `El edificio ofrece ${inSeries(amenities)}.`,
    unit.petsAllowed && 'Se permiten mascotas.',
  ]
    .filter(Boolean)
    .join(' ');
}

/**
 * Prefills a new listing. Facts about the building come from its settings, else from another unit's listing
 * (`sibling`), else from its common areas.
 */
export function suggest(
  unit: StoredUnit,
  { name, settings = {} }: Property,
  sibling: ListingFields | undefined,
  areas: readonly string[],
): ListingPrefill {
  const offered = areas.map((area) => area.toLowerCase());
  const amenities = [
    settings.brokerAmenities,
    sibling?.building.amenities,
    AMENITIES.filter((code) => offered.includes(AMENITY_LABELS[code].toLowerCase())),
  ];
  return {
    prefill: {
      unit: { builtArea: unit.area, maintenanceFee: unit.maintenanceFee },
      building: {
        ...sibling?.building,
        location: settings.brokerLocation ?? sibling?.building.location,
        amenities: amenities.find((codes) => codes?.length),
      },
      content: { title: [`Apartamento en ${name}`, unit.floor && `piso ${unit.floor}`].filter(Boolean).join(', ') },
    },
    source: sibling ? 'sibling' : 'ai',
  };
}

const PERIODS: Record<string, string> = {
  daily: 'por día',
  weekly: 'por semana',
  monthly: 'por mes',
  yearly: 'por año',
};

/** The public page of a listing. It leaves out the contact for visits, which only the listing service gets. */
export function listingPage({ operation, pricing, unit, building, content, media }: ListingFields, home: Property) {
  const { currency, salePrice, rentPrice, rentPeriod = 'monthly' } = pricing;
  const money = (amount = 0) => `${currency} ${amount.toLocaleString('en-US')}`;
  const exact = unit.showExactAddress ? [home.address, home.city] : [];
  const facts = [
    operation !== 'rent' && `Venta: ${money(salePrice)}`,
    operation !== 'sale' && `Alquiler: ${money(rentPrice)} ${PERIODS[rentPeriod]}`,
    [home.name, ...exact, building.neighborhood, building.province].filter(Boolean).join(', '),
    series.format(roomsOf(unit)),
    ...content.highlights,
    ...labelsOf(FEATURE_LABELS, unit.features),
    ...labelsOf(AMENITY_LABELS, building.amenities),
  ];
  const photos = [...media.photos].sort((one, other) => Number(!!other.isPrimary) - Number(!!one.isPrimary));
  return page(
    content.title,
    html`${photos.map(({ url }) => html`<img src="${url}" alt="" style="width: 100%; border-radius: 8px" />`)}
      <p>${content.summary}</p>
      <p style="white-space: pre-line">${content.description}</p>
      <ul>
        ${facts.filter((fact) => fact !== false && fact).map((fact) => html`<li>${fact as string}</li>`)}
      </ul>`,
  );
}

export const NOT_SHOWN = page('Esta publicación no está disponible', html`<p>Puede que ya no se ofrezca.</p>`);
export const DEAD_LINK = page(
  'Este enlace ya no sirve',
  html`<p>Genera uno nuevo en Telqa Home, en la publicación de tu unidad.</p>`,
);
export const ACTIVATED = page('Tu cuenta está activa', html`<p>Ya puedes ver y responder las consultas.</p>`);
/** Activates with a button, not when the page opens: chat and mail programs open links by themselves for a preview. */
export const activationPage = (name: string) =>
  page(
    'Activa tu cuenta en Telqa Broker',
    html`<p>${name}, con tu cuenta ves y respondes las consultas de tu publicación.</p>
      <form method="post"><button style="padding: 0.8rem 1.2rem; font: inherit">Activar mi cuenta</button></form>`,
  );
