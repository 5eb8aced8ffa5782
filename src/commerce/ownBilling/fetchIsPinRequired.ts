import { logObject } from '../../foundation/logObject';
import { PaymentManagerConstants } from '../../ovp/PaymentsManagerService';
import { getPaymentConfiguration, getPaymentManagerService } from './paymentManager';

/** Whether an order needs the payment PIN. Where that can't be told, the service refuses an order without it. */
export async function fetchIsPinRequired(): Promise<boolean> {
  const client = await getPaymentManagerService();
  const configuration = getPaymentConfiguration('pin', 'getPinRequired');
  try {
    return (await client.getPINStatus(configuration)) === PaymentManagerConstants.PAYMENT_PIN_TURNED_ON;
  } catch (error) {
    logObject(error, 'ask whether a payment PIN is needed');
    return false;
  }
}
