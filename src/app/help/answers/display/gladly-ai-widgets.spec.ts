/*
 * Runs the feedback buttons, the follow-up box and the answer display in the DOM, and checks what
 * they report or show. The first two go through show(), which collects the values of one output.
 * The last one feeds an answer in character by character through bound signals.
 */
import type { Type } from '@angular/core';
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { GladlyAiFeedback } from './gladly-ai-feedback';
import { GladlyAiFollowupInput } from './gladly-ai-followup-input';
import { GladlyAiSummary } from './gladly-ai-summary';

/**
 * Binds the named output before the first rendering, so that an unwanted initial value would end
 * up in told as well.
 */
async function show(widget: Type<unknown>, output: string) {
  const told: unknown[] = [];
  TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } }] });
  const fixture = TestBed.createComponent(widget, { bindings: [outputBinding(output, (value) => told.push(value))] });
  await fixture.whenStable();
  return { fixture, told, element: fixture.nativeElement as HTMLElement };
}

// Each row gives the presses, where wait is a pause long enough for a choice to be reported, and
// the values expected in order.
it.each([
  ['only the last of two quick choices', ['Yes', 'No'], [false]],
  ['null for a choice that was removed', ['Yes', 'Yes'], [null]],
  ['each choice that lasts', ['Yes', 'wait', 'Yes', 'wait', 'Yes'], [true, null, true]],
  ['nothing new if the final choice is the same as before', ['Yes', 'wait', 'No', 'Yes'], [true]],
])('reports %s', async (_, presses, values) => {
  // The fake clock also moves along with real time, so that waiting for the fixture can't hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { told, element } = await show(GladlyAiFeedback, 'feedbackChange');
  for (const press of presses) {
    // Exactly the time after which the component reports a choice. Presses without a wait between
    // them fall within one pause.
    if (press === 'wait') await vi.advanceTimersByTimeAsync(500);
    else [...element.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === press)!.click();
  }
  await vi.advanceTimersByTimeAsync(500);
  expect(told).toEqual(values);
});

it('sends a follow-up without surrounding spaces, and refuses one that contains only spaces', async () => {
  const { fixture, told, element } = await show(GladlyAiFollowupInput, 'searchQuestion');
  const box = element.querySelector('input')!;
  // Returns what is left in the box: nothing after a question was sent, the unchanged text after a
  // refusal.
  const send = async (text: string) => {
    box.value = text;
    box.dispatchEvent(new Event('input'));
    element.querySelector<HTMLElement>('[type=submit]')!.click();
    await fixture.whenStable();
    return box.value;
  };
  expect(await send('   ')).toBe('   ');
  expect(element.textContent).toContain('Please enter a question to search.');
  expect(await send(' And cats? ')).toBe('');
  expect(element.textContent).not.toContain('Please enter a question to search.');
  expect(told).toEqual(['And cats?']);
});

it('shows a table row by row while the answer arrives, and never its markup', async () => {
  const answer = 'Yes.\n\n| Bundle | Bags |\n| --- | --- |\n| Qira | 1 |\n| Qirer | 2 |\n\nAsk for more.';
  const [summary, isStreaming] = [signal(''), signal(true)];
  const bindings = [inputBinding('summary', summary), inputBinding('isStreaming', isStreaming)];
  const fixture = TestBed.createComponent(GladlyAiSummary, { bindings });
  // This collection is live, so it can be fetched before the first rendering and finds the element
  // later.
  const element = (fixture.nativeElement as HTMLElement).getElementsByClassName('ai-answer');
  const seen = new Set<string>();
  // Tries each possible cut. After the head and its dashed line, for example, nothing of the table
  // shows until the first letter of the Qira row arrives; that row itself appears with the first
  // letter of the next.
  for (let length = 1; length <= answer.length; length++) {
    summary.set(answer.slice(0, length));
    await fixture.whenStable();
    seen.add(element[0]!.textContent.replace(/\s+/g, ' ').trim());
  }
  // The visible text of this answer has no bar or hyphen of its own, so either one would be leaked
  // table markup.
  expect([...seen].filter((text) => /[|-]/.test(text))).toEqual([]);
  expect([...seen]).toEqual(expect.arrayContaining(['Yes.', 'Yes. Bundle Bags Qira 1']));
  // A set keeps the order of insertion, so its last entry is the text that appeared last.
  expect([...seen].at(-1)).toBe('Yes. Bundle Bags Qira 1 Qirer 2 Ask for more.');
});
