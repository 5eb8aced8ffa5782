/*
 * Maps an age rating and a theme number to a bundled picture. getCertificateImage puts the rating
 * in lower case and looks it up in the table that imagesOf gives for the theme. Whatever is not
 * found there becomes null, so callers have to cope with having no picture.
 */
import type { ImageSourcePropType } from 'react-native';
import dark12 from '../../assets/images/cert_12_dark.png';
import dark12A from '../../assets/images/cert_12a_dark.png';
import dark15 from '../../assets/images/cert_15_dark.png';
import dark15A from '../../assets/images/cert_15a_dark.png';
import dark16 from '../../assets/images/cert_16_dark.png';
import dark18 from '../../assets/images/cert_18_dark.png';
import darkPG from '../../assets/images/cert_pg_dark.png';
import darkU from '../../assets/images/cert_u_dark.png';
import darkG from '../../assets/images/cert_g_dark.png';
import light12 from '../../assets/images/cert_12_light.png';
import light12A from '../../assets/images/cert_12a_light.png';
import light15 from '../../assets/images/cert_15_light.png';
import light15A from '../../assets/images/cert_15a_light.png';
import light16 from '../../assets/images/cert_16_light.png';
import light18 from '../../assets/images/cert_18_light.png';
import lightPG from '../../assets/images/cert_pg_light.png';
import lightU from '../../assets/images/cert_u_light.png';
import lightG from '../../assets/images/cert_g_light.png';
import white12 from '../../assets/images/cert_12_white.png';
import white12A from '../../assets/images/cert_12a_white.png';
import white15 from '../../assets/images/cert_15_white.png';
import white18 from '../../assets/images/cert_18_white.png';
import whitePG from '../../assets/images/cert_pg_white.png';
import whiteU from '../../assets/images/cert_u_white.png';
import { getPropertyFromObject } from '../foundation/objects';

/** @public How the services write that a title has no rating. */
export const CertificateConstants = { Certificates: { UNRATED: 'UNRATED' } } as const;

/** @public What the picture is to stand on. */
export const CertificateTheme = { light: 0, dark: 1, white: 2 } as const;

/** @public The picture of an age rating; null when there is none in this theme. */
export function getCertificateImage(certificate: unknown, theme: number): ImageSourcePropType | null {
  // A number is turned away even where a table has its key: 12 gives null, while '12' gives a
  // picture.
  if (typeof certificate !== 'string') return null;
  // '12A' is looked up as '12a', so keys in the tables must be in lower case. 'UNRATED' becomes
  // 'unrated', which no table has.
  return getPropertyFromObject(imagesOf(theme), certificate.toLowerCase()) ?? null;
}

/**
 * Numeric keys such as 12 are strings at run time, which is why the text '12' finds them.
 */
function imagesOf(theme: number): Record<string, ImageSourcePropType> {
  if (theme === CertificateTheme.dark)
    return {
      12: dark12,
      '12a': dark12A,
      15: dark15,
      '15a': dark15A,
      16: dark16,
      18: dark18,
      pg: darkPG,
      u: darkU,
      g: darkG,
    };
  if (theme === CertificateTheme.light)
    return {
      12: light12,
      '12a': light12A,
      15: light15,
      '15a': light15A,
      16: light16,
      18: light18,
      pg: lightPG,
      u: lightU,
      g: lightG,
    };
  // Reached by white and by any number that is neither dark nor light. This set is smaller: 15a,
  // 16 and g are absent, so '15a' gives null here but a picture in the other two themes.
  return { 12: white12, '12a': white12A, 15: white15, 18: white18, pg: whitePG, u: whiteU };
}
