import removeDevice from '../../assets/images/account/removeDevice.png';
import startupLogo from '../../assets/images/animation-sprites/startup/qor_tv_logo_landscape.png';
import backArrowWhite from '../../assets/images/back_arrow_white.png';
import cancelIcon from '../../assets/images/cancel_icon.png';
import cancelIconWhite from '../../assets/images/cancel_icon_white.png';
import chevron from '../../assets/images/chevron_active.png';
import creditCard from '../../assets/images/credit_card.png';
import dismissModal from '../../assets/images/dral_dismiss_icon/dral_dismiss_modal_icon.png';
import expirationBadgeClock from '../../assets/images/expiration_badge_clock.png';
import expired from '../../assets/images/expired.png';
import arrowBackWhiteAction from '../../assets/images/ic_arrow_back_white_action.png';
import clear from '../../assets/images/icons/clear_icon.png';
import cross from '../../assets/images/icons/cross_icon.png';
import kavorIcon from '../../assets/images/kavor_icon.png';
import kavorIconMyAccount from '../../assets/images/kavor_icon_my_account.png';
import disclosureArrow from '../../assets/images/list/disclosurearrow-grey.png';
import home from '../../assets/images/menuIcons/home_icon.png';
import myAccount from '../../assets/images/menuIcons/my_account_icon.png';
import micIcon from '../../assets/images/mic_icon.png';
import numpadDelete from '../../assets/images/numpad_delete_button.png';
import signInBackground from '../../assets/images/sign_in_bg.png';
import signInBackgroundTablet from '../../assets/images/sign_in_bg_tablet.png';
import signInLogoPhone from '../../assets/images/sign_in_logo_phone.png';
import signInLogoTablet from '../../assets/images/sign_in_logo_tablet.png';
import hidePassword from '../../assets/images/sign_in_password_hide.png';
import showPassword from '../../assets/images/sign_in_password_show.png';
import soundMute from '../../assets/images/sound-mute.png';
import soundOn from '../../assets/images/sound-on.png';
import starEmpty from '../../assets/images/star_dark_empty.png';
import starFilled from '../../assets/images/star_dark_filled.png';
import starHalfFilled from '../../assets/images/star_dark_half_filled.png';
import timer from '../../assets/images/timer.png';
import whiteTickTealCircle from '../../assets/images/white_tick_teal_circle.png';
import spinner from '../../assets/spinner.json';
import { OrientationWrapper } from '../host/device';
import { isAndroid, select } from '../host/platform';

/** An image of the host's own package, by its name there. The same object each time, so that nothing is drawn again. */
const hostImage = (android: string, ios = android) => ({
  get uri() {
    return select({ android, ios });
  },
});
const signInHostLogo = hostImage('sign_in_logo');
const signInHostLogoTablet = hostImage('sign_in_logo_tablet');

export const Images = {
  logo: {
    startup: startupLogo,
    menu: hostImage('menu_logo'),
    get signin() {
      return isAndroid() && OrientationWrapper.isTablet() ? signInHostLogoTablet : signInHostLogo;
    },
  },
  stars: { empty: starEmpty, halfFilled: starHalfFilled, filled: starFilled },
  spinner,
  signin: {
    get background() {
      return OrientationWrapper.isTablet() ? signInBackgroundTablet : signInBackground;
    },
    get logo() {
      return OrientationWrapper.isTablet() ? signInLogoTablet : signInLogoPhone;
    },
    showPassword,
    hidePassword,
  },
  signup: {
    ticket: hostImage('signup_ticket_icon'),
    close: hostImage('close_icon'),
    termsIcon: hostImage('', 'signup-terms'),
    termsIconAccepted: hostImage('', 'signup-terms-tick'),
    tick: hostImage('', 'green-tick'),
  },
  appIcon: { myAccount: hostImage('my_account_app_icon') },
  icon: {
    universal: {
      chevron,
      keypadDelete: numpadDelete,
      tick: whiteTickTealCircle,
      download: hostImage('icon_download'),
      continueWatching: hostImage('icon_continue_watching'),
      watchlist: hostImage('icon_heart'),
      delete: hostImage('icon_delete'),
      kidsLink: hostImage('icon_kids_link'),
      muteImmersive: soundMute,
      unmuteImmersive: soundOn,
      expirationBadgeClock,
      timer,
      expired,
      back_white: backArrowWhite,
      cancel_white: cancelIconWhite,
      kavor: kavorIcon,
    },
    ios: { back: { white: hostImage('back_icon') } },
    android: { back: { white: arrowBackWhiteAction }, voice: micIcon, cancel: cancelIcon },
  },
  placeholder: {
    grid: {
      landscape: hostImage('landscape_asset_placeholder', 'placeholder_16_9'),
      portrait: hostImage('portrait_asset_placeholder', 'placeholder_9_16'),
    },
    blue: {
      landscape: hostImage('landscape_asset_placeholder', 'landscapeAssetPlaceholder'),
      portrait: hostImage('portrait_asset_placeholder', 'portraitAssetPlaceholder'),
    },
    logo: hostImage('placeholder_logo'),
  },
  account: { removeDevice },
  pass: { active: hostImage('pass_icon'), kavor: kavorIconMyAccount },
  list: { disclosureIndicator: disclosureArrow },
  icons: {
    icPlay: hostImage('play_icon', 'icPlay'),
    cross,
    clear,
    icTickGreen: hostImage('ic_tick_green', 'icTickGreen'),
    icExclamationMarkRed: hostImage('ic_exclamation_mark_red', 'icExclamationMarkRed'),
    icExclamationMarkWhite: hostImage('ic_exclamation_mark_white', 'icExclamationMarkWhite'),
  },
  ipn: { paymentFailure: { creditCard }, banner: { dismissButton: dismissModal } },
  push: { appIcon: hostImage('push_appIcon'), notificationBadge: hostImage('notification_badge') },
  home: {
    railArrow: hostImage('home_rail_arrow', 'HomeRailArrow'),
    liveNow: hostImage('ic_home_live_now', 'HomeLiveNow'),
  },
  menuIcons: { home, myAccount },
} as const;

/** Width over height. */
export const AspectRatios = { logo: { startup: 635 / 143 } } as const;
