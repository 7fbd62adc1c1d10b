// The listing service's vocabulary, in the order in which it is offered: what travels is the code. The labels are Spanish
// in every language of the app, as they are on the public listings.

const codesOf = <Code extends string>(labels: Record<Code, string>) => Object.keys(labels) as Code[];

/** What is offered. */
export const OPERATION_LABELS = {
  sale: 'Venta',
  rent: 'Alquiler',
  sale_and_rent: 'Venta y alquiler',
};
/**
 * The codes come out in the order the labels are written, because Object.keys follows insertion
 * order for names like these. A code that looked like a whole number, such as '2', would jump to
 * the front. The cast in `codesOf` keeps the literal types, so this is a list of 'sale', 'rent'
 * and 'sale_and_rent' rather than of plain strings.
 */
export const OPERATIONS = codesOf(OPERATION_LABELS);

/**
 * Rewording a label changes only what people read. Renaming a key changes the code itself, and a
 * record that still holds the old code then finds no label here: the lookup gives undefined.
 */
export const PROPERTY_TYPE_LABELS = {
  apartment: 'Apartamento',
  house: 'Casa',
  townhouse: 'Townhouse',
  duplex: 'Dúplex',
  penthouse: 'Penthouse',
  studio: 'Studio',
  loft: 'Loft',
  villa: 'Villa',
  country_house: 'Casa de campo',
  office: 'Oficina',
  retail: 'Local comercial',
  warehouse: 'Depósito',
  restaurant: 'Restaurante',
  hotel: 'Hotel',
  industrial: 'Industrial',
  factory: 'Fábrica',
  land: 'Terreno',
  farm: 'Finca',
  mixed_use: 'Uso mixto',
  parking: 'Estacionamiento',
  garage: 'Garaje',
  storage_unit: 'Bodega',
};
/**
 * Computed once, when the module loads, and shared by every importer. Copy it before sorting or
 * adding anything, since a change in place would show wherever the list is used.
 */
export const PROPERTY_TYPES = codesOf(PROPERTY_TYPE_LABELS);

/** Of the building. */
export const AMENITY_LABELS = {
  swimming_pool: 'Piscina',
  indoor_pool: 'Piscina techada',
  gym: 'Gimnasio',
  spa: 'Spa',
  sauna: 'Sauna',
  jacuzzi: 'Jacuzzi',
  padel_court: 'Cancha de pádel',
  tennis_court: 'Cancha de tenis',
  basketball_court: 'Cancha de básquet',
  playground: 'Parque infantil',
  security_24h: 'Seguridad 24h',
  cctv: 'CCTV',
  controlled_access: 'Acceso controlado',
  video_intercom: 'Videoportero',
  gated_community: 'Comunidad cerrada',
  lobby: 'Lobby',
  reception: 'Recepción',
  concierge: 'Conserjería',
  doorman: 'Portero',
  clubhouse: 'Casa club',
  party_room: 'Salón de fiestas',
  meeting_room: 'Sala de reuniones',
  business_center: 'Centro de negocios',
  coworking_space: 'Coworking',
  rooftop_terrace: 'Terraza en azotea',
  garden: 'Jardín',
  bbq_area: 'Área de BBQ',
  dog_park: 'Parque para perros',
  covered_parking: 'Estacionamiento techado',
  underground_parking: 'Estac. subterráneo',
  visitor_parking: 'Estac. de visitas',
  bike_parking: 'Estac. de bicis',
  ev_charging: 'Carga eléctrica',
  elevator: 'Ascensor',
  service_elevator: 'Ascensor de servicio',
  laundry_room: 'Lavandería',
  storage_units: 'Depósitos',
  trash_chute: 'Ducto de basura',
  high_speed_internet: 'Internet de alta velocidad',
  fiber_optic: 'Fibra óptica',
  smart_building: 'Edificio inteligente',
};
/**
 * `laundry_room` is a code here and in `FEATURE_LABELS`, so a code alone doesn't tell which of the
 * two lists it belongs to. Keep them apart: merged into one record, the two entries would collapse
 * into one.
 */
export const AMENITIES = codesOf(AMENITY_LABELS);

/** Of the unit itself. */
export const FEATURE_LABELS = {
  equipped_kitchen: 'Cocina equipada',
  open_kitchen: 'Cocina abierta',
  kitchen_island: 'Isla de cocina',
  pantry: 'Despensa',
  dishwasher: 'Lavavajillas',
  bathtub: 'Bañera',
  jacuzzi_tub: 'Bañera jacuzzi',
  walk_in_shower: 'Ducha amplia',
  double_sink: 'Doble lavamanos',
  air_conditioning: 'Aire acondicionado',
  central_ac: 'AC central',
  heating: 'Calefacción',
  radiant_floor_heating: 'Piso radiante',
  fireplace: 'Chimenea',
  ceiling_fans: 'Ventiladores de techo',
  walk_in_closet: 'Vestidor',
  built_in_closets: 'Clósets empotrados',
  storage_room: 'Cuarto de depósito',
  attic: 'Ático',
  basement: 'Sótano',
  washer_dryer: 'Lavadora/secadora',
  laundry_room: 'Lavandería',
  smart_home: 'Casa inteligente',
  smart_thermostat: 'Termostato smart',
  smart_locks: 'Cerraduras smart',
  security_system: 'Sistema de seguridad',
  smoke_detectors: 'Detectores de humo',
  safe: 'Caja fuerte',
  balcony: 'Balcón',
  terrace: 'Terraza',
  patio: 'Patio',
  private_garden: 'Jardín privado',
  private_pool: 'Piscina privada',
  private_garage: 'Garaje privado',
  high_ceilings: 'Techos altos',
  hardwood_floors: 'Pisos de madera',
  floor_to_ceiling_windows: 'Ventanales',
  natural_light: 'Luz natural',
  wheelchair_accessible: 'Accesible',
  pet_friendly: 'Pet friendly',
  furnished: 'Amoblado',
  semi_furnished: 'Semi amoblado',
};
/**
 * `furnished` and `semi_furnished` share their wording with two entries of `HIGHLIGHTS`, but those
 * are plain texts without a code. Rewording a label here leaves the highlight as it was.
 */
export const FEATURES = codesOf(FEATURE_LABELS);

/**
 * `as const` keeps each code as a literal type, so a union can be derived from the list. It also
 * makes the list read-only to the compiler, unlike those from `codesOf`.
 */
export const CURRENCIES = ['USD', 'EUR', 'PAB', 'COP', 'MXN'] as const;
/**
 * From the shortest period to the longest. There is no record of labels for these codes here, so a
 * new one needs its wording wherever periods are shown.
 */
export const RENT_PERIODS = ['daily', 'weekly', 'monthly', 'yearly'] as const;

/** Selling points as they stand on the listing; owners add their own. */
export const HIGHLIGHTS = [
  'Piso alto',
  'Vista al mar',
  'Vista a la ciudad',
  'Apartamento esquinero',
  'Muy luminoso',
  'Amoblado',
  'Semi amoblado',
  'Remodelado',
  'Listo para mudarse',
  'Balcón amplio',
  'Línea blanca incluida',
  'Estacionamientos incluidos',
  'Depósito incluido',
  'Cerca de la playa',
  'Excelente ubicación',
  'Bajo mantenimiento',
];
