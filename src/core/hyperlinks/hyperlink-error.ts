/** Why a link could not be opened, in words for the user. */
export class HyperlinkError extends Error {}
