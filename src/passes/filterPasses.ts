import { getCategoryOf } from '../commerce/getCategoryOf';
import type { CategoryPromotionRecord, PromotionPassRecord, PromotionsState } from '../state/promotions';

const NO_PASSES: readonly PromotionPassRecord[] = [];

/** The passes of a category. The same list each time for the same offers, so that nothing is drawn again. */
export const filterPassesByCategory = (
  promotions: PromotionsState['promotions'],
  category: string,
): readonly PromotionPassRecord[] =>
  (promotions as readonly Partial<CategoryPromotionRecord>[]).find((promotion) => promotion.category === category)
    ?.passList ?? NO_PASSES;

/** The passes that open a kind of content, such as "MOVIES". */
export function filterPasses(promotions: PromotionsState['promotions'], classification: string) {
  const category = getCategoryOf(classification);
  return category ? filterPassesByCategory(promotions, category) : NO_PASSES;
}
