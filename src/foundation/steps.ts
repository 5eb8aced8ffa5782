import { logObject } from './logObject';
import { inActiveTime, PATIENCE } from './patience';

export type Step = Readonly<{
  name: string;
  run: () => unknown;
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
  let hasFailed = false;

  async function runStep({ name, run, isOptional }: Step): Promise<void> {
    const patience = isOptional ? PATIENCE.standIn : limit;
    try {
      check?.();
      await (patience ? inActiveTime(run, patience) : run());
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

  await runGroup(steps);
}
