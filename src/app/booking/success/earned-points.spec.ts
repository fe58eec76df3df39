import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { EarnedPoints } from './earned-points';

it.each([
  ['how many points a member will earn', 2270, 'You will earn 2,270 TavroPoints with this booking.'],
  ['nothing about points if there are none to earn', 0, ''],
  ['nothing about points if they are unknown', null, ''],
])('says %s', async (_, points, text) => {
  const fixture = TestBed.createComponent(EarnedPoints, { bindings: [inputBinding('points', () => points)] });
  await fixture.whenStable();
  expect(/You will earn .*? booking\./.exec(shownText(fixture.nativeElement as HTMLElement))?.[0] ?? '').toBe(text);
});
