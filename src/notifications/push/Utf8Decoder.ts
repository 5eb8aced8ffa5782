/** As much of TextDecoder as the push client uses. Not every version of Hermes has it. */
export class Utf8Decoder {
  decode(data: ArrayBuffer): string {
    const bytes = Array.from(new Uint8Array(data), (byte) => `%${byte.toString(16).padStart(2, '0')}`);
    return decodeURIComponent(bytes.join(''));
  }
}
