import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideOverlays } from './provide-overlays';

it.each([
  ['press a button only once', 'button', true],
  ['write line after line', 'textarea', false],
])('lets a held Enter %s', (_, tag, isRefused) => {
  TestBed.configureTestingModule({ providers: [provideOverlays()] });
  TestBed.inject(DestroyRef);
  const element = document.body.appendChild(document.createElement(tag));
  const hold = (repeat: boolean) =>
    !element.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat, bubbles: true, cancelable: true }));
  expect([hold(false), hold(true)]).toEqual([false, isRefused]);
  element.remove();
});
