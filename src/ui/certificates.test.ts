/*
 * Checks that a rating is found whatever its case, and that one without a picture, or not given as
 * text, yields null.
 */
import dark12A from '../../assets/images/cert_12a_dark.png';
import { CertificateTheme, getCertificateImage } from './certificates';

test.each<[string, unknown, unknown]>([
  ['a rating in capital letters', getCertificateImage('12A', CertificateTheme.dark), dark12A],
  ['a rating that lacks a picture in this theme', getCertificateImage('15a', CertificateTheme.white), null],
  ['a number', getCertificateImage(12, CertificateTheme.dark), null],
])('%s', (_, result, expected) => expect(result).toBe(expected));
