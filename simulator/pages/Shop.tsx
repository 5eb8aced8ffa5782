import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import type { PurchaseDispatcherError } from '../../src/host/records/passes';
import { approve, getPurchases } from '../appStore';
import { onHostCall } from '../nativeModules';
import { askShop as ask } from '../web/app';
import { screens } from '../web/screens';
import { useAnswer } from './answers';
import { Button } from './Button';
import { Page } from './Page';

const CLASSIFICATIONS = ['ENTERTAINMENT', 'MOVIES', 'SPORTS', 'KIDS', 'HD'];

const textOf = (error: unknown) => {
  const { answer } = error as { answer?: PurchaseDispatcherError };
  return [answer?.title, answer?.message].filter(Boolean).join(': ');
};

const Line = ({ children }: { children: ReactNode }) => <Text style={styles.line}>{children}</Text>;

type Choice = { passId: string | null; kavorId: string | null };

/** What the user is about to buy, and the order. */
function Confirmation({ choice, onChoose }: { choice: Choice; onChoose: (choice?: Choice) => void }) {
  const { passId, kavorId } = choice;
  const { data: basket, error } = useAnswer(`${passId}/${kavorId}`, () => ask('fetchPriceBasketData', passId, kavorId));
  const [pin, setPin] = useState('');
  const [outcome, setOutcome] = useState('');

  async function order(threeDSResponse?: object) {
    setOutcome('…');
    try {
      const result = await ask('submitPriceBasketData', passId, kavorId, pin, threeDSResponse);
      if ('orderId' in result) setOutcome(`Ordered: ${result.orderId}`);
      else if (window.confirm('3-D Secure: is it you who pays?')) await order({ confirmed: true });
      else setOutcome('');
    } catch (failure) {
      setOutcome(textOf(failure));
    }
  }

  if (!basket) return <Line>{error ? textOf(error) : '…'}</Line>;
  const { kavorData } = basket;
  return (
    <View style={styles.lines}>
      <Line>{`${basket.passName ?? ''}: ${basket.pointOfSaleAmount} now, then ${basket.nextRenewalAmount}`}</Line>
      <Line>{basket.termsText}</Line>
      {kavorData && !kavorId && (
        <Button
          text={`${kavorData.purchaseText}: ${kavorData.recurringTypeText}`}
          onPress={() => onChoose({ passId, kavorId: kavorData.productId })}
        />
      )}
      {basket.isPinRequired && (
        <TextInput
          aria-label="Payment PIN"
          placeholder="Payment PIN"
          placeholderTextColor="#919999"
          style={styles.field}
          value={pin}
          onChangeText={setPin}
        />
      )}
      <Button text={basket.purchaseButtonText} onPress={() => order()} />
      <Button text={basket.cancelButtonText} onPress={() => onChoose()} />
      <Line>{outcome}</Line>
    </View>
  );
}

type OffersProps = { classification: string; onChoose: (choice: Choice) => void };

function OwnOffers({ classification, onChoose }: OffersProps) {
  const { data: passes, error } = useAnswer(classification, () => ask('getPassesByClassification', classification));
  if (!passes) return <Line>{error ? textOf(error) : '…'}</Line>;
  return passes.map(({ productId, passName, buttonText, recurringTypeText }) => (
    <View key={productId} style={styles.lines}>
      <Line>{`${passName} (${recurringTypeText})`}</Line>
      <Button text={buttonText} onPress={() => onChoose({ passId: productId, kavorId: null })} />
    </View>
  ));
}

/** Who bills the user sells the passes: the app store through a screen of the app's own. */
function Offers(props: OffersProps) {
  const { data: isAppStoreCustomer } = useAnswer('acquired by', () => ask('fetchAcquiredByStatus'));
  if (isAppStoreCustomer === undefined) return <Line>…</Line>;
  if (!isAppStoreCustomer) return <OwnOffers {...props} />;
  const { classification } = props;
  const show = () => screens.open('InAppPurchaseScreen', { classification });
  return <Button text={`Show the passes for ${classification}`} onPress={show} />;
}

/** What was charged here, by the service and by the app store. */
function Charges() {
  const [purchases, setPurchases] = useState(0);
  useEffect(
    () => onHostCall(({ module }) => module === 'RNInAppPurchase' && setPurchases((earlier) => earlier + 1)),
    [],
  );
  const { data: charges = [] } = useAnswer(
    'charges',
    async () => (await fetch('/charges')).json() as Promise<string[]>,
    purchases,
  );
  return (
    <>
      <Line>{`Charged: ${charges.join(', ') || 'nothing'}`}</Line>
      {getPurchases().map((purchase) => (
        <View key={purchase.transactionIdentifier} style={styles.lines}>
          <Line>{`App Store: ${purchase.productIdentifier}, ${purchase.charged ?? 'free at first'}, ${purchase.state}`}</Line>
          {purchase.state === 'waiting' && <Button text="Allow it, as a parent" onPress={() => approve(purchase)} />}
        </View>
      ))}
    </>
  );
}

/** The host's pages for passes that the service itself sells. */
export function Shop({ classification: first = 'MOVIES' }: { classification?: string }) {
  const [classification, setClassification] = useState(first);
  const [choice, setChoice] = useState<Choice>();
  return (
    <Page title="Passes">
      <View style={styles.page}>
        {choice ? (
          <Confirmation choice={choice} onChoose={setChoice} />
        ) : (
          <>
            <View style={styles.tabs}>
              {CLASSIFICATIONS.map((name) => (
                <Button key={name} text={name} onPress={() => setClassification(name)} />
              ))}
            </View>
            <Offers classification={classification} onChoose={setChoice} />
            <Charges />
          </>
        )}
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'flex-start', gap: 12, padding: 16 },
  lines: { alignItems: 'flex-start', gap: 12 },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  line: { color: '#fff', fontSize: 15 },
  field: { width: 160, padding: 10, color: '#fff', backgroundColor: '#142524' },
});
