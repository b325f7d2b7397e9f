import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import encodeQR from 'qr';

const [width, height, scale] = [640, 480, 8];

/** Writes a video for Chromium's fake camera, in which each text is shown as a QR code for one second, and returns its path. */
export function cameraClip(...texts: readonly string[]): string {
  const frames = texts.map((text) => Buffer.concat([Buffer.from('FRAME\n'), frameOf(text)]));
  const path = join(tmpdir(), `camera-${process.pid}.y4m`);
  writeFileSync(path, Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F1:1 Ip A1:1 C420\n`), ...frames]));
  return path;
}

/** Grey like paper, with the code in the middle: the brightness of each pixel, then two planes without colour. */
function frameOf(text: string): Buffer {
  const frame = Buffer.alloc((width * height * 3) / 2, 128);
  const modules = encodeQR(text, 'raw', { border: 4 });
  const [left, top] = [width, height].map((side) => Math.floor((side - modules.length * scale) / 2)) as [number, number];
  frame.fill(200, 0, width * height);
  modules.forEach((row, y) =>
    row.forEach((isDark, x) => {
      for (let line = 0; line < scale; line++) {
        const start = (top + y * scale + line) * width + left + x * scale;
        frame.fill(isDark ? 16 : 235, start, start + scale);
      }
    }),
  );
  return frame;
}
