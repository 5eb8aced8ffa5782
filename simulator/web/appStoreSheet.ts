import { buyer } from '../appStore';
import { alert } from './alert';

/** Asks the person at the desk, and gives the value of the button that was pressed. */
const choose = <Value>(title: string, message: string, choices: Record<string, Value>) =>
  new Promise<Value>((resolve) =>
    alert(
      title,
      message,
      Object.entries(choices).map(([text, value]) => ({ text, onPress: () => resolve(value) })),
    ),
  );

buyer.confirm = ({ name, formattedPrice, subscriptionPeriod, introductoryPrice }) => {
  const price = subscriptionPeriod ? `${formattedPrice} per month` : formattedPrice;
  return choose(`App Store: ${name}`, introductoryPrice ? `7 days free, then ${price}` : price, {
    Buy: 'buy',
    'Ask a parent': 'ask',
    'Let the store fail': 'fail',
    Cancel: 'cancel',
  });
};

buyer.hearOfSubscription = (name) =>
  choose(`App Store: ${name}`, 'You’re subscribed to this already.', { OK: undefined });

buyer.sendReceiptAgain = (passName, code) =>
  choose(`We couldn’t confirm ${passName}`, `Your payment is safe. (${code})`, { 'Try again': true, 'Not now': false });
