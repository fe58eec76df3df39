import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModifySearch } from './modify-search';

async function show(beginDate: string, endDate: string | null, guests: number, readOnly = false) {
  const modify = vi.fn();
  const search = {
    origin: 'BOS',
    destination: 'SAN',
    beginDate,
    endDate,
    infantCount: 0,
    passengers: { types: [{ type: 'ADT', count: guests }] },
  };
  const bindings = [inputBinding('search', () => search), inputBinding('readOnly', () => readOnly), outputBinding('modifyClick', modify)];
  const fixture = TestBed.createComponent(ModifySearch, { bindings });
  await fixture.whenStable();
  return { element: fixture.nativeElement as HTMLElement, modify };
}

it.each<[string, string | null, number, string]>([
  ['2027-03-05', '2027-03-09', 2, 'Mar 5 - 9 2 Guests'],
  ['2027-03-30', '2027-04-02', 1, 'Mar 30 - Apr 2 1 Guest'],
  ['2027-03-05', null, 1, 'Mar 5 1 Guest'],
])('shows a search from %s to %s in one line', async (beginDate, endDate, guests, shown) => {
  const { element } = await show(beginDate, endDate, guests);
  expect([...element.querySelectorAll('.part')].map((part) => part.textContent.trim()).join(' ')).toBe(shown);
});

it('emits one request to change the search, and none if it is read-only', async () => {
  const changeable = await show('2027-03-05', null, 1);
  changeable.element.querySelector('button')!.click();
  expect(changeable.modify).toHaveBeenCalledOnce();
  const fixed = await show('2027-03-05', null, 1, true);
  fixed.element.click();
  expect(fixed.element.querySelector('button')).toBeNull();
  expect(fixed.modify).not.toHaveBeenCalled();
});
