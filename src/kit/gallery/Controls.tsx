/*
 * Shows the kit's buttons, switches, chips, cards, rows and icons side by side on one page, so
 * that their variants can be looked at and pressed without a server. Each group sits in an
 * `Example`, which puts a caption above it. Most callbacks are `nothing`; only the chips, the
 * segmented control and the first switch hold state here, because they are drawn from a value that
 * has to come back to them after a press. That state lives in `Controls` alone, so it starts
 * afresh whenever the page is mounted again.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { COLORS, TEXTS } from '@/config/theme';
import { Button, type ButtonVariant } from '../Button';
import { ButtonRow } from '../ButtonRow';
import { Card } from '../Card';
import { DeleteButton } from '../DeleteButton';
import { SegmentedControl } from '../fields/SegmentedControl';
import { Slider } from '../fields/Slider';
import { SwitchRow } from '../fields/SwitchRow';
import { FormScreen } from '../forms/FormScreen';
import { Icon, type IconName } from '../Icon';
import { IconButton } from '../IconButton';
import * as icons from '../icons';
import { IconTile } from '../IconTile';
import { FAB } from '../layout/FAB';
import { ScreenContainer } from '../layout/ScreenContainer';
import { FilterChips } from '../lists/FilterChips';
import { ListRow } from '../lists/ListRow';
import { RowGroup } from '../lists/RowGroup';
import { RemoveButton } from '../RemoveButton';
import { Example } from './Example';
import { nothing } from './fakes';

/**
 * Each entry serves as key, title and variant of one button, so none may appear twice. The type
 * rejects a name that `ButtonVariant` lacks, but it doesn't notice when a new variant is missing
 * here: that has to be added by hand to be shown.
 */
const VARIANTS: ButtonVariant[] = ['primary', 'secondary', 'outline', 'ghost', 'danger', 'destructive', 'text'];

/** Otherwise it floats above the page. */
const IN_PLACE = { position: 'static' } as const;

/**
 * The three states are independent of each other, and none leaves this component. What is fixed
 * instead, like the slider's 60 or the disabled switch's `false`, is passed as a constant with
 * `nothing` as its handler, so this page never changes it.
 */
export function Controls() {
  // Holds the value of an option, not its label. The two differ only for 'all', which is shown as
  // "Todas"; a press on "Vencidas" stores 'Vencidas'. The start value must be among the options,
  // or no chip would match it.
  const [chip, setChip] = useState('all');
  // Here value and label are the same string, so changing the word "Hoy" in the options means
  // changing it here too, or the control starts with a value that none of its segments has.
  const [view, setView] = useState('Hoy');
  // Belongs to the row "Avisos" only. It starts as true so that the page shows a switch that is on
  // beside the disabled one, which is off.
  const [on, setOn] = useState(true);
  // The last `FAB` is a sibling of the `ScreenContainer`, not its child, so it stays over the page
  // while the two in the examples get `IN_PLACE` and take part in their row. The long row repeats
  // 17 characters 12 times, 204 in all, to show how a title that can't fit is handled. Of the
  // cards, only 'interactive' gets an `onPress`. The icons come from the exports of `../icons`, so
  // a new one appears by itself; the cast holds only as long as that module exports nothing but
  // icons.
  return (
    <View style={{ flex: 1 }}>
      <ScreenContainer padded>
        <Example name="Button" row>
          {VARIANTS.map((variant) => (
            <Button key={variant} title={variant} variant={variant} onPress={nothing} />
          ))}
        </Example>
        <Example name="Button: small, large, icon, loading, disabled" row>
          <Button title="small" size="small" onPress={nothing} />
          <Button title="large" size="large" onPress={nothing} />
          <Button title="Compartir" icon="share-2" onPress={nothing} />
          <Button title="Siguiente" icon="arrow-right" iconPosition="right" variant="outline" onPress={nothing} />
          <Button title="loading" loading onPress={nothing} />
          <Button title="disabled" disabled onPress={nothing} />
        </Example>
        <Example name="Button: fullWidth; ButtonRow, a long label; DeleteButton">
          <Button title="Guardar cambios" fullWidth onPress={nothing} />
          <ButtonRow
            buttons={[
              { title: 'Rechazar', variant: 'outline', onPress: nothing },
              { title: 'Aprobar la visita y avisar a la garita', onPress: nothing },
            ]}
          />
          <DeleteButton title="Eliminar proveedor" onPress={nothing} />
        </Example>
        <Example name="IconButton, RemoveButton" row>
          {(['default', 'filled', 'outlined', 'ghost'] as const).map((variant) => (
            <IconButton key={variant} icon="pencil" variant={variant} accessibilityLabel={variant} onPress={nothing} />
          ))}
          <IconButton icon="trash" size="small" color={COLORS.danger} accessibilityLabel="small" onPress={nothing} />
          <IconButton icon="camera" size="large" disabled accessibilityLabel="large" onPress={nothing} />
          <RemoveButton accessibilityLabel="remove" onPress={nothing} />
          <RemoveButton quiet accessibilityLabel="quiet" onPress={nothing} />
        </Example>
        <Example name="SegmentedControl, SwitchRow">
          <SegmentedControl
            options={['Hoy', 'Semana', 'Mes'].map((value) => ({ value, label: value }))}
            value={view}
            onChange={setView}
          />
          <SwitchRow label="Avisos" help="Te avisamos cuando llegue" value={on} onChange={setOn} />
          <SwitchRow label="Fijo" disabled value={false} onChange={nothing} />
        </Example>
        <Example name="Slider">
          <Slider label="Brillo" value={60} min={0} max={100} step={1} onRelease={nothing} />
        </Example>
        <Example name="FilterChips">
          <FilterChips
            accessibilityLabel="Filtro"
            value={chip}
            onChange={setChip}
            options={['all', 'Por validar', 'Aprobadas', 'Ingresaron', 'Vencidas', 'Canceladas', 'Rechazadas'].map(
              (value) => ({ value, label: value === 'all' ? 'Todas' : value }),
            )}
          />
        </Example>
        <Example name="Card: default, elevated, outlined, interactive">
          {(['default', 'elevated', 'outlined', 'interactive'] as const).map((variant) => (
            <Card key={variant} variant={variant} onPress={variant === 'interactive' ? nothing : undefined}>
              <Text style={TEXTS.plain}>{variant}</Text>
            </Card>
          ))}
        </Example>
        <Example name="ListRow in a RowGroup">
          <RowGroup title="Tu cuenta">
            <ListRow
              icon="bell"
              title="Notificaciones"
              subtitle="Avisos de tu edificio"
              badgeCount={3}
              onPress={nothing}
            />
            <ListRow icon="package" title="Paquetes" badgeCount={120} onPress={nothing} />
            <ListRow
              icon="user"
              title={'Nombre muy largo '.repeat(12)}
              subtitle={'ñandú 🦤 '.repeat(20)}
              onPress={nothing}
            />
            <ListRow icon="shield" iconColor={COLORS.info} title="Seguridad" right="v1.0" onPress={nothing} />
            <ListRow icon="file-text" title="Documentos" disabled onPress={nothing} />
          </RowGroup>
        </Example>
        <Example name="FAB: with another icon, disabled" row>
          <FAB icon="camera" accessibilityLabel="Cámara" style={IN_PLACE} onPress={nothing} />
          <FAB label="Nueva ronda" accessibilityLabel="Nueva ronda" disabled style={IN_PLACE} onPress={nothing} />
        </Example>
        <Example name="FormScreen: not padded, its buttons side by side">
          <View style={{ height: 160 }}>
            <FormScreen
              padded={false}
              footerStyle={{ flexDirection: 'row' }}
              footer={['Uno', 'Dos'].map((title) => (
                <Button key={title} title={title} onPress={nothing} style={{ flex: 1 }} />
              ))}
            >
              <Card title="Hasta el borde" />
            </FormScreen>
          </View>
        </Example>
        <Example name="IconTile" row>
          <IconTile icon="wallet" size={28} />
          <IconTile icon="wallet" color={COLORS.success} />
          <IconTile icon="wallet" color={COLORS.danger} size={44} round />
        </Example>
        <Example name="Icon" row>
          {(Object.keys(icons) as IconName[]).map((name) => (
            <View key={name} style={{ width: 84, alignItems: 'center', gap: 4 }}>
              <Icon name={name} />
              <Text style={{ fontSize: 10, color: COLORS.textTertiary, textAlign: 'center' }}>{name}</Text>
            </View>
          ))}
        </Example>
      </ScreenContainer>
      <FAB label="Nueva visita" accessibilityLabel="Nueva visita" onPress={nothing} />
    </View>
  );
}
