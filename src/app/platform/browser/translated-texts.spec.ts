import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { keepTranslationsCurrent } from './translated-texts';

const tripNow = () => ({ total: signal('$93'), note: signal('today'), guests: signal(['Ann', 'Bob', 'Cleo']), isOpen: signal(true) });
let trip: ReturnType<typeof tripNow>;

@Component({ selector: 'app-fold', changeDetection: ChangeDetectionStrategy.OnPush, template: '@if (trip.isOpen()) {<ng-content />}' })
class Fold {
  protected readonly trip = trip;
}

@Component({
  imports: [Fold],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p>
      Total <b>{{ trip.total() }}</b> due {{ trip.note() }}
    </p>
    <p>
      @for (guest of trip.guests(); track guest) {
        {{ guest }} flies.
      }
    </p>
    <p>
      @if (trip.isOpen()) {
        Close it
      } @else {
        Open for {{ trip.total() }}
      }
    </p>
    <app-fold
      >Only {{ trip.total() }} <i>{{ trip.note() }}</i></app-fold
    >
    <p [textContent]="trip.note()"></p>
    <p [innerHTML]="'<i>' + trip.note() + '</i>'"></p>
  `,
})
class TripText {
  protected readonly trip = trip;
}

const textsIn = ({ nativeElement }: ComponentFixture<unknown>) => {
  const walker = document.createTreeWalker(nativeElement as Node, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  return texts.filter(({ data }) => data.trim());
};
const isTranslated = ({ parentElement }: Text) => !!parentElement?.closest('font');

/** Translates as Chrome does, which first reads the texts and replaces them later. The translation of "Total" is "Total~". */
function readTexts(fixture: ComponentFixture<unknown>) {
  const translations = textsIn(fixture).flatMap((text) => (isTranslated(text) ? [] : [[text, `${text.data}~`] as const]));
  return async () => {
    for (const [text, translation] of translations) {
      const font = document.createElement('font');
      font.append(translation);
      text.parentNode!.insertBefore(font, text);
      text.parentNode!.removeChild(text);
    }
    await Promise.resolve();
  };
}

describe('keepTranslationsCurrent', () => {
  let observer: MutationObserver;
  let translated: ComponentFixture<unknown>;
  let original: ComponentFixture<unknown>;

  beforeEach(async () => {
    observer = keepTranslationsCurrent();
    trip = tripNow();
    original = TestBed.createComponent(TripText);
    // Only the last one is in the document.
    translated = TestBed.createComponent(TripText);
    await translated.whenStable();
  });
  afterEach(() => observer.disconnect());

  const says = ({ nativeElement }: ComponentFixture<unknown>) => (nativeElement as HTMLElement).textContent.replaceAll('~', '');

  it.each<[string, ...(() => void)[]]>([
    ['a value between other texts changes', () => trip.total.set('$102')],
    ['a value becomes empty and comes back', () => trip.note.set(''), () => trip.note.set('now')],
    ['a row is added in front', () => trip.guests.update((guests) => ['Zoe', ...guests])],
    ['rows change places and one is gone', () => trip.guests.set(['Cleo', 'Ann'])],
    ['other texts replace some', () => trip.isOpen.set(false), () => trip.total.set('$102')],
    ['a text is hidden for a while', () => trip.isOpen.set(false), () => trip.isOpen.set(true)],
    ['a text changes while it is hidden', () => trip.isOpen.set(false), () => trip.note.set('now'), () => trip.isOpen.set(true)],
  ])('a translated page says what the original says when %s', async (_, ...changes) => {
    await readTexts(translated)();
    expect(textsIn(translated).every(isTranslated)).toBe(true);
    for (const change of changes) {
      change();
      await translated.whenStable();
      expect(says(translated)).toBe(says(original));
      await readTexts(translated)();
      expect(textsIn(translated).every(isTranslated)).toBe(true);
      expect(says(translated)).toBe(says(original));
    }
  });

  it('a translation that comes after its text has changed is not shown', async () => {
    const replaceTexts = readTexts(translated);
    trip.total.set('$102');
    await translated.whenStable();
    await replaceTexts();
    expect(says(translated)).toBe(says(original));
    await readTexts(translated)();
    expect(textsIn(translated).every(isTranslated)).toBe(true);
  });

  it('a text that an extension has translated beside it stays away once the page has removed it', async () => {
    for (const text of textsIn(translated)) {
      const font = document.createElement('font');
      font.append(`${text.data}~`);
      text.after(font);
    }
    await Promise.resolve();
    trip.total.set('$102');
    await translated.whenStable();
    trip.isOpen.set(false);
    await translated.whenStable();
    const ownTexts = (page: ComponentFixture<unknown>) => textsIn(page).flatMap((text) => (isTranslated(text) ? [] : text.data));
    expect(ownTexts(translated)).toEqual(ownTexts(original));
  });

  it('the page says what it said before when the translator puts the original texts back', async () => {
    const texts = textsIn(translated);
    await readTexts(translated)();
    const fonts = (translated.nativeElement as HTMLElement).querySelectorAll('font');
    fonts.forEach((font, index) => font.replaceWith(texts[index]!));
    await Promise.resolve();
    expect(textsIn(translated).some(isTranslated)).toBe(false);
    expect(says(translated)).toBe(says(original));
  });
});
