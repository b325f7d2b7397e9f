/*
 * Sends two updates of one room through two stacked interceptors and checks that the second leaves
 * only after the first is answered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { APP_CONFIG } from '@core/config/config.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { roomApi } from '@repositories/room/room.api';
import { LocalAnswers } from './local-answers';

it('lets the changes of one record wait for each other, as without it', () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: APP_CONFIG, useValue: { backendServer: 'https://backend.test' } },
    ],
  });
  const answers = TestBed.inject(LocalAnswers);
  // Neither interceptor answers the update itself. Both must pass on the third argument of `post`,
  // the key `room aula`, by which the calls queue.
  answers.add(() => undefined);
  answers.addRecords(roomApi, 'expo', {});

  const http = TestBed.inject(HttpTestingController);
  const received: number[] = [];
  // `match` collects the pending requests before any is answered, so one that is sent during a
  // `flush` waits for the next round.
  const answerAll = () =>
    http
      .match(() => true)
      .forEach((sent) => {
        received.push(sent.request.body.capacity);
        sent.flush({ success: true, orgRoom: {} });
      });
  for (const capacity of [30, 40])
    TestBed.inject(HttpApiCallService).post(roomApi.update, { orgId: 'expo', roomId: 'aula', capacity }, 'room aula').subscribe();
  answerAll();
  expect(received).toEqual([30]);
  answerAll();
  expect(received).toEqual([30, 40]);
});
