import type { ComponentType } from 'react';
import { useWindowDimensions } from 'react-native';
import type { PassPriceRecord } from '../../src/host/records/passes';
import { PassDetailsModal } from '../../src/passes/PassDetailsModal';
import { SinglePass } from '../../src/passes/SinglePass';
import type { PromotionPassRecord } from '../../src/state/promotions';
import { Sample, Samples } from './Samples';

const pass = (name: string, price: Partial<PassPriceRecord>, fields: Partial<PromotionPassRecord> = {}) =>
  ({
    id: name,
    productId: name,
    passName: name,
    promotionName: name,
    subtitle: 'A new film every evening',
    legalText: 'Prices include VAT',
    ticketUrl: `${location.origin}/tickets/${encodeURIComponent(name)}`,
    priceData: {
      currencySymbol: '£',
      duration: 'P1M',
      price: 11.99,
      formattedPrice: '£11.99',
      recurring: true,
      ...price,
    },
    ...fields,
  }) as PromotionPassRecord;

const trialOf = (introductoryDuration: number) => ({
  introductoryPriceInfo: { price: 0, isFreeTrial: true, introductoryDuration },
});
const passes = {
  'Free trial': pass('Movies', trialOf(7)),
  'Free trial of a month': pass('Movies', trialOf(0)),
  Recurring: pass('Entertainment', {}),
  'One-off': pass('Sports Day', { recurring: false, formattedPrice: '11,98 €' }),
  'Long texts': pass(
    'Entertainment, Filme und die ganze Welt des Sports',
    { formattedPrice: '1.234,99 €' },
    {
      subtitle: 'Alle Serien ab der ersten Folge, jeden Abend ein neuer Film und alle Spiele live',
      legalText: 'Es gelten die Allgemeinen Geschäftsbedingungen. Verlängert sich monatlich, bis du kündigst.',
    },
  ),
  'Hardly any data': pass('', {}, { subtitle: null, legalText: null, ticketUrl: null }),
};

const noted = () => undefined;

function Cards() {
  const { width, height } = useWindowDimensions();
  return (
    <Samples>
      {Object.entries(passes).map(([name, passData]) => (
        <Sample key={name} name={name}>
          <SinglePass passData={passData} isPortrait={height > width} onPurchasePressed={noted} />
        </Sample>
      ))}
    </Samples>
  );
}

const modal = (count: number, loading = false) =>
  function Modal() {
    const { width, height } = useWindowDimensions();
    const passData = Object.values(passes)
      .slice(0, count)
      .map((data, index) => ({ ...data, id: String(index) }));
    return (
      <PassDetailsModal
        isVisible
        isPortrait={height > width}
        passData={passData}
        onClose={loading ? undefined : noted}
        onPurchaseProduct={noted}
        loading={loading}
      />
    );
  };

export const passCards: Record<string, ComponentType> = {
  'Pass cards': Cards,
  'One pass': modal(1),
  'Three passes': modal(3),
  'Buying a pass': modal(2, true),
};
