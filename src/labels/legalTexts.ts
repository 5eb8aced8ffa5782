import { getLabel, hasLabel, type LabelKey } from './getLabel';

/** A sentence and its link. Any part but the link may be empty; the caller puts blanks between the parts. */
export type LegalSentence = { before: string; link: string; after: string };

/** Some countries have the sentence in parts. The others have it whole, and then all of it is the link. */
function sentence(whole: LabelKey, before: LabelKey, link: LabelKey, after?: LabelKey): LegalSentence {
  if (!hasLabel(link)) return { before: '', link: getLabel(whole), after: '' };
  return { before: getLabel(before), link: getLabel(link), after: after ? getLabel(after) : '' };
}

/** What a new customer agrees to. The refund notice is empty where there is none. */
export const getLegalTexts = () => ({
  terms: sentence('signup.terms.optin.text', 'signup.terms.optin.text1', 'signup.terms.optin.text2'),
  privacy: sentence(
    'signup.terms.privacy.cta',
    'signup.terms.privacy.cta1',
    'signup.terms.privacy.cta2',
    'signup.terms.privacy.cta4',
  ),
  refund: hasLabel('signup.terms.privacy.cta5') ? getLabel('signup.terms.privacy.cta5') : '',
});
