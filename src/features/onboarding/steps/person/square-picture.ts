/** What a camera shows now, cut to the square in its middle. */
export function squarePicture(video: HTMLVideoElement, filename: string): Promise<File> {
  const { videoWidth, videoHeight } = video;
  const side = Math.min(videoWidth, videoHeight);
  const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side });
  canvas.getContext('2d')?.drawImage(video, (side - videoWidth) / 2, (side - videoHeight) / 2);
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(new File([blob], filename, { type: blob.type })) : reject(new Error('no picture')))),
  );
}
