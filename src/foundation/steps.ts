/** A step without `run` waits for the subsystem that it names. */
export type Step = Readonly<{ name: string; run: () => unknown } | { name: string; open: string }>;
/** Steps that stand together start together; the next one waits for all of them. */
export type StepGroup = Step | Readonly<{ together: readonly Step[] }>;

export const open = (name: string, subsystem: string): Step => ({ name, open: subsystem });

const start = async (step: Step) => ('run' in step ? step.run() : undefined);

/** One after the other. The first failure ends the sequence. */
export async function runSteps(steps: readonly StepGroup[]): Promise<void> {
  for (const group of steps) await ('together' in group ? Promise.all(group.together.map(start)) : start(group));
}
