import arrow_back from '@material-symbols/svg-400/rounded/arrow_back.svg';
import check from '@material-symbols/svg-400/rounded/check.svg';
import close from '@material-symbols/svg-400/rounded/close.svg';
import errorFill from '@material-symbols/svg-400/rounded/error-fill.svg';
import error from '@material-symbols/svg-400/rounded/error.svg';
import info from '@material-symbols/svg-400/rounded/info.svg';
import keyboard_arrow_down from '@material-symbols/svg-400/rounded/keyboard_arrow_down.svg';
import language from '@material-symbols/svg-400/rounded/language.svg';
import location_on from '@material-symbols/svg-400/rounded/location_on.svg';
import login from '@material-symbols/svg-400/rounded/login.svg';
import logout from '@material-symbols/svg-400/rounded/logout.svg';
import priority_high from '@material-symbols/svg-400/rounded/priority_high.svg';
import qr_code_scanner from '@material-symbols/svg-400/rounded/qr_code_scanner.svg';
import schedule from '@material-symbols/svg-400/rounded/schedule.svg';
import visibility from '@material-symbols/svg-400/rounded/visibility.svg';
import visibility_off from '@material-symbols/svg-400/rounded/visibility_off.svg';

/** Every icon that a template can name, as in `<mat-icon svgIcon="check" />`. A new one is an import and an entry. */
export const icons = {
  'kiv-close': close,
  'kiv-error': errorFill,
  'kiv-symbol-exclamation': priority_high,
  arrow_back,
  check,
  error,
  info,
  keyboard_arrow_down,
  language,
  location_on,
  login,
  logout,
  qr_code_scanner,
  schedule,
  visibility,
  visibility_off,
};
