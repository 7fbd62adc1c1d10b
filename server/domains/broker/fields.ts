/*
 * Turns what a form sent into a listing and collects the errors on the way, so that the form can
 * mark them all at once. Each field is read by its path through `at`, and small readers built on
 * it cover amounts, prices, texts and codes. The operation is read early because it decides which
 * prices are required. Errors stand in the order of reading. The caller must look at `wrong`
 * before using `listing`, where an invalid field is undefined despite its type.
 */
import type { ListingFields } from '@/api/broker';
import { AMENITIES, CURRENCIES, FEATURES, OPERATIONS, PROPERTY_TYPES, RENT_PERIODS } from '@/api/listingWords';
import { anyText, dayKey, fail, Failure, flag, list, number, oneOf, optional, record, text } from '../../domain';

const MOST_PHOTOS = 20;
/** For texts whose errors the form can't show at the right field: it marks all errors of `content` at the title. */
const ANY_LENGTH = Infinity;

/**
 * Reads a listing from its form. `listing` has the valid fields, and `wrong` the path and message of each invalid one:
 * a listing can be published only if there are none.
 */
export function readListing(sent: Record<string, unknown>, ownAddress: (url: unknown, what: string) => string) {
  const wrong: { path: string; message: string }[] = [];
  const at = <T>(path: string, check: (value: unknown) => T): T => {
    // Passes over missing or null parents: without `unit`, the path 'unit.bedrooms' gives
    // undefined, which the check then judges like an empty field.
    const inside = (from: unknown, name: string) => (from as Record<string, unknown> | null | undefined)?.[name];
    try {
      return check(path.split('.').reduce(inside, sent));
    } catch (failure) {
      // Only a `Failure` speaks of the input; anything else is an error in the program and must
      // not end up as a field's message.
      if (!(failure instanceof Failure)) throw failure;
      wrong.push({ path, message: failure.message });
      // The cast hides the undefined from the type, so that the listing can be put together in one
      // go.
      return undefined as T;
    }
  };
  const amount = (path: string, what: string, max = 1e9) =>
    at(path, (value) => optional(value, number, what, { min: 0, max }));
  // The price that the operation asks for must be at least 0.01. The other one may be missing or
  // 0, but is still checked if sent.
  const price = (path: string, what: string, isAsked: boolean) =>
    isAsked ? at(path, (value) => number(value, what, { min: 0.01, max: 1e9 })) : amount(path, what);
  const words = (path: string, what: string, max?: number) => at(path, (value) => optional(value, text, what, max));
  // One unknown code makes the whole list invalid, under the path of the list.
  const codes = (path: string, all: readonly string[], what: string) =>
    at(path, (value) => list(value, (code) => oneOf(code, all, what), what));
  const degrees = (name: 'latitude' | 'longitude', what: string, most: number) =>
    at(`building.location.${name}`, (value) => number(value, what, { min: -most, max: most }));

  // If invalid, this is undefined and so neither 'rent' nor 'sale': both prices are then required
  // and may add errors of their own.
  const operation = at('operation', (value) => oneOf(value, OPERATIONS, 'operación'));
  // Read ahead because the value gets wrapped together with its unit below; a missing area or 0
  // leaves out the whole object.
  const builtArea = amount('unit.builtArea.value', 'área construida');
  const listing: ListingFields = {
    operation,
    availableFrom: at('availableFrom', (value) => optional(value, dayKey, 'disponible desde')),
    pricing: {
      currency: at('pricing.currency', (value) => oneOf(value, CURRENCIES, 'moneda')),
      salePrice: price('pricing.salePrice', 'precio de venta', operation !== 'rent'),
      rentPrice: price('pricing.rentPrice', 'precio de alquiler', operation !== 'sale'),
      rentPeriod: at('pricing.rentPeriod', (value) => optional(value, oneOf, RENT_PERIODS, 'período')),
      minimumLeaseMonths: amount('pricing.minimumLeaseMonths', 'meses mínimos', 1200),
      maintenanceFee: amount('pricing.maintenanceFee', 'cuota de mantenimiento'),
      negotiable: at('pricing.negotiable', (value) => value !== false),
    },
    unit: {
      propertyType: at('unit.propertyType', (value) => oneOf(value, PROPERTY_TYPES, 'tipo de propiedad')),
      bedrooms: amount('unit.bedrooms', 'recámaras', 100),
      bathrooms: amount('unit.bathrooms', 'baños', 100),
      halfBathrooms: amount('unit.halfBathrooms', 'medios baños', 100),
      parkingSpaces: amount('unit.parkingSpaces', 'estacionamientos', 100),
      builtArea: builtArea ? { value: builtArea, unit: 'm2' } : undefined,
      features: codes('unit.features', FEATURES, 'características'),
      petsAllowed: at('unit.petsAllowed', flag),
      showExactAddress: at('unit.showExactAddress', flag),
      cadastralNumber: words('unit.cadastralNumber', 'número de finca', 60),
    },
    building: {
      location: {
        latitude: degrees('latitude', 'latitud', 90),
        longitude: degrees('longitude', 'longitud', 180),
      },
      amenities: codes('building.amenities', AMENITIES, 'amenidades'),
      yearBuilt: at('building.yearBuilt', (value) =>
        optional(value, number, 'año de construcción', { min: 1500, max: 2200 }),
      ),
      neighborhood: words('building.neighborhood', 'barrio', 120),
      province: words('building.province', 'provincia', 120),
      postalCode: words('building.postalCode', 'código postal', 20),
    },
    content: {
      language: 'es',
      title: at('content.title', (value) => titleOf(value)),
      description: at('content.description', (value) => anyText(value, 'descripción', ANY_LENGTH)),
      summary: words('content.summary', 'resumen', ANY_LENGTH),
      highlights: at('content.highlights', (value) =>
        list(value, (each) => text(each, 'puntos', ANY_LENGTH), 'puntos', 10),
      ),
    },
    showing: {
      contactName: at('showing.contactName', (value) => text(value, 'quién muestra el apartamento', 120)),
      contactPhone: at('showing.contactPhone', (value) => text(value, 'teléfono de contacto', 40)),
      notes: words('showing.notes', 'notas', 500),
    },
    media: {
      photos: at('media.photos', (value) => {
        const photos = list(value, record, 'fotos', MOST_PHOTOS);
        // `at` catches this failure like any other, so it becomes an entry for 'media.photos' and
        // the reading goes on.
        if (!photos.length) fail(400, 'Sube al menos una foto.', 'INVALID');
        // A single address that `ownAddress` refuses makes all photos invalid. Other keys of a
        // photo are dropped.
        return photos.map(({ url, isPrimary }) => ({ url: ownAddress(url, 'fotos'), isPrimary: flag(isPrimary) }));
      }),
    },
  };
  return { listing, wrong };
}

function titleOf(value: unknown): string {
  const title = text(value, 'título', 120);
  // 'Corto' with its 5 characters fails, while exactly 10 pass. `fail` doesn't return, so the
  // result is a string in either case.
  return title.length < 10 ? fail(400, 'El título debe tener al menos 10 caracteres.', 'INVALID') : title;
}
