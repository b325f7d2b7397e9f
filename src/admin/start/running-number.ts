import { animationFrames, defer, endWith, map, type Observable, of, type OperatorFunction, switchMap, takeWhile, tap } from 'rxjs';

const DURATION_MS = 1000;

/** Runs from the number on the screen to the next one, quickly at first. Nothing runs from or to 0. */
export function runningNumber(): OperatorFunction<number, number> {
  return (numbers) =>
    defer(() => {
      let shown = 0;
      return numbers.pipe(
        switchMap((next) => (shown && next && shown !== next ? run(shown, next) : of(next))),
        tap((number) => (shown = number)),
      );
    });
}

function run(from: number, to: number): Observable<number> {
  return animationFrames().pipe(
    map(({ elapsed }) => elapsed / DURATION_MS),
    takeWhile((progress) => progress < 1),
    map((progress) => Math.floor(from + (to - from) * (1 - (1 - progress) ** 3))),
    endWith(to),
  );
}
