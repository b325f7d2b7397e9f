/** A small window, or a phone on its side. The size of the screen tells the latter, because a keyboard can make any window low. */
export const phoneSize = '(width < 768px), (device-width < 500px), (device-height < 500px)';
