/*
 * Describes the products as content nodes in the viewer's language and draws the pictures and
 * cards that go with them. A query filters the products and turns each into a node, whose ticket
 * address and widget slug lead back to other routes of this table. The commerce accounts at the
 * end are separate: they are remembered by device, and creating one ends the 404 of the scene
 * without an account.
 */
import { currencyOf, type Product, products } from '../products';
import { channels } from './catalogue/channels';
import { logosOf, ROOT, type Texts, textFor, type View, viewOf } from './catalogue/view';
import { addressOf, hasSignedUp } from './identity/accounts';
import { forUsers } from './ovp/platform';
import { Answer, type BackendRequest, drawing, type Routes } from './router';

/**
 * Looked up by the product's name. A name without an entry is used untranslated.
 */
const NAMES: Record<string, Texts> = {
  Entertainment: ['Entertainment', 'Entertainment', 'Intrattenimento'],
  Movies: ['Movies', 'Filme', 'Cinema'],
  'Sports Day': ['Sports Day', 'Sport-Tag', 'Sport di un giorno'],
  Sports: ['Sports', 'Sport', 'Sport'],
};

/**
 * Looked up by category and without a fallback, so a new category among the products needs its
 * texts here too.
 */
const PROMISES: Record<string, Texts> = {
  ENTERTAINMENT: [
    'Every series, from its first episode',
    'Alle Serien ab der ersten Folge',
    'Tutte le serie, dal primo episodio',
  ],
  MOVIES: ['A new film every evening', 'Jeden Abend ein neuer Film', 'Un nuovo film ogni sera'],
  SPORTS: ['All matches, live', 'Alle Spiele live', 'Tutte le partite in diretta'],
  KIDS: [
    'Worlds to explore, without adverts',
    'Welten zum Entdecken, ohne Werbung',
    'Mondi da esplorare, senza pubblicità',
  ],
  HD: ['Full HD on three devices', 'Full HD auf drei Geräten', 'Full HD su tre dispositivi'],
};

const LEGAL: Texts = ['Prices include VAT', 'Preis inklusive Mehrwertsteuer', 'Prezzo comprensivo di IVA'];

/** A pass as the content service describes it, with everything that any request asks for. */
function passNode(
  view: View,
  { business_id, static_id, productId, item_type, category, name, price, duration }: Product,
) {
  const title = textFor(view, NAMES[name] ?? name);
  const promise = textFor(view, PROMISES[category]!);
  // The title becomes one part of a path, so spaces and other special characters have to be
  // encoded. The router decodes them again before the ticket is drawn.
  const ticket = { attributes: { url: `${view.origin}/tickets/${encodeURIComponent(title)}` } };
  const texts = { shortTitle: title, promoMessage: promise, buttonText: title, legal: textFor(view, LEGAL) };
  return {
    id: business_id,
    type: 'COMMERCE/PRODUCT',
    attributes: {
      businessId: business_id,
      staticId: static_id,
      productId,
      itemType: item_type,
      category,
      sectionNavigation: category === 'HD' ? undefined : category,
      title,
      buttonText: title,
      billingDescription: title,
      saleable: true,
      price: [
        {
          currency: currencyOf(view.territory),
          duration: item_type === 'TRIAL_SUBSCRIPTION' ? 'P1M' : duration,
          recurringFull: price.recurring,
          nonRecurringPointOfSale: price['non-recurring'],
        },
      ],
    },
    relationships: {
      inapppurchase: { data: [{ attributes: texts, relationships: { images: { data: [ticket] } } }] },
      mypasses: { data: [{ attributes: { availableText: promise } }] },
      widgets: { data: [{ attributes: { slug: `/pass-${category.toLowerCase()}` } }] },
    },
  };
}

/** Of the conditions only those that tell passes apart. */
function findPasses(request: BackendRequest) {
  // Decoding comes first because the separators that the pattern below looks for may arrive
  // percent-encoded.
  const where = decodeURIComponent(request.search);
  // Reads up to the next comma or closing bracket and splits at the bars:
  // "businessId=a|b,itemType=c" gives a and b for businessId. A condition that isn't there gives
  // undefined, which differs from one that matches nothing.
  const wanted = (name: string) => new RegExp(`${name}=([^,)]*)`).exec(where)?.[1]?.split('|');
  const businessIds = wanted('businessId');
  const itemTypes = wanted('itemType');
  // Business identifiers win over item types: once they are given, a product not among them is
  // left out even if its type would fit. With neither condition, all products are found.
  const found = products.filter(
    ({ business_id, item_type }) => businessIds?.includes(business_id) ?? itemTypes?.includes(item_type) ?? true,
  );
  const view = viewOf(request);
  return {
    id: 'passes',
    type: 'QUERY',
    relationships: { items: { data: found.map((product) => passNode(view, product)) } },
  };
}

/** What stands on a category's card: a channel, and what runs there. */
function widget(request: BackendRequest) {
  const view = viewOf(request);
  // Undoes the slug that a pass node carries, so "pass-sports" becomes "SPORTS" and can be
  // compared with a channel's section.
  const category = request.params.slug!.replace('pass-', '').toUpperCase();
  const channel = channels.find(({ section }) => section === category);
  // A category without a channel, or a channel with an empty line-up, leaves the programme
  // undefined. The card then has an empty title, and without a channel no logo.
  const [programme] = channel?.lineUp ?? [];
  return [
    {
      imageUrl: `${view.origin}/images/pass-${category}/16-9`,
      // Only a short name can be read on a card.
      channelLogo: channel && [{ ...logosOf(view, channel.name.split(' ')[0]!)[0], type: 'Default' }],
      title: textFor(view, programme?.seriesName ?? programme?.title ?? ''),
      shortDescription: '',
    },
  ];
}

function ticket({ params: { name = '' } }: BackendRequest) {
  // Long names shrink to fit the ticket's width. Up to 12 characters the size stays at 17; the 15
  // of "Intrattenimento" give 220 / 15, about 14.7.
  const size = Math.min(17, 220 / name.length);
  // The name comes from the address and is put into markup, so "<" and "&" are dropped; either
  // could make the SVG unreadable.
  return drawing(`<svg xmlns="http://www.w3.org/2000/svg" width="356" height="200" viewBox="0 0 178 100">
    <path fill="#0a3149" d="M8 0h162a8 8 0 0 1 8 8v30a12 12 0 0 0 0 24v30a8 8 0 0 1-8 8H8a8 8 0 0 1-8-8V62a12 12 0 0 0 0-24V8a8 8 0 0 1 8-8z"/>
    <text x="89" y="56" text-anchor="middle" font-family="Helvetica, Arial, sans-serif" font-size="${size}" font-weight="700" fill="#73f0ed">${name.replace(/[<&]/g, '')}</text>
  </svg>`);
}

/** The addresses of the accounts that were made here, by device. */
const accounts = new Map<string, unknown>();

/** Every customer has an account at the commerce service, or gets one. */
function getAccount({ scene, device }: BackendRequest) {
  // Only this scene can report a missing account, and only until one is created on the device.
  // Otherwise the addresses may be undefined, and the JSON answer is then an empty object.
  const isMissing = scene.has('no-commerce-account') && !accounts.has(device);
  return isMissing
    ? new Answer(404, { errorCode: 'OVP_02000', description: 'There is no account.' })
    : { addresses: accounts.get(device) };
}

/**
 * A second call for the same device replaces the addresses of the first.
 */
function createAccount({ body, device }: BackendRequest) {
  accounts.set(device, (body as { addresses: unknown }).addresses);
  return {};
}

/**
 * Both queries share one function because the conditions, not the path, decide what is found. Of
 * these routes only "acquired-by" needs a user token, since it has to know whose account is meant.
 */
export const passes: Routes = {
  [`GET ${ROOT}/query/promotions`]: findPasses,
  [`GET ${ROOT}/query/passes`]: findPasses,
  [`GET ${ROOT}/widgets/:slug`]: widget,
  'GET /tickets/:name': ticket,
  'GET /commerce/account': getAccount,
  'POST /commerce/account/create': createAccount,
  'POST /commerce/account/acquired-by': forUsers(({ scene }, { account }) => ({
    acquiredBy: scene.has('app-store-customer') || hasSignedUp(addressOf(account)) ? 'ITUNES' : 'QORTV',
  })),
};
