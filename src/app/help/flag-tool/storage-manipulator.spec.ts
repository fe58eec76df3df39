/*
 * Checks the dialog for flag overrides through its rendered page and the stored id. `open`
 * prepares the storage and the flag service, creates the component and returns helpers; the tests
 * then click as a tester would and compare what was stored and what the flag service received.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { StorageManipulator } from './storage-manipulator';

async function open(stored: string) {
  vi.spyOn(console, 'log').mockReturnValue();
  const addAttributes = vi.fn();
  const definitions = { accertify: { defaultValue: false }, 'bags-redesign': { defaultValue: 1 } };
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogRef, useValue: { config: {}, close: () => undefined } },
      { provide: FeatureFlagService, useValue: { getFlags: () => of(definitions), addAttributes } },
    ],
  });
  const storage = TestBed.inject(StorageService);
  // Stored before the component exists, so that its first read already finds the id.
  await firstValueFrom(storage.setItem(AppStorageKey.FeatureFlagId, stored));
  const fixture = TestBed.createComponent(StorageManipulator);
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => fixture.whenStable());
  // Finds a flag's list item by the exact key in its `code` element. The result is undefined for a
  // flag that isn't listed, despite the assertion.
  const row = (key: string) => [...element.querySelectorAll('li')].find((each) => each.querySelector('code')?.textContent === key)!;
  const kept = () => firstValueFrom(storage.getItem<string>(AppStorageKey.FeatureFlagId));
  return { fixture, element, addAttributes, row, kept };
}

it('shows the overridden flags, and passes each change on to the flag service at once', async () => {
  const { fixture, element, row, addAttributes, kept } = await open('accertify|bags-redesign-2');
  await vi.waitFor(() => expect(element.textContent).toContain('2 on'));
  expect(row('bags-redesign').querySelector<HTMLInputElement>('[type=number]')!.value).toBe('2');
  row('accertify').querySelector('input')!.click();
  await fixture.whenStable();
  // `homebase` has no definition here, so it counts as a boolean flag. Switched-on flags are
  // written before those with values, which puts it ahead of `bags-redesign-2`.
  row('homebase').querySelector('input')!.click();
  expect(addAttributes.mock.calls).toEqual([[{ anonId: 'bags-redesign-2' }], [{ anonId: 'homebase|bags-redesign-2' }]]);
  await vi.waitFor(async () => expect(await kept()).toBe('homebase|bags-redesign-2'));
});

it('shows an id that contains no flags, and can replace it by a new one', async () => {
  const { element, kept } = await open('visitor-42');
  await vi.waitFor(() => expect(element.querySelector('code')?.textContent).toBe('visitor-42'));
  [...element.querySelectorAll('button')].find(({ textContent }) => textContent === 'Reset')!.click();
  // The pattern allows no hyphen, so the old id `visitor-42` can't satisfy it.
  await vi.waitFor(async () => expect(await kept()).toMatch(/^[a-z0-9]+$/));
});
