/** The receiver applications that testers cast to. Deployment settings: eight hexadecimal characters each. */
export const CHROMECAST_APP_ID_STAGE_DEVELOP = 'A1B20001';
export const CHROMECAST_APP_ID_E2E_DEVELOP = 'A1B20002';
