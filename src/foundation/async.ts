type Operation<Args extends unknown[], Result> = (...args: Args) => Result | Promise<Result>;

/** The same operation, which gives nothing where it would have failed. */
export const shallowPromiseError =
  <Args extends unknown[], Result>(operation: Operation<Args, Result>) =>
  async (...args: Args): Promise<Result | undefined> => {
    try {
      return await operation(...args);
    } catch {
      return undefined;
    }
  };

/** The same operation, which fails when it takes longer. */
export const asyncTimeoutWrapper =
  <Args extends unknown[], Result>(operation: Operation<Args, Result>, milliseconds: number) =>
  async (...args: Args): Promise<Result> => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const tooLate = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error(`No result within ${milliseconds} ms`)), milliseconds);
    });
    try {
      return await Promise.race([operation(...args), tooLate]);
    } finally {
      clearTimeout(timer);
    }
  };

export type RetryOptions = {
  /** Attempts in all. */
  times: number;
  /** Milliseconds from the end of an attempt to the next. */
  interval: number;
  /** Milliseconds that each attempt may take. */
  timeout?: number;
};

/** The first success, or the failure of the last attempt. */
export async function retry<Result>(task: () => Promise<Result>, options: RetryOptions): Promise<Result> {
  const { times, interval, timeout } = options;
  const attempt = timeout ? asyncTimeoutWrapper(task, timeout) : task;
  for (let left = times; left > 1; left--) {
    try {
      return await attempt();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, interval));
    }
  }
  return attempt();
}

/** Gives a function that begins each piece of work when the one before has ended, be it with a failure. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const begin = () => work();
    const turn = last.then(begin, begin);
    last = turn;
    return turn;
  };
}
