import { EnumValue, stringEnum } from '@core/values/string-enum';

/** The kinds of video calls. Those of JITSI run inside of the app, the others lead out of it. */
export const PhoneType = stringEnum('PhoneType', ['APPRTC', 'JITSI', 'WHEREBY', 'URL', 'LOGMEIN', 'ZOOM_MEETING', 'ZOOM_WEBINAR']);
export type PhoneType = EnumValue<typeof PhoneType>;
