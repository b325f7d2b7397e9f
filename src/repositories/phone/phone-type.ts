import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The kinds of video calls. JITSI calls run inside the app; the others open outside of it. */
export const PhoneType = stringEnum('PhoneType', ['APPRTC', 'JITSI', 'WHEREBY', 'URL', 'LOGMEIN', 'ZOOM_MEETING', 'ZOOM_WEBINAR']);
export type PhoneType = EnumValue<typeof PhoneType>;
