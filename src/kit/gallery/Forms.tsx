import { useState } from 'react';
import { View } from 'react-native';
import { StackActions, useNavigation } from '@react-navigation/native';
import { Button } from '../Button';
import { FormAlert } from '../FormAlert';
import { FormScreen } from '../FormScreen';
import { Input } from '../Input';
import { PrivacyConsent } from '../PrivacyConsent';
import { useAction } from '../useAction';
import { useFieldErrors } from '../useFieldErrors';
import { useUnsavedChanges } from '../useUnsavedChanges';
import { Example } from './Example';
import { wait } from './fakes';

export function Forms() {
  const navigation = useNavigation();
  const [name, setName] = useState('');
  const [accepted, setAccepted] = useState(false);
  const { page, errors, anchor, accept, forgive } = useFieldErrors<{ name: string }>();
  useUnsavedChanges(name !== '');
  const save = useAction(() => wait(1500), { success: 'Guardado', done: () => setName('') });
  const fail = useAction(
    async () => {
      await wait(500);
      throw new Error();
    },
    { failure: 'No se pudo guardar', show: 'inline' },
  );
  const submit = () => {
    if (accept({ name: name.trim() ? undefined : 'Escribe un nombre' })) void save.run();
  };
  return (
    <FormScreen
      ref={page}
      footer={
        <>
          {/* Here it is seen wherever the form is scrolled to. */}
          <FormAlert message={fail.error} />
          <Button title="Guardar" loading={save.busy} onPress={submit} />
          <Button title="Guardar sin éxito" variant="text" loading={fail.busy} onPress={fail.run} />
        </>
      }
    >
      <Button
        title="Otra pantalla encima"
        variant="text"
        onPress={() => navigation.dispatch(StackActions.push('Kit'))}
      />
      <Example name="Input">
        <View ref={anchor('name')}>
          <Input
            label="Nombre"
            required
            value={name}
            error={errors.name}
            onChange={(text) => {
              setName(text);
              forgive('name');
            }}
            placeholder="Escribe y sal: pregunta"
          />
        </View>
        <Input label="Con error" error="Escribe un correo válido" defaultValue="ana@" />
        <Input label="Con ícono" icon="mail" placeholder="correo@ejemplo.com" />
        <Input label="Contraseña" secureTextEntry defaultValue="secreta" />
        <Input label="Comentario" multiline placeholder="Varias líneas" />
        <Input label="Fija" disabled value="No se puede cambiar" />
      </Example>
      <Example name="PrivacyConsent">
        <PrivacyConsent value={accepted} onChange={setAccepted} error="Falta aceptarla" />
      </Example>
    </FormScreen>
  );
}
