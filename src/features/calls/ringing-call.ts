/** Where a tab keeps the id of the call that rings, so that it rings on when the page is loaded anew. */
export const RINGING_CALL_KEY = 'Mivora-ringing-call';
