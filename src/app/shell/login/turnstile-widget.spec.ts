/*
 * Tests the widget together with the real script loader, while a fake stands in for the bot
 * check's API. show() creates the widget, which appends the script element to the page's head, and
 * a test then plays the browser's part by calling that element's onload or onerror. The calls that
 * the fake records and the outputs collected in outcomes show what the widget did.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { Turnstile, TurnstileOptions } from './turnstile-script-loader';
import { TurnstileWidget } from './turnstile-widget';

const script = () => document.head.querySelector<HTMLScriptElement>('script[src*="turnstile"]');
// The loader leaves its element in the head, which outlives the test bed, so the next test would
// find it.
afterEach(() => script()?.remove());

/** Replaces the bot check's script with one that solves each challenge at once. */
function botCheck() {
  // Filled by render, so execute works only after it.
  let options!: TurnstileOptions;
  const calls: string[] = [];
  const turnstile: Turnstile = {
    render: (_, given) => {
      options = given;
      calls.push('render');
      return '1';
    },
    execute: () => {
      calls.push('execute');
      // Numbering by the calls so far makes each token different: "token 2" after render and
      // execute, "token 4" after reset and execute.
      options.callback(`token ${calls.length}`);
    },
    reset: () => void calls.push('reset'),
    remove: () => void calls.push('remove'),
  };
  return { turnstile, calls };
}

async function show() {
  const outcomes: string[] = [];
  TestBed.configureTestingModule({
    providers: [{ provide: KVQ_CONFIG, useValue: { turnstileScript: 'https://bot-check.example/turnstile.js' } }],
  });
  const fixture = TestBed.createComponent(TurnstileWidget, {
    bindings: [
      inputBinding('siteKey', () => 'key'),
      outputBinding<string>('verified', (token) => outcomes.push(token)),
      outputBinding('errored', () => outcomes.push('errored')),
    ],
  });
  // Once this settles, the first render has already asked the loader for the API.
  await fixture.whenStable();
  return { fixture, widget: fixture.componentInstance, outcomes };
}

it('runs a challenge that was requested before the script had loaded, and a new one for every further run', async () => {
  const { turnstile, calls } = botCheck();
  const { fixture, widget, outcomes } = await show();
  widget.execute();
  // Must come before onload, because the loader looks for the API on the window right after the
  // script has loaded and fails without it.
  vi.stubGlobal('turnstile', turnstile);
  script()!.onload!(new Event('load'));
  await vi.waitFor(() => expect(outcomes).toHaveLength(1));
  widget.execute();
  fixture.destroy();
  expect(calls).toEqual(['render', 'execute', 'reset', 'execute', 'remove']);
  expect(new Set(outcomes).size).toBe(2);
});

it('reports that the script could not be loaded, and loads it again at the next run', async () => {
  const { widget, outcomes } = await show();
  const first = script()!;
  first.onerror!('');
  await vi.waitFor(() => expect(outcomes).toEqual(['errored']));
  // With the failed element gone, whatever script() finds next must come from the second attempt.
  first.remove();
  widget.execute();
  await vi.waitFor(() => expect(script()).not.toBeNull());
});

it('uses a script that is already there', async () => {
  const { turnstile, calls } = botCheck();
  vi.stubGlobal('turnstile', turnstile);
  await show();
  await vi.waitFor(() => expect(calls).toEqual(['render']));
  expect(script()).toBeNull();
});
