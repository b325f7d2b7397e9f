/*
 * Draws the loudness of the current sound as bars, once per animation frame while `isPlaying` is
 * true. The effect starts a loop that asks the service for levels and hands them to `paint`; its
 * cleanup ends the loop and wipes the canvas.
 */
import { ChangeDetectionStrategy, Component, effect, type ElementRef, inject, input, viewChild } from '@angular/core';
import { AudioPlayerService } from './audio-player.service';

/** The highest third of the pitches is hardly ever heard. */
const BARS = 85;

/** Bars that move with what is heard, as wide as its parent. They rest where the user wants less motion. */
@Component({
  selector: 'kiv-audio-player-lib-visualization',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<canvas #canvas aria-hidden="true"></canvas>`,
  styles: `
    :host {
      display: block;
      height: 40px;
      color: var(--mv-accent);
    }

    canvas {
      display: block;
      width: 100%;
      height: 100%;
    }
  `,
})
export class AudioSpectrumComponent {
  readonly isPlaying = input.required<boolean>();

  private readonly player = inject(AudioPlayerService);
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    effect((onCleanup) => {
      // The motion setting is no signal: a change of it counts from the effect's next run.
      if (!this.isPlaying() || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
      const canvas = this.canvas().nativeElement;
      let frame = 0;
      const draw = () => {
        const levels = this.player.spectrum();
        // There are no levels until the audio context runs; the loop goes on and picks them up
        // then.
        if (levels) paint(canvas, levels);
        frame = requestAnimationFrame(draw);
      };
      draw();
      onCleanup(() => {
        cancelAnimationFrame(frame);
        canvas.getContext('2d')?.clearRect(0, 0, canvas.width, canvas.height);
      });
    });
  }
}

function paint(canvas: HTMLCanvasElement, levels: Uint8Array): void {
  const context = canvas.getContext('2d');
  if (!context) return;
  // Setting the size also clears the canvas.
  canvas.width = canvas.clientWidth * devicePixelRatio;
  canvas.height = canvas.clientHeight * devicePixelRatio;
  context.fillStyle = getComputedStyle(canvas).color;
  const slot = canvas.width / BARS;
  for (let i = 0; i < BARS; i++) {
    // Level 51 on a canvas 40 high gives 51 / 255 * 40 = 8, drawn from y = 32 down to the bottom
    // edge. At a width of 850, a slot is 10 wide: 6 of bar, 4 of gap.
    const height = (levels[i]! / 255) * canvas.height;
    context.fillRect(i * slot, canvas.height - height, slot * 0.6, height);
  }
}
