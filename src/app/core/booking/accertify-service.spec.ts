/*
 * Checks that the id is undefined before the first 'accertifyReady' event and that a second event
 * doesn't replace it.
 */
import { TestBed } from '@angular/core/testing';
import { AccertifyService } from './accertify-service';

it('keeps the first id that the screening gives the device', () => {
  const { accertifyId } = TestBed.inject(AccertifyService);
  expect(accertifyId()).toBeUndefined();
  for (const id of ['first', 'second']) window.dispatchEvent(new CustomEvent('accertifyReady', { detail: { accertifyId: id } }));
  expect(accertifyId()).toBe('first');
});
