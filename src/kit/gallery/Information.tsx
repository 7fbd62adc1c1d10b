/*
 * Renders a page of samples for components that display data: facts, notices, figures, heads,
 * avatars and the like. Everything shown is a literal in the markup, so nothing is loaded and
 * there is no waiting or failing state to handle. The one piece of state is whether the
 * collapsible is open. Where a sample needs a press handler but has nothing to do, it gets
 * `nothing`, which makes the pressable look visible without an effect. Each sample sits in an
 * `Example` whose name says which component and which variants are on show.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { Avatar } from '../Avatar';
import { Badge } from '../Badge';
import { Button } from '../Button';
import { Card } from '../Card';
import { CardHead } from '../CardHead';
import { Collapsible } from '../Collapsible';
import { Divider } from '../Divider';
import { Facts } from '../Facts';
import { FigureRow, Figures } from '../Figures';
import { FigureTiles } from '../FigureTile';
import { IconLine } from '../IconLine';
import { ScreenContainer } from '../layout/ScreenContainer';
import { TabTitle } from '../layout/TabTitle';
import { Notice } from '../Notice';
import { NumberDisc } from '../NumberDisc';
import { ProgressBar } from '../ProgressBar';
import { Section, SectionHead, SectionTitle } from '../SectionHead';
import type { Tone } from '../values/status';
import { Example } from './Example';
import { nothing } from './fakes';

/**
 * Drives the row of notices, in this order, with the tone as both React key and part of the text:
 * 'info' gives "Algo que saber: info". A tone may therefore stand here once at most. The type
 * rejects a word that is not a `Tone`, but it does not demand completeness: a tone newly added to
 * the type must be added here by hand to be shown.
 */
const TONES: Tone[] = ['accent', 'info', 'success', 'warning', 'danger', 'neutral'];

/** Components that only show something. */
export function Information() {
  // `Collapsible` is given both `open` and `onChange`, so its state lives here and starts closed.
  // If `setOpen` were not passed on, this value would stay `false` whatever the user pressed.
  const [open, setOpen] = useState(false);
  // Many values here are edge cases, worth keeping when the samples are edited. 'Placa' has an
  // undefined value among facts that have one, and 'Visitas hoy' is a figure whose value hasn't
  // arrived. The tile 'Vecinos' has the value 0, which a plain truthiness test would mistake for
  // no value. The progress bars get a fraction, 62.4, and a number above 100, 130. The avatars
  // take a name as one string or as a pair, with 'Ñ' and an emoji among the letters. Repeated
  // sentences make texts long enough to wrap.
  return (
    <ScreenContainer padded>
      <Example name="Facts, without and with icons: those without a value are left out">
        <Card title="Datos">
          <Facts
            facts={[
              { label: 'Unidad', value: 'Torre A · Piso 12 · 12B' },
              { label: 'Estado', value: <Badge size="small" text="Pendiente" variant="warning" /> },
              { label: 'Placa', value: undefined },
              { label: 'Saldo', value: 'USD 120.00', color: COLORS.danger },
              { label: 'Nota', value: 'Llega con dos cajas y una escalera, por la entrada de servicio' },
            ]}
          />
        </Card>
        <Card title="Contacto">
          <Facts
            facts={[
              { icon: 'phone', label: 'Teléfono', value: '6123-4567' },
              { icon: 'mail', label: 'Correo', value: 'libreria.central.de.la.ciudad@correo.com.pa' },
            ]}
          />
        </Card>
      </Example>
      <Example name="A list’s card: Card with a gap, CardHead, IconLine, Divider">
        <Card gap={SPACING.sm}>
          <CardHead title="Librería Central" subtitle="Torre A · Piso 12 · 12B">
            <Badge text="Por retirar" variant="warning" size="small" />
          </CardHead>
          <IconLine icon="map-pin">Torre A · Piso 12 · 12B</IconLine>
          <IconLine icon="clock" tone="success">
            Llegó a las 9:30
          </IconLine>
          <Divider />
          <IconLine icon="sticky-note" lines={2}>
            {'Una nota larga, de la que se ven dos líneas. '.repeat(4)}
          </IconLine>
        </Card>
      </Example>
      <Example name="Notice">
        {TONES.map((tone) => (
          <Notice key={tone} tone={tone} text={`Algo que saber: ${tone}`} />
        ))}
        <Notice tone="success" title="Todo al día" text="No hay nada pendiente" />
        <Notice tone="warning" icon="ban" text={'Un texto largo. '.repeat(9)} />
      </Example>
      <Example name="Figures, also while loading">
        <Figures
          figures={[
            { label: 'Usuarios', value: 21 },
            { label: 'Saldo', value: 'USD 1,524.50', color: COLORS.danger },
            { label: 'Visitas hoy', value: undefined },
          ]}
        />
      </Example>
      <Example name="FigureRow, parted: for use within a card">
        <FigureRow
          parted
          figures={[
            { label: 'Leyeron', value: 12 },
            { label: 'Faltan', value: 4 },
            { label: 'Alcance', value: '75%', color: COLORS.success },
          ]}
        />
      </Example>
      <Example name="FigureTiles, each a FigureTile: plain, to press, selected">
        <FigureTiles
          tiles={[
            { icon: 'package', value: 3, label: 'Paquetes' },
            { icon: 'wrench', color: COLORS.info, value: 12, label: 'Reportes', onPress: nothing },
            { icon: 'users', value: 0, label: 'Vecinos', selected: true, onPress: nothing },
          ]}
        />
      </Example>
      <Example name="NumberDisc: the first of a list, the next" row>
        <NumberDisc number={1} filled />
        <NumberDisc number={2} />
      </Example>
      <Example name="ProgressBar">
        <ProgressBar value={62.4} label="Ronda" />
        <ProgressBar value={130} label="Lista" height={4} color={COLORS.success} />
      </Example>
      <Example name="Collapsible">
        <Card>
          <Collapsible
            icon="settings"
            title="Ventana de reservas"
            summary="7 días antes"
            open={open}
            onChange={setOpen}
          >
            <Text style={TEXTS.plain}>Lo que hay dentro</Text>
          </Collapsible>
        </Card>
      </Example>
      <Example name="TabTitle: in a tab, it also shows the title">
        <TabTitle title="Paquetes" badge="3 nuevos">
          <Button title="Registrar" size="small" icon="plus" onPress={nothing} />
        </TabTitle>
      </Example>
      <Example name="SectionTitle, SectionHead, Section: a head with its content">
        <SectionTitle title="Operación" />
        <SectionHead title="Visitas" count="3" link={{ label: 'Ver todo', onPress: nothing }} />
        <SectionHead icon="calendar" title="Hoy" link={{ onPress: nothing }} />
        <SectionHead icon="triangle-alert" color={COLORS.warning} title="Reportes" count="12" calm />
        <Section title="Rondas">
          <Card title="06:10 a. m." />
        </Section>
      </Example>
      <Example name="Avatar" row>
        <Avatar name="Ana María Díaz" />
        <Avatar name={['Ana María', 'Díaz']} />
        <Avatar name="Ñico" dimmed />
        <Avatar name="Ana Díaz" photo="/favicon.ico" />
        <Avatar name="Zoë 🌺" size={96} />
      </Example>
    </ScreenContainer>
  );
}
