import dayjs from 'dayjs';
import { getTimeWithTimezoneOffset } from '../foundation/time/DateUtil';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { hashPin } from '../identity/parental-control/ParentalPinUtil';
import { checkWatershed } from '../identity/parental-control/watershed';
import { getStore } from '../state/store';

export const JSParentalPinModule: AppModule<'JSParentalPinModule'> = {
  /** A programme that ends within a window needs the PIN all along, until the end of that one. */
  async isWatershed(requiredRating, forceRefresh = false, endTimeInEpoch) {
    const time = await getTimeWithTimezoneOffset(forceRefresh).catch(() => dayjs());
    const atStart = checkWatershed(requiredRating, time);
    const atEnd = endTimeInEpoch ? checkWatershed(requiredRating, dayjs(endTimeInEpoch * 1000)) : atStart;
    const { isBlocked, endTime } = atEnd.isBlocked ? atEnd : atStart;
    host.RNParentalPin.receiveIsWatershed(isBlocked, endTime);
  },

  pinMatchesCachedPin(pin) {
    const { hashedPin } = getStore().getState().parentalControl;
    host.RNParentalPin.receivePinMatchesCachedPin(hashedPin !== '' && hashPin(pin) === hashedPin);
  },
};
