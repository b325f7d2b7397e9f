import cancel_fill from '@material-symbols/svg-400/rounded/cancel-fill.svg' with { loader: 'text' };
import check_circle_fill from '@material-symbols/svg-400/rounded/check_circle-fill.svg' with { loader: 'text' };
import cloud_off_fill from '@material-symbols/svg-400/rounded/cloud_off-fill.svg' with { loader: 'text' };
import hourglass_top from '@material-symbols/svg-400/rounded/hourglass_top.svg' with { loader: 'text' };

/** They come with the code, as a result must show them also when the connection is lost. */
export const checkInIcons = {
  'kiv-check-circle-solid': check_circle_fill,
  'kiv-close-circle-solid': cancel_fill,
  'kiv-no-connection': cloud_off_fill,
  'kiv-waiting-list': hourglass_top,
};
export type CheckInIcon = keyof typeof checkInIcons;
