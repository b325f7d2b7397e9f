/*
 * Translates a camera fault into a sentence that tells the user what to try next.
 */
import type { CameraFault } from '@core/config/camera.service';

/** What the user can do about a camera without a picture. */
export function cameraAdvice(fault: CameraFault, isPhoneApp: boolean): string {
  // There is no default: with strict null checks, a new fault without a case fails to compile,
  // because the function could then end without a string.
  switch (fault) {
    case 'REFUSED':
      // In the app there are no browser settings to point to, only those of the phone.
      if (isPhoneApp)
        return $localize`:@@qr_scan_lib.advice.refused_to_app:Allow the camera in the settings of your phone, then try again.`;
      return $localize`:@@qr_scan_lib.advice.refused:Allow the camera in the settings of your browser or phone, then try again.`;
    case 'NO_CAMERA':
      return $localize`:@@qr_scan_lib.advice.no_camera:This device has no camera, or it is switched off. Connect it or switch it on, then try again.`;
    case 'IN_USE':
      return $localize`:@@qr_scan_lib.advice.in_use:Another program may be using the camera. Close it, then try again.`;
    case 'INSECURE_PAGE':
      return $localize`:@@qr_scan_lib.advice.insecure_page:Browsers allow the camera only on secure pages. Open this page with https.`;
  }
}
