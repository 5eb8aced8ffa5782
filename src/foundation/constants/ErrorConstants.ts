export const ErrorConstants = {
  /** The first code of each source of failure. */
  ErrorCodes: {
    OVP: 1000,
    QUIB: 2000,
    USER_DATA: 3000,
    CONFIG: 4000,
    STYLESHEET: 5000,
    FEATURE_SWITCHES: 6000,
    LABELS: 7000,
    NETWORK: 8000,
    INITIALISATION: 9000,
  },
  /** The watchlist takes no more items. */
  SMARTLIST: {
    ERROR: 'SmartListFullError',
    ERROR_CODE: 'SMARTLIST_FULL',
    DESCRIPTION: 'Customer smartlist is full.',
    MESSAGE: 'Customer smartlist is full.',
    STATUS_CODE: 409,
  },
} as const;

/** A hook for whoever wants to number failures by their source. Here each is thrown again as it is. */
export const addErrorCode =
  (_code: number) =>
  (error: unknown): never => {
    throw error;
  };
