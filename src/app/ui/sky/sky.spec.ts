import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Sky } from './sky';

it('shows the line below the heading only when there is one', async () => {
  const fixture = TestBed.createComponent(Sky, { bindings: [inputBinding('heading', () => 'Where to next?')] });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.querySelector('h1')?.textContent).toBe('Where to next?');
  expect(element.querySelector('p')).toBeNull();
});
