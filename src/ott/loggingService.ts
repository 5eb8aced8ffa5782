export type LoggingService = {
  logError: (error: unknown) => Promise<void>;
  logResponseError: (response: unknown) => Promise<void>;
  logWarning: (warning: unknown) => Promise<void>;
  logDebug: (debug: unknown) => Promise<void>;
};

/** Logs nothing. */
export function loggingService(): LoggingService {
  const log = () => Promise.resolve();
  return { logError: log, logResponseError: log, logWarning: log, logDebug: log };
}

/** Resolves when the log has it, or has failed: logging must not harm what it tells of. */
export async function logSafely(
  logger: Partial<LoggingService> | null | undefined,
  operation: keyof LoggingService,
  entry: unknown,
): Promise<void> {
  try {
    await logger?.[operation]?.(entry);
  } catch {
    // Nobody is left to tell.
  }
}
