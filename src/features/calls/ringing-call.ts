/** Where the device keeps the id of the call that rings, so that it rings on when the page is loaded anew, or the app was ended meanwhile. */
export const RINGING_CALL_KEY = 'Mivora-ringing-call';
