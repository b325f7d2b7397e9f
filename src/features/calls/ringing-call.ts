/** Where the device keeps the id of the call that rings, so that it rings on when the page is loaded anew, or the app was ended meanwhile. */
export const RINGING_CALL_KEY = 'Mivora-ringing-call';

/** Where the tab keeps the id of the call that the user is in, to lead them back when the page is loaded anew. */
export const ENTERED_CALL_KEY = 'Mivora-entered-call';
