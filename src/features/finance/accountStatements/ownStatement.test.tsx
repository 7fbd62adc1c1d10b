/*
 * Opens the screen as an owner and as an administrator, and checks what each gets to see.
 */
import { screen } from '@testing-library/react-native';
import { openScreen, press } from '../../../../tests/openScreen';
import { accountStatementAPI } from '@/api/accountStatement';
import { financialStatementAPI } from '@/api/financialStatement';

test('having no statement yet is an answer, also when it comes as a failure; the reports’ own failure is silent', async () => {
  const response = { status: 404, data: { status: 'NO_DATA', message: 'Falta el de marzo' } };
  // Has the shape of an axios failure with a body, from which `readStatus` must take both
  // `NO_DATA` and the message.
  jest.spyOn(accountStatementAPI, 'getMyStatus').mockRejectedValueOnce({ isAxiosError: true, response });
  jest.spyOn(financialStatementAPI, 'getPublished').mockRejectedValueOnce(new Error('Network Error'));
  await openScreen('MyAccountStatement', { as: 'owner' });
  await screen.findByText('Falta el de marzo');
  expect(screen.queryByText('Informe financiero')).toBeNull();
  // The row's accessibility label is its title, a full stop and its subtitle, hence the end of the
  // pattern.
  await press(/^Pago de mantenimiento\. /);
});

test('whoever looks after the building is led to everybody’s', async () => {
  await openScreen('MyAccountStatement', { as: 'admin' });
  await screen.findByRole('button', { name: 'Subir estado de cuenta' });
});
