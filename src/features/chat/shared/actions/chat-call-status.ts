/** AVAILABLE: the user can call. RUNNING: others talk already. BUSY: the user is in the call, or a call is being started. */
export type ChatCallStatus = 'AVAILABLE' | 'RUNNING' | 'BUSY';

export function chatCallLabel(status: ChatCallStatus): string {
  return status === 'RUNNING' ? $localize`:@@chat_lib.call.join:Join video call` : $localize`:@@mobile_lib.button.video_call:Video call`;
}
