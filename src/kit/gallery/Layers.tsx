/*
 * Demonstrates what can lie over a screen: toasts, dialogs opened by a function call, a sheet with
 * a form, and a card above that sheet. The toasts and dialogs need no state here, and what the
 * user answers in `confirm` or `choose` is not used. The sheet and the card are rendered
 * permanently and shown through their `visible` flags. The form is created in `Layers`, outside
 * the sheet, so that its `done` can close the sheet after sending.
 */
import { useState } from 'react';
import { COLORS } from '@/config/theme';
import { Button } from '../Button';
import { choose, confirm, showMessage, toast, useToast } from '../feedback';
import { Input } from '../fields/Input';
import { UnitPicker } from '../fields/UnitPicker';
import { FormSheet } from '../forms/FormDialog';
import { useForm } from '../forms/useForm';
import { ScreenContainer } from '../layout/ScreenContainer';
import { CardDialog } from '../layout/Sheet';
import { Example } from './Example';
import { wait } from './fakes';

/**
 * Gives A and B, both with number '12'. The number alone can't tell them apart; `_id` does.
 */
const UNITS = ['A', 'B'].map((tower) => ({ _id: tower, tower, number: '12' }));
const OPTIONS = ['Lunes', 'Martes', 'Miércoles', 'Jueves'].map((text) => ({ text, value: text }));
/**
 * Labels count from 1 but values from 0: 'Opción 1' has the value 0 and 'Opción 20' has 19. Code
 * that uses the answer must not take the falsy 0 for no choice.
 */
const MANY = Array.from({ length: 20 }, (_, at) => ({ text: `Opción ${at + 1}`, value: at }));
/**
 * The message runs to some 1,500 characters, and both button texts are long, to try the dialog
 * with more than fits comfortably.
 */
const LONG = {
  title: '¿Rechazar la visita y avisar a la garita?',
  message: 'Quien la anunció recibe un aviso con tus palabras. '.repeat(30),
  confirmText: 'Rechazar la visita y avisar',
  cancelText: 'Seguir sin rechazarla',
};

export function Layers() {
  // Two flags rather than one "which layer" value, because the card opens from inside the sheet
  // while the sheet stays open.
  const [sheet, setSheet] = useState(false);
  const [card, setCard] = useState(false);
  // `showToast` comes from a hook, so it has to be fetched during render, and it takes a title and
  // a text. The `toast` functions are imported and called directly with one text.
  const { showToast } = useToast();
  // There is no `check`, so an empty reason raises no error here. `send` returns the promise of
  // `wait`, which keeps the form busy until it settles. `leave: false` goes with a form that lives
  // in a sheet: `done` lowers the sheet and the screen beneath stays.
  const form = useForm(
    { reason: '', unit: null as string | null },
    { send: () => wait(2000), success: 'Enviado', leave: false, done: () => setSheet(false) },
  );
  return (
    <ScreenContainer padded>
      <Example name="FormSheet, with a CardDialog above it; FormDialog is such a card">
        <Button title="Abrir" onPress={() => setSheet(true)} />
      </Example>
      <Example name="toast" row>
        <Button title="success" variant="outline" onPress={() => toast.success('Cambios guardados')} />
        <Button title="error" variant="outline" onPress={() => toast.error('No pudimos guardar')} />
        <Button title="info" variant="outline" onPress={() => toast.info('Hay una versión nueva')} />
        <Button title="banner" variant="outline" onPress={() => showToast('Llegó un paquete', 'Está en la garita')} />
      </Example>
      <Example name="dialog" row>
        <Button title="showMessage" variant="outline" onPress={() => showMessage('Listo', 'Se guardó.')} />
        <Button
          title="confirm"
          variant="outline"
          onPress={() => confirm({ title: '¿Eliminar?', message: 'No se puede deshacer.', destructive: true })}
        />
        <Button title="choose" variant="outline" onPress={() => choose({ title: 'Elige un día', options: OPTIONS })} />
        <Button title="long" variant="outline" onPress={() => confirm(LONG)} />
        <Button title="many" variant="outline" onPress={() => choose({ title: 'Elige una', options: MANY })} />
      </Example>

      <FormSheet
        visible={sheet}
        form={form}
        title="Rechazar visita"
        submit="Enviar"
        danger
        onClose={() => setSheet(false)}
      >
        <Input {...form.field('reason')} label="Motivo" multiline placeholder="Escribe: tocar al lado ya no cierra" />
        <UnitPicker units={UNITS} {...form.field('unit')} />
        <Button title="Toast aquí dentro" variant="text" onPress={() => toast.info('Se ve sobre la hoja')} />
        <Button title="Una tarjeta encima" variant="text" onPress={() => setCard(true)} />
      </FormSheet>
      <CardDialog
        visible={card}
        onClose={() => setCard(false)}
        title="Encima de la hoja"
        icon={{ name: 'layers', color: COLORS.info }}
        footer={<Button title="Cerrar" onPress={() => setCard(false)} />}
      >
        <Input label="Código" />
      </CardDialog>
    </ScreenContainer>
  );
}
