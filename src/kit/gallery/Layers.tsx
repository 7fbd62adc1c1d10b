import { useState } from 'react';
import { Button } from '../Button';
import { choose, confirm, showMessage, toast } from '../feedback';
import { Input } from '../Input';
import { ScreenContainer } from '../ScreenContainer';
import { CardDialog, Sheet } from '../Sheet';
import { useAction } from '../useAction';
import { Example } from './Example';

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
const OPTIONS = ['Lunes', 'Martes', 'Miércoles', 'Jueves'].map((text) => ({ text, value: text }));

export function Layers() {
  const [sheet, setSheet] = useState(false);
  const [card, setCard] = useState(false);
  const send = useAction(() => wait(2000), { success: 'Enviado', done: () => setSheet(false) });
  return (
    <ScreenContainer padded>
      <Example name="Sheet, with a CardDialog above it">
        <Button title="Abrir" onPress={() => setSheet(true)} />
      </Example>
      <Example name="toast" row>
        <Button title="success" variant="outline" onPress={() => toast.success('Cambios guardados')} />
        <Button title="error" variant="outline" onPress={() => toast.error('No pudimos guardar')} />
        <Button title="info" variant="outline" onPress={() => toast.info('Hay una versión nueva')} />
      </Example>
      <Example name="dialog" row>
        <Button title="showMessage" variant="outline" onPress={() => showMessage('Listo', 'Se guardó.')} />
        <Button
          title="confirm"
          variant="outline"
          onPress={() => confirm({ title: '¿Eliminar?', message: 'No se puede deshacer.', destructive: true })}
        />
        <Button title="choose" variant="outline" onPress={() => choose({ title: 'Elige un día', options: OPTIONS })} />
      </Example>

      <Sheet
        visible={sheet}
        onClose={() => setSheet(false)}
        title="Rechazar visita"
        busy={send.busy}
        footer={<Button title="Enviar" loading={send.busy} onPress={send.run} />}
      >
        <Input label="Motivo" multiline />
        <Button title="Toast aquí dentro" variant="text" onPress={() => toast.info('Se ve sobre la hoja')} />
        <Button title="Una tarjeta encima" variant="text" onPress={() => setCard(true)} />
      </Sheet>
      <CardDialog
        visible={card}
        onClose={() => setCard(false)}
        title="Encima de la hoja"
        footer={<Button title="Cerrar" onPress={() => setCard(false)} />}
      >
        <Input label="Código" />
      </CardDialog>
    </ScreenContainer>
  );
}
