import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { StorageService } from '../../../platform/storage/storage-service';
import { AppReviewService, BookingSuccess } from './app-review-service';
import { RateAppWrapperService } from './rate-app-wrapper-service';

const weeksAgo = (weeks: number) => new Date(Date.now() - weeks * 7 * 86_400_000).toISOString();

it.each([
  ['the traveller was never asked', null, true],
  ['the last prompt was 9 weeks ago', { lastPrompted: weeksAgo(9), bySource: { bookingSuccess: { lastPrompted: weeksAgo(9) } } }, true],
  ['the last prompt was 7 weeks ago', { lastPrompted: weeksAgo(7), bySource: {} }, false],
  [
    'the last prompt on this occasion was 3 weeks ago',
    { lastPrompted: weeksAgo(9), bySource: { bookingSuccess: { lastPrompted: weeksAgo(3) } } },
    false,
  ],
  ['the time of the last prompt is invalid', { lastPrompted: 'never' }, true],
])('decides whether to ask for a review when %s', async (_, state, isAsked) => {
  const requestReview = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({ providers: [{ provide: RateAppWrapperService, useValue: { requestReview } }] });
  const [reviews, storage] = [TestBed.inject(AppReviewService), TestBed.inject(StorageService)];
  if (state) await firstValueFrom(storage.setItem('appReviewPrompt.state', state), { defaultValue: undefined });
  expect(await firstValueFrom(reviews.showPrompt(BookingSuccess))).toBe(isAsked);
  expect(requestReview).toHaveBeenCalledTimes(isAsked ? 1 : 0);
  if (isAsked) expect(await firstValueFrom(reviews.showPrompt(BookingSuccess))).toBe(false);
});

it('asks nobody for a review in an app that was built without the prompt', async () => {
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValueOnce(false);
  const requestReview = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({ providers: [{ provide: RateAppWrapperService, useValue: { requestReview } }] });
  expect(await firstValueFrom(TestBed.inject(AppReviewService).showPrompt(BookingSuccess))).toBe(false);
  expect(requestReview).not.toHaveBeenCalled();
});
