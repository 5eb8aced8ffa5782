/** A step without `run` waits for the subsystem that it names. */
export type Step = Readonly<{ name: string; run: () => unknown } | { name: string; open: string }>;
/** A list runs in its order. What stands together starts together; the next one waits for all of it. */
export type StepGroup = Step | readonly StepGroup[] | Readonly<{ together: readonly StepGroup[] }>;

export const open = (name: string, subsystem: string): Step => ({ name, open: subsystem });

/** The first failure ends the sequence. */
export async function runSteps(steps: StepGroup): Promise<void> {
  if ('together' in steps) await Promise.all(steps.together.map(runSteps));
  else if ('run' in steps) await steps.run();
  else if (!('open' in steps)) for (const step of steps) await runSteps(step);
}
