/*
 * Sends the sign-in's actions to Analytics, with the login page type and two sections, the second
 * of which tells the captcha's reports from the form's.
 */
import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import type { TrackingSection } from '../../host/contract';

const { PAGE_TYPE, SECTION_TYPES } = AnalyticsConstants;

/** Where the reports of the sign-in stand; those from its captcha stand apart. */
export const signInSections = (fromCaptcha = false): TrackingSection[] => [
  { sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: PAGE_TYPE.LOGIN },
  { sectionType: 'normal', sectionValue: fromCaptcha ? 'sign in-captcha' : 'sign in' },
];

/**
 * The variables are spread last, so a pageType among them would replace the login one.
 */
export const trackSignIn = (action: string, fromCaptcha: boolean, variables?: Record<string, string>): void =>
  Analytics.trackAction(action, signInSections(fromCaptcha), { pageType: PAGE_TYPE.LOGIN, ...variables });
