// The page of a sample video room: the user's own camera, and who else is there.
import { Socket } from 'engine.io-client';
import type { CommandMessage, EventMessage, FrameMessage, Guest, GuestFields, RoomSettings, RoomState } from './room.types';

type Device = 'audio' | 'video';

const element = <T extends HTMLElement>(id: string) => document.getElementById(id) as T;
const buttons: Readonly<Record<Device, HTMLButtonElement>> = { audio: element('audio'), video: element('video') };
const tiles = element('tiles');
const note = element('note');
const video = document.createElement('video');
Object.assign(video, { autoplay: true, muted: true, playsInline: true });

const roomName = decodeURIComponent(location.pathname.split('/').at(-1)!);
const { jwt = '', userInfo, configOverwrite }: RoomSettings = JSON.parse(decodeURIComponent(location.hash.slice(1)) || '{}');

/** The microphone and the camera are in use only while they are on. */
const tracks = new Map<Device, MediaStreamTrack>();
let self: GuestFields = { name: userInfo?.displayName ?? '', avatar: '', isMuted: true };
let selfId = '';
let socket: Socket;
let hasLeft = false;

const unreachable = 'This room cannot be reached. Your network may not let it connect. ';

function tell(message: EventMessage | Extract<FrameMessage, { readonly event: 'READY' }>): void {
  window.parent.postMessage(message, location.origin);
}

function enter(): void {
  const query = { room: roomName, jwt };
  socket = new Socket({ path: '/sample/video/socket', transports: ['websocket'], query });
  let hasOpened = false;
  socket.on('open', () => {
    hasOpened = true;
    note.textContent = note.textContent!.replace(unreachable, '');
    introduce({});
  });
  socket.on('message', (text) => (text === 'REFUSED' ? refuse() : show(JSON.parse(`${text}`) as RoomState)));
  socket.on('close', () => {
    if (hasLeft) return;
    if (!hasOpened && !note.textContent!.includes(unreachable)) note.append(unreachable);
    setTimeout(enter, 1000);
  });
}

/** Tells the others of a change. */
function introduce(changes: Partial<GuestFields>): void {
  self = { ...self, ...changes };
  socket.send(`${new URLSearchParams({ ...self, isMuted: `${self.isMuted}` })}`);
}

function refuse(): void {
  leave('This room is closed to you.');
  tell({ event: 'errorOccurred', data: { name: 'conference.authenticationRequired', type: 'CONFERENCE', isFatal: true } });
}

function leave(text: string): void {
  if (hasLeft) return;
  hasLeft = true;
  for (const device of tracks.keys()) turnOff(device);
  socket.close();
  document.body.classList.add('is-over');
  note.textContent = text;
  tell({ event: 'videoConferenceLeft', data: { roomName } });
  tell({ event: 'readyToClose', data: {} });
}

function show({ selfId: id, guests }: RoomState): void {
  const own = guests.find((it) => it.id === id)!;
  const others = guests.filter((it) => it !== own);
  if (!selfId) tell({ event: 'videoConferenceJoined', data: { roomName, id, displayName: own.name } });
  else if (selfId !== id) element(selfId).id = id; // the connection was lost for a moment
  selfId = id;

  for (const { id } of [...tiles.children].filter((tile) => !guests.some((it) => it.id === tile.id))) {
    element(id).remove();
    tell({ event: 'participantLeft', data: { id } });
  }
  for (const { id, name } of others) if (!element(id)) tell({ event: 'participantJoined', data: { id, displayName: name } });
  [own, ...others].forEach(showTile);
  arrange();
}

function showTile({ id, name, avatar, isMuted }: Guest): void {
  const template = element<HTMLTemplateElement>('tile').content.firstElementChild!;
  const tile = element(id) ?? (template.cloneNode(true) as HTMLElement);
  tile.id = id;
  tile.classList.toggle('is-muted', isMuted);
  tile.querySelector('.name')!.textContent = id === selfId ? `${name} (you)` : name;
  tile.querySelector('.picture span')!.textContent = name.charAt(0);
  const picture = tile.querySelector('img')!;
  picture.hidden = !avatar;
  if (avatar) picture.src = avatar;
  if (id === selfId && !tile.contains(video)) tile.prepend(video);
  if (!tile.isConnected) tiles.append(tile);
}

/** Chooses the number of columns with which the tiles become largest. */
function arrange(): void {
  const { clientWidth: width, clientHeight: height, childElementCount: count } = tiles;
  const sizeWith = (columns: number) => Math.min(width / columns, (height / Math.ceil(count / columns)) * 1.5);
  const numbers = Array.from({ length: count }, (_, index) => index + 1);
  const columns = numbers.reduce((best, it) => (sizeWith(it) > sizeWith(best) ? it : best), 1);
  tiles.style.setProperty('--columns', `${columns}`);
}

async function turnOn(...devices: readonly Device[]): Promise<void> {
  try {
    const wanted = Object.fromEntries(devices.map((it) => [it, true]));
    const stream = devices.length ? await navigator.mediaDevices.getUserMedia(wanted) : new MediaStream();
    for (const track of stream.getTracks()) {
      const device = track.kind as Device;
      tracks.get(device)?.stop(); // it was asked for twice
      tracks.set(device, track);
      if (hasLeft) turnOff(device);
    }
  } catch {
    // One of the two may be missing, or not be allowed.
    if (devices.length > 1) for (const device of devices) await turnOn(device);
    else note.append(`Your ${devices[0] === 'audio' ? 'microphone' : 'camera'} cannot be used. `);
  }
  showDevices();
}

function turnOff(device: Device): void {
  tracks.get(device)?.stop();
  tracks.delete(device);
  showDevices();
}

function toggle(device: Device): void {
  note.textContent = note.textContent!.includes(unreachable) ? unreachable : '';
  if (tracks.has(device)) turnOff(device);
  else void turnOn(device);
}

function showDevices(): void {
  for (const [device, button] of Object.entries(buttons)) button.setAttribute('aria-pressed', `${tracks.has(device as Device)}`);
  const camera = tracks.get('video');
  video.srcObject = camera ? new MediaStream([camera]) : null;
  video.hidden = !camera;
  if (!hasLeft && self.isMuted === tracks.has('audio')) introduce({ isMuted: !tracks.has('audio') });
}

function execute({ command, values: [text = ''] }: CommandMessage): void {
  switch (command) {
    case 'subject':
    case 'localSubject':
      element('subject').textContent = text;
      return;
    case 'displayName':
      return introduce({ name: text });
    case 'avatarUrl':
      return introduce({ avatar: text });
    case 'toggleAudio':
      return toggle('audio');
    case 'toggleVideo':
      return toggle('video');
    case 'hangup':
      return leave('You have left the room.');
  }
}

window.addEventListener('message', ({ source, origin, data }: MessageEvent<CommandMessage>) => {
  if (source === window.parent && origin === location.origin && data.command) execute(data);
});
buttons.audio.onclick = () => toggle('audio');
buttons.video.onclick = () => toggle('video');
element('leave').onclick = () => leave('You have left the room.');
new ResizeObserver(arrange).observe(tiles);

enter();
void turnOn(
  ...(['audio', 'video'] as const).filter((it) => !configOverwrite?.[it === 'audio' ? 'startWithAudioMuted' : 'startWithVideoMuted']),
);
tell({ event: 'READY' });
