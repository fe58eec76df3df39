import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe } from 'vitest';
import { StoreService } from '../../../core/state/store-service';
import { DatepickerButton } from './datepicker-button';
import type { CarRentalDatesValue } from './edit-dates-and-guest-form';
import { EditDatesAndGuestForm } from './edit-dates-and-guest-form';

const [pickUp, dropOff] = ['2025-06-14T09:30:00', '2025-06-17T18:00:00'];

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => {
    vi.stubEnv('TZ', zone);
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 5, 1, 10, 10) });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  async function open() {
    const submitted = vi.fn<(value: CarRentalDatesValue) => void>();
    const fixture = TestBed.createComponent(EditDatesAndGuestForm, {
      bindings: [
        inputBinding('startDate', () => pickUp),
        inputBinding('endDate', () => dropOff),
        outputBinding('formSubmitEmitter', submitted),
      ],
    });
    await fixture.whenStable();
    const root = fixture.nativeElement as HTMLElement;
    const press = async (name: string) => {
      const button = [...root.querySelectorAll('button')].find(({ ariaLabel, textContent }) => (ariaLabel ?? textContent).includes(name))!;
      button.click();
      await fixture.whenStable();
    };
    const pickDay = async (day: string) => {
      root.querySelector<HTMLElement>(`[data-date="${day}"] button`)!.click();
      await fixture.whenStable();
    };
    const pickTime = async (time: string) => {
      const select = root.querySelector('select')!;
      select.value = time;
      select.dispatchEvent(new Event('change'));
      await fixture.whenStable();
    };
    return { root, submitted, press, pickDay, pickTime };
  }

  it('shows and submits the times unchanged', async () => {
    const { root, submitted, press } = await open();
    expect(root.textContent).toMatch(/06\/14\/2025 9:30 AM.*06\/17\/2025 6:00 PM/s);
    await press('See Availability');
    expect(submitted).toHaveBeenCalledExactlyOnceWith({ pickupDateTime: pickUp, dropOffDateTime: dropOff });
  });

  it('begins with the current time where the car is picked up', async () => {
    const tampa = { stationCode: 'TPA', locationDetails: { timeZoneCode: 'America/New_York' } };
    TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: [tampa] } } as never);
    vi.setSystemTime('2025-06-02T01:10:00Z');
    const fixture = TestBed.createComponent(EditDatesAndGuestForm, { bindings: [inputBinding('stationCode', () => 'TPA')] });
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).textContent).toContain('06/01/2025 9:10 PM');
  });

  it('submits the picked time even without "Done", but not while the drop-off is before the pick-up', async () => {
    const { root, submitted, press, pickDay, pickTime } = await open();
    const mistake = 'Choose a drop-off that is after the pick-up.';
    await press('pick up date');
    await pickDay('2025-06-20');
    await pickTime('07:30');
    expect(root.textContent).toContain(mistake);
    await press('See Availability');
    expect(submitted).not.toHaveBeenCalled();

    await press('Done');
    await press('drop off date');
    await pickDay('2025-06-22');
    expect(root.textContent).not.toContain(mistake);
    await press('See Availability');
    expect(submitted).toHaveBeenCalledExactlyOnceWith({
      pickupDateTime: '2025-06-20T07:30:00',
      dropOffDateTime: expect.stringMatching(/^2025-06-22T/) as string,
    });
  });

  it('offers no time in the past, and no drop-off up to the time of the pick-up', async () => {
    const { root, press, pickDay } = await open();
    const free = () => [...root.querySelectorAll('option')].filter(({ disabled }) => !disabled).map(({ value }) => value);
    await press('pick up date');
    await pickDay('2025-06-01');
    expect(free()[0]).toBe('10:30');
    expect(root.textContent).toContain('06/01/2025 10:30 AM');

    await pickDay('2025-06-14');
    await press('Done');
    await press('drop off date');
    await pickDay('2025-06-14');
    expect(free()[0]).toBe('11:00');
    await press('Done');
    expect(root.querySelector('ui-date-time-picker')).toBeNull();
    expect(root.textContent).toContain('06/14/2025 6:00 PM');
  });

  it('shows the days of the search', async () => {
    const fixture = TestBed.createComponent(DatepickerButton, {
      bindings: [inputBinding('startDate', () => '2025-06-14T23:30:00'), inputBinding('endDate', () => new Date(2025, 5, 17, 0, 30))],
    });
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).textContent.trim()).toBe('Sat, Jun 14 - Tue, Jun 17');
  });
});
