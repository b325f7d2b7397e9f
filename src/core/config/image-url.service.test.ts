/*
 * Checks that the start of a picture's URL selects the template which resizes it.
 */
import { TestBed } from '@angular/core/testing';
import { provideDeployment } from './deployment.testing';
import { ImageUrlService } from './image-url.service';

describe('ImageUrlService', () => {
  // `$&` in a replacement string would insert the matched text, so the first URL shows that it is
  // kept literally. The last matches no prefix and stays unchanged.
  it.each([
    ['https://img.test/$&.jpg', 'https://img.test/$&.jpg?width=256'],
    ['/photos/a.jpg', '/photos/256/photos/a.jpg'],
    ['https://else.test/a.jpg', 'https://else.test/a.jpg'],
  ])('scales %s as its server does', (url, resized) => {
    const resizedImages = { 'https://img.test/': '{url}?width={width}', '/photos/': '/photos/{width}{url}' };
    TestBed.configureTestingModule({ providers: [provideDeployment({ resizedImages })] });
    expect(TestBed.inject(ImageUrlService).resized(url, 256)).toBe(resized);
  });
});
