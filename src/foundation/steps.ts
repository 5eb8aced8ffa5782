export type Step = Readonly<{ name: string; run: () => unknown }>;
/** A list runs in its order. What stands together starts together; the next one waits for all of it. */
export type StepGroup = Step | readonly StepGroup[] | Readonly<{ together: readonly StepGroup[] }>;

/** The first failure ends the sequence, be it of a step or of `check`, which runs before each. */
export async function runSteps(steps: StepGroup, check?: () => void): Promise<void> {
  if ('together' in steps) await Promise.all(steps.together.map((step) => runSteps(step, check)));
  else if ('run' in steps) {
    check?.();
    await steps.run();
  } else for (const step of steps) await runSteps(step, check);
}
