import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The outside services whose accounts an event can use for its calls and videos. */
export const ConnectionType = stringEnum('ConnectionType', ['LOGMEIN', 'ZOOM', 'VIMEO']);
export type ConnectionType = EnumValue<typeof ConnectionType>;
