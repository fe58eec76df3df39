/*
 * Follows one header through typing, searching, choosing a popular question, clearing and
 * resetting. The steps build on each other, as the header remembers that a search was tried.
 */
import { outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { GladlyAiHeader } from './gladly-ai-header';

const ERROR = 'Please enter a question to search.';

it('sends the typed or chosen question, and shows an error only after a search without a question', async () => {
  const asked: string[] = [];
  TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } }] });
  const fixture = TestBed.createComponent(GladlyAiHeader, {
    bindings: [outputBinding<string>('searchQuestion', (question) => asked.push(question))],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const box = element.querySelector('input')!;
  const press = async (selector: string) => {
    element.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  const type = async (text: string) => {
    box.value = text;
    box.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };

  await press('[type=submit]');
  expect(element.textContent).toContain(ERROR);
  // Two spaces count as a question here, so the error goes and the next search sends them
  // untrimmed.
  await type('  ');
  expect(element.textContent).not.toContain(ERROR);
  await press('[type=submit]');
  await press('shared-gladly-ai-questions button');
  expect(asked).toEqual(['  ', 'How do I connect to the onboard Wi-Fi?']);
  // A chosen question also appears in the box, as if it had been typed.
  expect(box.value).toBe(asked[1]);
  // Clearing empties only the text. The earlier search is still remembered, so the error returns
  // until resetInput() forgets that too.
  await press('[aria-label=Clear]');
  expect(element.textContent).toContain(ERROR);
  fixture.componentInstance.resetInput();
  await fixture.whenStable();
  expect(element.textContent).not.toContain(ERROR);
});
