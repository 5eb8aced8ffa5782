/** What an automated test handed over through the host; read in the mock environment only. */
let launch: { args: readonly string[]; environment: Readonly<Record<string, string>> } = { args: [], environment: {} };

export function setLaunchEnvironment(
  args?: readonly string[] | null,
  environment?: Readonly<Record<string, string>> | null,
) {
  launch = { args: args ?? [], environment: environment ?? {} };
}

export const getLaunchEnvironment = () => launch;
