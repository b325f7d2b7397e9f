// Embeds a sample video room, under the interface with which Jitsi Meet is embedded.
import type { JitsiMeetCommands, JitsiMeetEvents, JitsiMeetExternalAPI, JitsiMeetOptions } from '../../../src/core/lazy-load/jitsi-api';
import type { CommandMessage, FrameMessage, RoomSettings } from './room.types';

type Listener = (data: never) => void;

const { src } = document.currentScript as HTMLScriptElement;

class SampleMeeting implements JitsiMeetExternalAPI {
  private readonly frame = document.createElement('iframe');
  private readonly listeners = new Map<string, Set<Listener>>();
  private readonly guests = new Set<string>();
  /** Commands that came before the frame could take them. */
  private waiting: CommandMessage[] | undefined = [];

  /** The room lies on the server that sent this script, whatever the domain is. */
  constructor(_domain: string, options: JitsiMeetOptions) {
    const { roomName, parentNode, width = '100%', height = '100%', jwt, userInfo, configOverwrite, onload } = options;
    const settings: RoomSettings = { jwt, userInfo, configOverwrite };
    const size = (value: string | number) => (typeof value === 'number' ? `${value}px` : value);
    Object.assign(this.frame.style, { width: size(width), height: size(height), border: '0' });
    this.frame.allow = 'autoplay; camera; clipboard-write; display-capture; microphone; screen-wake-lock; speaker-selection';
    this.frame.allowFullscreen = true;
    if (onload) this.frame.onload = onload;
    this.frame.src = new URL(`rooms/${encodeURIComponent(roomName)}#${encodeURIComponent(JSON.stringify(settings))}`, src).href;
    window.addEventListener('message', this.receive);
    parentNode.append(this.frame);
  }

  addListener<E extends keyof JitsiMeetEvents>(event: E, listener: (data: JitsiMeetEvents[E]) => void): void {
    this.listeners.set(event, new Set(this.listeners.get(event)).add(listener));
  }

  removeListener<E extends keyof JitsiMeetEvents>(event: E, listener: (data: JitsiMeetEvents[E]) => void): void {
    this.listeners.get(event)?.delete(listener);
  }

  executeCommand<C extends keyof JitsiMeetCommands>(command: C, ...values: JitsiMeetCommands[C]): void {
    const message = { command, values } as CommandMessage;
    if (this.waiting) this.waiting.push(message);
    else this.frame.contentWindow?.postMessage(message, new URL(src).origin);
  }

  executeCommands(commands: Partial<JitsiMeetCommands>): void {
    for (const [command, values] of Object.entries(commands)) this.executeCommand(command as keyof JitsiMeetCommands, ...(values as []));
  }

  getIFrame(): HTMLIFrameElement {
    return this.frame;
  }

  getNumberOfParticipants(): number {
    return this.guests.size;
  }

  dispose(): void {
    window.removeEventListener('message', this.receive);
    this.listeners.clear();
    this.frame.remove();
  }

  private readonly receive = ({ source, data: message }: MessageEvent<FrameMessage>): void => {
    if (source !== this.frame.contentWindow) return;
    if (message.event === 'READY') {
      const waiting = this.waiting ?? [];
      this.waiting = undefined;
      for (const { command, values } of waiting) this.executeCommand(command, ...(values as []));
      return;
    }
    const { event, data } = message;
    if (event === 'videoConferenceJoined' || event === 'participantJoined') this.guests.add(data.id);
    if (event === 'participantLeft') this.guests.delete(data.id);
    if (event === 'videoConferenceLeft') this.guests.clear();
    this.listeners.get(event)?.forEach((listener) => listener(data as never));
  };
}

Object.assign(window, { JitsiMeetExternalAPI: SampleMeeting });
