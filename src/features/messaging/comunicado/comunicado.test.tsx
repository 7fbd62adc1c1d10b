import { screen } from '@testing-library/react-native';
import { openScreen, press, type } from '../../../../tests/openScreen';

test('the key facts follow the highlights, but for those written by hand', async () => {
  await openScreen('ComunicadoGenerator', { as: 'admin' });
  await type('Escribe el comunicado', 'El viernes 29 de enero no habrá agua en la torre A.');
  await press('Generar con IA');
  await type('Dónde', 'Toda la torre A');
  await type('Valor del dato 1', 'Sábado 30 de enero');
  await type('Valor del dato 2', 'Torre B');
  expect(screen.getByLabelText('Cuándo')).toHaveDisplayValue('Sábado 30 de enero');
  expect(screen.getByLabelText('Dónde')).toHaveDisplayValue('Toda la torre A');
});
