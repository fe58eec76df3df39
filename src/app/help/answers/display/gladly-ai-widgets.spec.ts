import type { Type } from '@angular/core';
import { outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { GladlyAiFeedback } from './gladly-ai-feedback';
import { GladlyAiFollowupInput } from './gladly-ai-followup-input';

async function show(widget: Type<unknown>, output: string) {
  const told: unknown[] = [];
  TestBed.configureTestingModule({ providers: [{ provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } }] });
  const fixture = TestBed.createComponent(widget, { bindings: [outputBinding(output, (value) => told.push(value))] });
  await fixture.whenStable();
  return { fixture, told, element: fixture.nativeElement as HTMLElement };
}

it.each([
  ['only the last of two quick choices', ['Yes', 'No'], [false]],
  ['null for a choice that was removed', ['Yes', 'Yes'], [null]],
  ['each choice that lasts', ['Yes', 'wait', 'Yes', 'wait', 'Yes'], [true, null, true]],
  ['nothing new if the final choice is the same as before', ['Yes', 'wait', 'No', 'Yes'], [true]],
])('reports %s', async (_, presses, values) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { told, element } = await show(GladlyAiFeedback, 'feedbackChange');
  for (const press of presses) {
    if (press === 'wait') await vi.advanceTimersByTimeAsync(500);
    else [...element.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === press)!.click();
  }
  await vi.advanceTimersByTimeAsync(500);
  expect(told).toEqual(values);
});

it('sends a follow-up without surrounding spaces, and refuses one that contains only spaces', async () => {
  const { fixture, told, element } = await show(GladlyAiFollowupInput, 'searchQuestion');
  const box = element.querySelector('input')!;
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
