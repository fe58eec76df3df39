/*
 * Tests the search widget inside a small routed app, with real navigation and a fake answers
 * service. open() builds the app and returns helpers that type, let time pass, answer and go back.
 * Each question lands in sent with a Subject, through which the test plays the service. The tests
 * then compare the visible text, the address and the requests, so they cover history, storage and
 * sign-out together.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet } from '@angular/router';
import { of, Subject } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { AiSearchService } from './ai-search-service';
import { GladlyAiSearch } from './gladly-ai-search';
import type { AiSearchStreamEvent } from './read-answer';

/**
 * Puts the widget behind a route, so that leaving the address destroys it and returning creates a
 * new one.
 */
@Component({
  selector: 'app-help',
  imports: [GladlyAiSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<shared-gladly-ai-search />',
})
class Page {}
@Component({
  selector: 'app-root',
  imports: [RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<router-outlet />',
})
class App {}
/**
 * Somewhere to go, and the page before the search in the history.
 */
@Component({ selector: 'app-more', changeDetection: ChangeDetectionStrategy.OnPush, template: 'More' })
class More {}

/**
 * Shared by the tests, so open() sets the flag anew each time. A test can also switch it while the
 * widget is shown.
 */
const flags = new TestFlags();
/** The questions that were sent, each with its conversation id and the stream for its answer. */
let sent: { question: string; chatId: string | null; answer: Subject<AiSearchStreamEvent> }[] = [];
const addFeedback = vi.fn(() => of({}));

/**
 * Starts in multi-turn mode unless told otherwise. Anything that should already be in storage must
 * be put there before this call.
 */
async function open({ multiTurn = true } = {}) {
  sent = [];
  flags.switch({ [FeatureFlag.MultiTurnSearch]: multiTurn });
  // Records the call when it is made, so the length of sent shows how many questions really went
  // out after the delay.
  const searchStream = (question: string, chatId: string | null) => {
    const answer = new Subject<AiSearchStreamEvent>();
    sent.push({ question, chatId, answer });
    return answer;
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'more', component: More },
        { path: 'help', component: Page },
      ]),
      flags.provider,
      { provide: AiSearchService, useValue: { searchStream, addFeedback } },
      { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
    ],
  });
  // The delays can be skipped, while the clock still runs on for the router and the fixture.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const fixture = TestBed.createComponent(App);
  const router = TestBed.inject(Router);
  const location = TestBed.inject(Location);
  router.initialNavigation();
  // Visiting this page first gives the last step back a place to go. Otherwise a test couldn't
  // tell leaving the search from staying on it.
  await router.navigateByUrl('/more');
  await router.navigateByUrl('/help');
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;

  const type = async (question: string) => {
    // Looked up anew each time, since the box of the search page and the one for follow-ups are
    // different elements.
    const box = element.querySelector('input')!;
    box.value = question;
    box.dispatchEvent(new Event('input'));
    await fixture.whenStable();
    element.querySelector<HTMLButtonElement>('[type=submit]')!.click();
    await fixture.whenStable();
  };
  // The default is long enough for a typed question to be sent. After 500 ms it is still waiting,
  // as the test with two quick questions shows.
  const settle = async (millis = 1000) => {
    await vi.advanceTimersByTimeAsync(millis);
    await fixture.whenStable();
  };
  // Answers the question sent last, so it must have gone out already. With done set to false the
  // stream stays open, as in the middle of an answer.
  const answer = async (text: string, { chatId = 'c1', done = true } = {}) => {
    sent.at(-1)!.answer.next({ accumulatedContent: text, chatId, done });
    if (done) sent.at(-1)!.answer.complete();
    await settle(100);
  };
  const askAndAnswer = async (question: string) => {
    await type(question);
    await settle();
    await answer(`About ${question}`);
  };
  // The browser reports a step back later and not during the call, hence the short wait.
  const back = async () => {
    location.back();
    await settle(50);
  };
  const text = () => shownText(element);
  return { fixture, element, router, type, settle, answer, askAndAnswer, back, text };
}

it('continues the conversation, undoes its questions one by one, and then leaves the page', async () => {
  const { askAndAnswer, back, text, router } = await open();
  for (const question of ['bags', 'pets', 'seats']) await askAndAnswer(question);
  // The first question has no id yet. The later ones carry the c1 that came with the first answer.
  expect(sent.map(({ chatId }) => chatId)).toEqual([null, 'c1', 'c1']);
  await back();
  expect(text()).toMatch(/About pets/);
  expect(text()).not.toMatch(/seats/);
  await back();
  expect(text()).not.toMatch(/pets/);
  // With three questions, the third step back shows the search page at the same address. Only the
  // fourth changes the route.
  await back();
  expect(text()).toMatch(/Popular.Questions/);
  expect(router.url).toBe('/help');
  await back();
  expect(router.url).toBe('/more');
});

it('sends only the last of two quick questions if one is answered at a time, and undoes them in a single step', async () => {
  const { type, settle, answer, back, text, router } = await open({ multiTurn: false });
  await type('bags');
  // Too short for bags to be sent, so pets replaces it while it is still waiting.
  await settle(500);
  await type('pets');
  expect(text()).toMatch(/Looking for the best answer/);
  await settle();
  expect(sent.map(({ question }) => question)).toEqual(['pets']);
  await answer('Dogs ', { done: false });
  expect(text()).toMatch(/Dogs/);
  // Both questions share one history entry, so a single step leads from the half answer to the
  // search page.
  await back();
  // The request has been cancelled.
  expect(sent[0]!.answer.observed).toBe(false);
  expect(text()).toMatch(/Popular.Questions/);
  await back();
  expect(router.url).toBe('/more');
});

it('restores the conversation when the page is opened again, but not if a new one has started', async () => {
  const { askAndAnswer, router, settle, text } = await open();
  await askAndAnswer('bags');
  // Destroys the widget, so what appears after the return can't come from its memory.
  await router.navigateByUrl('/more');
  await router.navigateByUrl('/help');
  await settle(0);
  expect(text()).toMatch(/About bags/);

  await router.navigateByUrl('/more');
  // Switched while the widget is gone, so the new one starts in single mode and pets begins a
  // separate conversation.
  flags.switch({ [FeatureFlag.MultiTurnSearch]: false });
  await router.navigateByUrl('/help');
  await settle(0);
  await askAndAnswer('pets');
  // Going back to multi-turn mode with the widget open must keep pets on the screen and not bring
  // back the older bags.
  flags.switch({ [FeatureFlag.MultiTurnSearch]: true });
  await settle(0);
  expect(text()).toMatch(/About pets/);
  expect(text()).not.toMatch(/bags/);
});

it('deletes the whole conversation when the traveller signs out', async () => {
  const { askAndAnswer, text, settle } = await open();
  await askAndAnswer('bags');
  await askAndAnswer('pets');
  // Stands for the sign-out, which reaches the widget through the store and not through a call.
  TestBed.inject(StoreService).onLogOutSubject.next();
  await settle(0);
  expect(text()).toMatch(/Popular.Questions/);
  // Checked as a whole, so a leftover under another key would fail too.
  expect(sessionStorage).toHaveLength(0);
  await askAndAnswer('seats');
  // A new question must not continue the old conversation at the service, even though c1 was known
  // before.
  expect(sent.at(-1)!.chatId).toBeNull();
});

it('sanitises the HTML of new and stored answers, and shows questions as they were typed', async () => {
  const turns = [
    { question: '<b>x</b>', answer: 'Yes <img src="x" onerror="alert(1)"><script>alert(2)</script>', isStreaming: false, error: null },
  ];
  // Written before the widget exists, in the form of a finished turn, so the answer is shown
  // without passing through the service.
  sessionStorage.setItem('gladly-ai-search:state', JSON.stringify({ page: 'active', activeChatId: 'c1', turns }));
  const { element, text } = await open();
  // The question keeps its tags as visible characters, because it is shown as text and not as
  // HTML.
  expect(text()).toMatch(/<b>x<\/b> .*Yes/);
  // The image proves that the answer was rendered as HTML. Only the handler and the script are
  // removed from it.
  expect(element.querySelector('.ai-answer img')).not.toBeNull();
  expect(element.querySelector('[onerror], .ai-answer script')).toBeNull();
});

it('sends the rating once the traveller has decided', async () => {
  const { askAndAnswer, element, settle } = await open();
  await askAndAnswer('bags');
  const press = (name: string) => element.querySelector<HTMLButtonElement>(`[aria-label="${name}"]`)!.click();
  press('Helpful');
  press('Not helpful');
  await settle(500);
  // The same button again takes the rating back. The widget reports null for this, and no second
  // request may follow.
  press('Not helpful');
  await settle(500);
  // No other test here rates an answer, so the mock holds only the calls of this one.
  expect(addFeedback.mock.calls).toEqual([['c1', false]]);
});
