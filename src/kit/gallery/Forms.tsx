import { View } from 'react-native';
import { StackActions, useNavigation } from '@react-navigation/native';
import { Button } from '../Button';
import { Card } from '../Card';
import { DateField } from '../DateField';
import { FormAlert } from '../FormAlert';
import { FormScreen } from '../FormScreen';
import { Input } from '../Input';
import { PrivacyConsent } from '../PrivacyConsent';
import { useAction } from '../useAction';
import { useForm } from '../useForm';
import { Example } from './Example';
import { wait } from './fakes';

const EMPTY = { name: '', day: '', stops: [{ place: '' }], accepted: false };

export function Forms() {
  const navigation = useNavigation();
  const form = useForm(EMPTY, {
    check: ({ name, day, stops, accepted }) => ({
      name: !name.trim() && 'Escribe un nombre',
      day: !day && 'Elige un día',
      stops: stops.length ? stops.map(({ place }) => ({ place: !place.trim() && 'Escribe el lugar' })) : 'Falta una',
      accepted: !accepted && 'Falta aceptarla',
    }),
    send: () => wait(1500),
    success: 'Guardado',
  });
  const { field } = form;
  const stops = form.entries('stops');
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
          {/* Here it is seen wherever the form is scrolled to. */}
          <FormAlert message={fail.error} />
          <Button title="Guardar" loading={form.busy} onPress={form.submit} />
          <Button title="Guardar sin éxito" variant="text" loading={fail.busy} onPress={fail.run} />
        </>
      }
    >
      <Button
        title="Otra pantalla encima"
        variant="text"
        onPress={() => navigation.dispatch(StackActions.push('Kit'))}
      />
      <Example name="useForm: what is wrong shows on sending; leaving asks">
        <Input {...field('name')} label="Nombre" required placeholder="Escribe y sal: pregunta" />
        <DateField {...field('day')} label="Día" required />
        {stops.map((stop, at) => (
          <Card key={stop.key}>
            <Input {...stop.field('place')} label={`Parada ${at + 1}`} />
            <View style={{ flexDirection: 'row' }}>
              <Button title="Subir" variant="text" size="small" onPress={() => stop.move(-1)} />
              <Button title="Quitar" variant="text" size="small" onPress={stop.remove} />
            </View>
          </Card>
        ))}
        <Button title="Agregar parada" variant="outline" onPress={() => form.add('stops', { place: '' })} />
        <PrivacyConsent {...field('accepted')} />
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
