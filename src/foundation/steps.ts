export type Step = Readonly<{ name: string; run: () => unknown }>;
/** A list runs in its order. What stands together starts together; the next one waits for all of it. */
export type StepGroup = Step | readonly StepGroup[] | Readonly<{ together: readonly StepGroup[] }>;

/** The first failure ends the sequence. */
export async function runSteps(steps: StepGroup): Promise<void> {
  if ('together' in steps) await Promise.all(steps.together.map(runSteps));
  else if ('run' in steps) await steps.run();
  else for (const step of steps) await runSteps(step);
}
