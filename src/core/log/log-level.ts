import { type EnumValue, stringEnum } from '../values/string-enum';

/** DEFAULT is the level of a plain console line. */
export const LogLevel = stringEnum('LogLevel', ['DEBUG', 'INFO', 'DEFAULT', 'WARN', 'ERROR'], 'DEFAULT');
export type LogLevel = EnumValue<typeof LogLevel>;
