import { getNestedPropOrNull, type Path } from './objects';

const FIELDS: Record<'name' | 'code' | 'status', { paths: Path[]; form: RegExp }> = {
  name: { paths: ['name', 'label'], form: /^[\w .-]{1,80}$/ },
  code: { paths: ['code', 'errorCode', 'body.errorCode', 'responseText.errorCode'], form: /^[\w.-]{1,40}$/ },
  status: { paths: ['status', 'statusCode', 'error.statusCode', 'response.status'], form: /^\d{1,3}$/ },
};
const ADDRESSES: Path[] = ['requestURL', 'url', 'address', 'response.requestURL'];

/** Scheme, host and path, where only steps that read as words or versions are kept; no user, query or fragment. */
function withoutIdentifiers(address: string): string {
  const [, scheme, host, path] = /^(\w+:\/\/)?(?:[^/?#]*@)?([^/?#]*)([^?#]*)/.exec(address)!;
  const steps = path!.split('/').map((step) => (/^([a-z][a-z_.-]{0,23}|v\d+|)$/i.test(step) ? step : '*'));
  return `${scheme ?? ''}${host}${steps.join('/')}`;
}

function describe(value: unknown): Record<string, unknown> {
  // What a service has said often stands in the cause only.
  const entry = value instanceof Error && 'cause' in value ? describe(value.cause) : {};
  for (const [field, { paths, form }] of Object.entries(FIELDS)) {
    const found = paths.map((path) => getNestedPropOrNull(value, path)).find((text) => text !== null);
    if ((typeof found === 'string' || typeof found === 'number') && form.test(String(found))) entry[field] = found;
  }
  // An error's name stands on its class.
  if (value instanceof Error) entry.name = value.name;
  const address = ADDRESSES.map((path) => getNestedPropOrNull(value, path)).find((text) => typeof text === 'string');
  if (typeof address === 'string') entry.address = withoutIdentifiers(address);
  return entry;
}

/**
 * The one log for failures that the user isn't shown. `what` is a fixed text that names the work: release builds cut
 * the names of classes. Of the value it writes name, code, status and address only, since messages, headers and bodies
 * carry tokens, passwords and PINs. It never fails.
 */
export function logObject(value: unknown, what: string): void {
  try {
    console.warn('Failure', what, describe(value));
  } catch {
    // A value that can't be read is not worth a second failure.
  }
}

/** For work that nobody waits for. A host may give nothing where it has nothing to tell. */
export function inBackground(work: Promise<unknown> | void, what: string): void {
  Promise.resolve(work).catch((error) => logObject(error, what));
}

/** For what the rest can do without: a failure is logged, and gives nothing. */
export function attempt<Result>(work: () => Result, what: string): Result | undefined {
  try {
    return work();
  } catch (error) {
    logObject(error, what);
    return undefined;
  }
}
