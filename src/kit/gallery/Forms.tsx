/*
 * Puts the form fields and form parts on one working screen of examples, with fake data in place
 * of a server. `Forms` loads a constant after a short wait and lets `AsyncForm` hand it to
 * `ListingForm`, so the form hook starts from a listing that is already there. One `useForm`
 * object then connects the fields: `field(name)` is spread into an input, `entries(name)` gives
 * the rows of a list, and `add` appends a row. The footer button calls `form.submit`, which relies
 * on `check` for the errors and on `send` for the outcome. The inputs in the last example stand
 * apart from the form and keep their own fixed values.
 */
import { StackActions, useNavigation } from '@react-navigation/native';
import { COLORS } from '@/config/theme';
import { Button } from '../Button';
import { ChoiceChips } from '../fields/ChoiceChips';
import { Combo } from '../fields/Combo';
import { DateField } from '../fields/DateField';
import { FieldFrame } from '../fields/FieldFrame';
import { FieldRow, Fields } from '../fields/Fields';
import { Input } from '../fields/Input';
import { NumberField } from '../fields/NumberField';
import { OptionFields } from '../fields/OptionFields';
import { PrivacyConsent } from '../fields/PrivacyConsent';
import { SegmentedControl } from '../fields/SegmentedControl';
import { SwitchRow } from '../fields/SwitchRow';
import { TimeField } from '../fields/TimeField';
import { EntryCard } from '../forms/EntryCard';
import { FormAlert } from '../forms/FormAlert';
import { FormButtons } from '../forms/FormButtons';
import { FormScreen } from '../forms/FormScreen';
import { useForm } from '../forms/useForm';
import { AsyncForm } from '../loading/AsyncScreen';
import { useAsyncData } from '../loading/useAsyncData';
import { Example } from './Example';
import { wait } from './fakes';

/**
 * The text serves as both the stored value and the label: `optionsOf('Lu', 'Ma')` gives `[{ value:
 * 'Lu', label: 'Lu' }, { value: 'Ma', label: 'Ma' }]`. So texts within one call must differ, and
 * rewording one changes the stored value too.
 */
const optionsOf = (...texts: string[]) => texts.map((text) => ({ value: text, label: text }));
/**
 * `EMPTY.period` starts as 'Por mes', so that exact text has to stay among these for the Combo to
 * begin with a matching option.
 */
const PERIODS = optionsOf('Por mes', 'Por semana', 'Por día');
/**
 * Written out because two of the options carry a colour of their own, which `optionsOf` cannot
 * give. The third leaves `color` out.
 */
const PETS = [
  { value: 'Sí', label: 'Sí', color: COLORS.success },
  { value: 'No', label: 'No', color: COLORS.danger },
  { value: 'Solo pequeñas', label: 'Solo pequeñas' },
];
const AMENITIES = optionsOf('Piscina', 'Gimnasio', 'Salón de fiestas', 'Parque infantil', 'Ascensor de carga');
const DAYS = optionsOf('Lu', 'Ma', 'Mi', 'Ju', 'Vi', 'Sá', 'Do');
/**
 * Holds the starting values and, through `typeof EMPTY`, the type of the form. The casts widen
 * what TypeScript would otherwise infer: a bare `null` would not accept a number later, nor a bare
 * `[]` a string. An unfilled number is `null`, not 0. The first entry of `stops` is also the blank
 * row for "Agregar parada", and each load returns this same object, so nothing may change it in
 * place.
 */
const EMPTY = {
  name: '',
  kind: 'Venta',
  day: '',
  time: '',
  rent: null as number | null,
  period: 'Por mes',
  rooms: null as number | null,
  baths: null as number | null,
  amenities: [] as string[],
  pets: '',
  days: [] as string[],
  isShown: true,
  plate: '',
  stops: [{ place: '', minutes: null as number | null }],
  answers: [{ label: 'Sí' }, { label: 'No' }],
  isAccepted: false,
};

/**
 * Loading and form are two components because hooks can't be called conditionally: `useForm` sits
 * in `ListingForm`, which is rendered with a loaded listing as its prop.
 */
export function Forms() {
  // Reloading on focus is turned off because this form can push another screen on top of itself.
  // Coming back would otherwise load again beneath a half-filled form.
  const load = useAsyncData(
    async () => {
      // The pause gives `AsyncForm` a loading state to show; without it the constant would be
      // there almost at once.
      await wait(300);
      return EMPTY;
    },
    [],
    { reloadOnFocus: false },
  );
  return <AsyncForm load={load}>{(listing) => <ListingForm listing={listing} />}</AsyncForm>;
}

function ListingForm({ listing }: { listing: typeof EMPTY }) {
  // Used to push 'Kit' on top of the form. `StackActions.push` adds a new screen even when one of
  // that name is already in the stack.
  const navigation = useNavigation();
  const form = useForm(listing, {
    // Gives one result per field: a text is the error, `false` means fine. A name of two spaces
    // trims to '' and yields 'Escribe un nombre', while 'Ana' yields `false`. `!rent` treats 0
    // like `null`. For `stops`, an empty list gets one text for the list as a whole; otherwise
    // there is one object per row, in row order, so places 'Garita' and ' ' give `[{ place: false
    // }, { place: 'Escribe el lugar' }]`.
    check: ({ name, day, rent, amenities, stops, isAccepted }) => ({
      name: !name.trim() && 'Escribe un nombre',
      day: !day && 'Elige un día',
      rent: !rent && 'Ingresa el precio de alquiler',
      amenities: !amenities.length && 'Elige al menos una',
      stops: stops.length ? stops.map(({ place }) => ({ place: !place.trim() && 'Escribe el lugar' })) : 'Falta una',
      isAccepted: !isAccepted && 'Falta aceptarla',
    }),
    incomplete: 'Revisa los campos marcados',
    send: async ({ name }) => {
      // Long enough to see the busy state, during which `form.busy` also disables the button that
      // adds a stop.
      await wait(1500);
      // The comparison is exact, so 'No' does not fail. The error has no text of its own; the
      // wording for the user is in `failure`.
      if (name === 'no') throw new Error();
    },
    success: 'Guardado',
    failure: 'No se pudo guardar',
    show: 'inline',
  });
  const { field } = form;
  // Titles come from the position and keys from the entry. When the first of three stops is
  // removed, the old 'Parada 2' is retitled 'Parada 1', while its key lets React keep the row's
  // own state with it.
  const stops = form.entries('stops');
  // The frame around the stops takes `field('stops')` for an error of the whole list, while the
  // inputs inside use `stop.field(...)` for those of their row. `clean` on the plate turns 'ab12'
  // into 'AB12'.
  return (
    <FormScreen
      footer={
        <>
          {/* In the footer it is always visible. */}
          <FormAlert message={form.error} />
          <FormButtons title="Guardar" busy={form.busy} onSubmit={form.submit} />
        </>
      }
    >
      <Button
        title="Otra pantalla encima"
        variant="text"
        onPress={() => navigation.dispatch(StackActions.push('Kit'))}
      />
      <Example name="useForm: leaving asks first, and errors are shown on sending">
        <Input {...field('name')} label="Nombre" required help="Con «no» falla el envío" />
        <SegmentedControl {...field('kind')} label="Operación" options={optionsOf('Venta', 'Alquiler', 'Ambas')} />
      </Example>
      <Example name="FieldRow, NumberField">
        <FieldRow>
          <DateField {...field('day')} label="Disponible desde" required />
          <TimeField {...field('time')} label="Hora" clearable />
        </FieldRow>
        <FieldRow>
          <NumberField {...field('rent')} label="Precio de alquiler" required money maxLength={8} placeholder="2400" />
          <Combo {...field('period')} label="Período" options={PERIODS} />
        </FieldRow>
        <FieldRow>
          <NumberField {...field('rooms')} label="Recámaras" />
          <NumberField {...field('baths')} label="Baños" />
          <Input {...field('plate')} label="Placa" clean={(text) => text.toUpperCase()} />
        </FieldRow>
      </Example>
      <Example name="ChoiceChips: several, one, in colours of their own, sharing a row">
        <ChoiceChips {...field('amenities')} multiple ticked label="Amenidades del edificio" options={AMENITIES} />
        <ChoiceChips {...field('pets')} clearable label="Mascotas" options={PETS} />
        <ChoiceChips {...field('days')} multiple narrowest={34} label="Días" options={DAYS} />
      </Example>
      <Example name="EntryCard, in a FieldFrame for the error of the whole list">
        <FieldFrame {...field('stops')} label="Paradas" required>
          <Fields>
            {stops.map((stop, at) => (
              <EntryCard
                key={stop.key}
                entry={stop}
                title={`Parada ${at + 1}`}
                removeLabel={`Quitar la parada ${at + 1}`}
              >
                <Input {...stop.field('place')} label="Lugar" required />
                <NumberField {...stop.field('minutes')} label="Minutos" />
              </EntryCard>
            ))}
            <Button
              title="Agregar parada"
              variant="outline"
              disabled={form.busy}
              onPress={() => form.add('stops', EMPTY.stops[0])}
            />
          </Fields>
        </FieldFrame>
      </Example>
      <Example name="OptionFields, for a vote">
        <OptionFields
          {...field('answers')}
          options={form.entries('answers')}
          label="Opciones"
          nameOf={(number) => `Opción ${number}`}
          removeLabel={(number) => `Quitar opción ${number}`}
          addLabel="Agregar opción"
          onAdd={() => form.add('answers', { label: '' })}
        />
      </Example>
      <Example name="SwitchRow, PrivacyConsent">
        <SwitchRow {...field('isShown')} label="Mostrar la dirección exacta" help="En la publicación" />
        <PrivacyConsent {...field('isAccepted')} />
      </Example>
      <Example name="Input">
        <Input label="Con error" error="Escribe un correo válido" defaultValue="ana@" />
        <Input label="Con ícono" icon="mail" placeholder="correo@ejemplo.com" />
        <Input label="Contraseña" secureTextEntry defaultValue="secreta" />
        <Input label="Comentario" multiline placeholder="Varias líneas" />
        <Input label="Fija" disabled value="No se puede cambiar" />
      </Example>
    </FormScreen>
  );
}
