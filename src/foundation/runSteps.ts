import { logObject } from './logObject';
import { inActiveTime, PATIENCE, type Patience, startPatience } from './patience';

export type Step = Readonly<{
  name: string;
  /** Steps that hand the patience on share it, so that silent servers don't add up. */
  run: (patience: Patience) => unknown;
  /** When it fails or takes long, the sequence goes on without it. */
  isOptional?: true;
}>;
/** A list runs in its order. What stands together starts together; the next one waits for all of it. */
export type StepGroup = Step | readonly StepGroup[] | Readonly<{ together: readonly StepGroup[] }>;

/**
 * The first failure is logged by its step, and ends the sequence: no other list goes on either. `check` runs before each step
 * and can fail too; `limit` is how long a step may take, in milliseconds.
 */
export async function runSteps(steps: StepGroup, check?: () => void, limit?: number): Promise<void> {
  const patience = startPatience();
  let hasFailed = false;

  async function runStep({ name, run, isOptional }: Step): Promise<void> {
    const longest = isOptional ? PATIENCE.standIn : limit;
    try {
      check?.();
      await (longest ? inActiveTime(() => run(patience), longest) : run(patience));
    } catch (error) {
      logObject(error, name);
      if (isOptional) return;
      hasFailed = true;
      throw error;
    }
  }

  async function runGroup(group: StepGroup): Promise<void> {
    if ('together' in group) await Promise.all(group.together.map(runGroup));
    else if ('run' in group) await runStep(group);
    else for (const step of group) if (!hasFailed) await runGroup(step);
  }

  try {
    await runGroup(steps);
  } finally {
    patience.end();
  }
}
