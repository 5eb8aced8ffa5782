import dayjs from 'dayjs';
import { getTimeWithTimezoneOffset } from '../foundation/time/DateUtil';
import { host } from '../host/host';
import { getStore } from '../state/store';
import { hashPin } from './ParentalPinUtil';
import { checkWatershed } from './watershed';

export const JSParentalPinModule = {
  /** `endTimeInEpoch`: when the programme ends, which may be within a window though its start isn't. */
  async isWatershed(requiredRating: string, forceRefresh = false, endTimeInEpoch?: number | null): Promise<void> {
    const time = await getTimeWithTimezoneOffset(forceRefresh).catch(() => dayjs());
    const atStart = checkWatershed(requiredRating, time);
    const atEnd = endTimeInEpoch ? checkWatershed(requiredRating, dayjs(endTimeInEpoch * 1000)) : atStart;
    const { isBlocked, endTime } = !atStart.isBlocked && atEnd.isBlocked ? atEnd : atStart;
    host.RNParentalPin.receiveIsWatershed(isBlocked, endTime);
  },

  pinMatchesCachedPin(pin?: string | null): void {
    const { hashedPin } = getStore().getState().parentalControl;
    host.RNParentalPin.receivePinMatchesCachedPin(hashedPin !== '' && hashPin(pin) === hashedPin);
  },
};
