import { DestroyRef, inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';

/** How long one ring takes with the pause after it, in seconds. */
const PERIOD = 3;
/** When each note begins, in seconds, and its pitch in hertz: a rising chord, twice. */
const notes = [0, 0.9].flatMap((start) => [523.25, 659.25, 783.99].map((pitch, index) => ({ start: start + index * 0.14, pitch })));

/** Rings until it is destroyed. Browsers play sound only on pages that the user has used before; the others stay silent. */
@Injectable()
export class RingtonePlayerService {
  private readonly destroyRef = inject(DestroyRef);

  start(): void {
    try {
      const context = new AudioContext();
      const ring = new AudioBufferSourceNode(context, { buffer: ringOf(context.sampleRate), loop: true });
      ring.connect(context.destination);
      ring.start();
      this.destroyRef.onDestroy(() => void context.close());
    } catch (error) {
      log.warn('cannot ring:', error);
    }
  }
}

function ringOf(sampleRate: number): AudioBuffer {
  const buffer = new AudioBuffer({ length: PERIOD * sampleRate, sampleRate });
  const samples = buffer.getChannelData(0);
  for (const { start, pitch } of notes) {
    const first = Math.round(start * sampleRate);
    for (let index = first; index < samples.length; index++) {
      const time = (index - first) / sampleRate;
      const attack = Math.min(1, time / 0.01);
      samples[index]! += 0.15 * attack * Math.exp(-4 * time) * Math.sin(2 * Math.PI * pitch * time);
    }
  }
  return buffer;
}
