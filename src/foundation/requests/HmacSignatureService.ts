import type { Signed } from '../../ott';
import { type GenerateSignature, signatureHeader, signedHeaders } from './SignedRequestUtil';

type Options = { generateSignature: GenerateSignature; validationTolleranceInSeconds: number };

/** Signs for the client libraries' request builder, and checks the answers' signatures by the same rules. */
export class HmacSignatureService {
  private readonly options: Options;

  constructor(options: Options) {
    this.options = options;
  }

  async getSignatureHeaderValue({ headers, method, path, payload, status, timestamp, ...rest }: Signed) {
    const input = {
      status: String(status ?? ''),
      method,
      path: method === 'GET' ? path : path.replace(/\?.*/, ''),
      headers: signedHeaders(headers),
      payload: payload ?? '',
      timestamp: String(timestamp),
      ...rest,
    };
    return signatureHeader(input, await this.options.generateSignature(input));
  }

  /** Fails when the signature doesn't belong to the answer, or is too old or too new. */
  async validateSignatureHeaderValue({
    signatureHeaderValue,
    ...answer
  }: Signed & { signatureHeaderValue: string }): Promise<void> {
    const timestamp = Number(/timestamp="(\d+)"/.exec(signatureHeaderValue)?.[1]);
    const isInTime = Math.abs(answer.timestamp - timestamp) <= this.options.validationTolleranceInSeconds;
    if (!isInTime || (await this.getSignatureHeaderValue({ ...answer, timestamp })) !== signatureHeaderValue) {
      throw new Error("The answer's signature doesn't hold");
    }
  }
}
