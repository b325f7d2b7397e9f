/** How many characters the name of a meeting can have. */
export const MAX_EVENT_NAME = 100;
/** Of a place with its address. */
export const LONGEST_PLACE = 200;
