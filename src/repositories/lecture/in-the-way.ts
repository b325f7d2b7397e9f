interface Placed {
  readonly orgRoomId?: unknown;
  readonly orgIsBlocker?: boolean | null;
}

/**
 * The sessions that keep another one out of a room while they last. A break lies across all rooms, below the sessions that take place during it,
 * and is only in the way of other breaks. Nothing is in the way of sessions without a room.
 */
export function inTheWay<S extends Placed>(
  others: readonly S[],
  { orgIsBlocker }: Pick<Placed, 'orgIsBlocker'>,
  room: S['orgRoomId'],
): readonly S[] {
  return others
    .filter((it) => !!it.orgIsBlocker === !!orgIsBlocker)
    .filter(({ orgRoomId }) => orgIsBlocker || (room && orgRoomId === room));
}
