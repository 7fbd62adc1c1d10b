/*
 * Demonstrates `AsyncScreen` together with `useAsyncData`: the hook's whole result goes to the
 * screen, and the footer button calls its `reload` to run the loader again.
 */
import { useRef } from 'react';
import { Text } from 'react-native';
import { TEXTS } from '@/config/theme';
import { Button } from '../Button';
import { Card } from '../Card';
import { Input } from '../fields/Input';
import { AsyncScreen } from '../loading/AsyncScreen';
import { useAsyncData } from '../loading/useAsyncData';
import { wait } from './fakes';

/** One record: the first load works, the second fails, and so on. */
export function Record() {
  const loads = useRef(0);
  const record = useAsyncData(async () => {
    await wait(800);
    // The count goes up before the test: 1 % 2 is 1 and returns a record, 2 % 2 is 0 and throws.
    if (++loads.current % 2 === 0) throw new Error('Network Error');
    return { name: 'Ana Pérez', loads: loads.current };
  }, []);
  return (
    <AsyncScreen load={record} footer={<Button title="Volver a cargar" variant="outline" onPress={record.reload} />}>
      {({ name, loads }) => (
        <>
          <Card>
            <Text style={TEXTS.plain}>{`${name}, carga ${loads}`}</Text>
          </Card>
          <Input label="Comentario" multiline />
        </>
      )}
    </AsyncScreen>
  );
}
