import { type EnumValue, type StringEnum, stringEnum } from '../values/string-enum';

/** The reasons that every call can fail with; they are listed after the call's own reasons. */
export const commonReasons = [
  'SUCCESS',
  'AUTH_MISSING_HEADER',
  'AUTH_INVALID_HEADER',
  'AUTH_INVALID_JWT',
  'AUTH_INSUFFICIENT_SCOPE',
  'BAD_REQUEST',
  'FORBIDDEN',
  'NOT_FOUND',
] as const;
export type CommonReason = (typeof commonReasons)[number];

/** The result reasons of one backend call. */
export type ReasonEnum<N extends string = string, R extends string = string> = StringEnum<N, R | CommonReason>;

export function reasonEnum<const N extends string, const R extends string = never>(name: N, own: readonly R[] = []): ReasonEnum<N, R> {
  return stringEnum(name, [...own, ...commonReasons]);
}

export type ReasonOf<E extends { readonly values: readonly string[] }> = EnumValue<E>;

/** The login holds, but its account is disabled, and can be enabled again. */
export function isLockedOut({ reason }: { readonly reason?: string }): boolean {
  return !!reason?.endsWith('AUTH_INSUFFICIENT_SCOPE');
}
