import { useState } from 'react';
import { StackActions, useNavigation } from '@react-navigation/native';
import { Button } from '../Button';
import { FormAlert } from '../FormAlert';
import { FormScreen } from '../FormScreen';
import { Icon } from '../Icon';
import { Input } from '../Input';
import { PrivacyConsent } from '../PrivacyConsent';
import { useAction } from '../useAction';
import { useUnsavedChanges } from '../useUnsavedChanges';
import { Example } from './Example';
import { wait } from './fakes';

export function Forms() {
  const navigation = useNavigation();
  const [name, setName] = useState('');
  const [accepted, setAccepted] = useState(false);
  useUnsavedChanges(name !== '');
  const save = useAction(() => wait(1500), { success: 'Guardado', done: () => setName('') });
  const fail = useAction(
    async () => {
      await wait(500);
      throw new Error();
    },
    { failure: 'No se pudo guardar', show: 'inline' },
  );
  return (
    <FormScreen
      footer={
        <>
          <Button title="Guardar" loading={save.busy} onPress={save.run} />
          <Button title="Guardar sin éxito" variant="text" loading={fail.busy} onPress={fail.run} />
        </>
      }
    >
      <FormAlert message={fail.error} />
      <Button
        title="Otra pantalla encima"
        variant="text"
        onPress={() => navigation.dispatch(StackActions.push('Kit'))}
      />
      <Example name="Input">
        <Input label="Nombre" required value={name} onChangeText={setName} placeholder="Escribe y sal: pregunta" />
        <Input label="Con error" error="Escribe un correo válido" defaultValue="ana@" />
        <Input label="Con ícono" icon={<Icon name="mail" />} placeholder="correo@ejemplo.com" />
        <Input label="Contraseña" secureTextEntry defaultValue="secreta" />
        <Input label="Comentario" multiline placeholder="Varias líneas" />
        <Input label="Fija" editable={false} value="No se puede cambiar" />
      </Example>
      <Example name="PrivacyConsent">
        <PrivacyConsent value={accepted} onChange={setAccepted} error="Falta aceptarla" />
      </Example>
    </FormScreen>
  );
}
