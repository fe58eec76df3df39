/*
 * Plays a film once over a still picture and falls back to the picture alone. Media events and the
 * button drive a few signals, from which computed values tell the template what to show. Loading
 * the film starts playback and two timers: one brings in the picture behind it, the other fades
 * the film out before its end. A stall, a refused playback or an error leads to the same fallback.
 * Each timer has a name, so starting it again replaces the one that is pending.
 */
import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroPauseSolid, heroPlaySolid } from '@ng-icons/heroicons/solid';
import type { FlightSearchMediaEntry } from '../../core/cms/cms-content';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';

/**
 * Used twice: as the patience with a stalled film, and as the time before the end at which the
 * fade begins.
 */
const TIMEOUT_DURATION = 2000;
const PICTURE_DELAY = 3000;

type Timer = 'picture' | 'fade' | 'stall' | 'focus';

/** A search over a film that plays once. If the film can't play, the picture is shown instead. */
@Component({
  selector: 'shared-flight-search-media-home',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './flight-search-media.html',
  styleUrl: './flight-search-media.css',
})
export class FlightSearchMedia {
  private readonly reducedMotion = inject(PREFERS_REDUCED_MOTION);

  readonly title = input('');
  readonly contentSrc = input<FlightSearchMediaEntry | null>();
  readonly showBanner = input(false, { transform: booleanAttribute });
  readonly isMobileView = input(false, { transform: booleanAttribute });

  /**
   * Undefined while the template has no film, so its users have to allow for that.
   */
  private readonly video = viewChild<ElementRef<HTMLVideoElement>>('video');
  private readonly button = viewChild<ElementRef<HTMLElement>>('button');

  protected readonly imageSrc = computed(() => {
    const content = this.contentSrc();
    return (this.isMobileView() ? content?.imageSourceMobile : content?.imageSrcDesktop)?.url;
  });
  protected readonly videoSrc = computed(() => {
    const content = this.contentSrc();
    return (this.isMobileView() ? content?.videoSourceMobile : content?.videoSrcDesktop)?.url;
  });
  private readonly hasVideoError = signal(false);
  /**
   * A preference for reduced motion rules the film out from the start, whatever the content
   * offers.
   */
  protected readonly isVideoAvailable = computed(() => !!this.videoSrc() && !this.hasVideoError() && !this.reducedMotion);

  private readonly isLoading = signal(true);
  private readonly paused = signal(true);
  private readonly videoEnded = signal(false);
  protected readonly hideVideo = signal(false);
  /**
   * Starts as true with reduced motion, since no film will load and start the picture's timer.
   */
  private readonly loadImage = signal(this.reducedMotion);
  protected readonly showsPicture = computed(() => this.loadImage() || !this.videoSrc());
  protected readonly isTransparent = computed(() => this.isLoading() || this.videoEnded());
  protected readonly canPlay = computed(() => this.paused() || this.videoEnded());

  protected readonly playIcon = heroPlaySolid;
  protected readonly pauseIcon = heroPauseSolid;
  private readonly timers = new Map<Timer, ReturnType<typeof setTimeout>>();

  constructor() {
    // Otherwise a pending timer would still set signals or move the focus after the component has
    // gone.
    inject(DestroyRef).onDestroy(() => this.timers.forEach((timer) => clearTimeout(timer)));
  }

  protected playPauseVideo() {
    if (this.paused()) this.play();
    else {
      this.video()?.nativeElement.pause();
      this.paused.set(true);
    }
    // The button is looked up when the timer fires, not now, so the focus goes to the one that is
    // on the page by then.
    this.after('focus', 0, () => this.button()?.nativeElement.focus());
  }

  protected handleLoadedData() {
    const video = this.video()?.nativeElement;
    if (!video) return;
    // Browsers only start muted videos by themselves.
    video.muted = true;
    this.isLoading.set(false);
    this.play();
    this.after('picture', PICTURE_DELAY, () => this.loadImage.set(true));
    const left = (video.duration - video.currentTime) * 1000;
    // A film of 10 seconds at its start fades after 10000 - 2000 = 8000 ms. With less than two
    // seconds left the delay is negative, and the fade starts at once.
    this.after('fade', left - TIMEOUT_DURATION, () => this.videoEnded.set(true));
  }

  /**
   * A further call within the two seconds starts the count again.
   */
  protected handleStalled() {
    this.after('stall', TIMEOUT_DURATION, () => this.handleVideoError());
  }

  protected handleVideoEnded() {
    this.videoEnded.set(true);
    // Makes the next press of the button play the film rather than pause it.
    this.paused.set(true);
    this.hideVideo.set(true);
  }

  protected handleVideoError() {
    this.hasVideoError.set(true);
    this.isLoading.set(false);
    // Brings the picture in at once, without waiting for its timer, as there is no film to cover
    // the gap.
    this.loadImage.set(true);
  }

  /**
   * Sets the state without waiting for the browser's answer. If playback is refused, the rejection
   * arrives later and switches to the picture.
   */
  private play() {
    this.video()
      ?.nativeElement.play()
      .catch((error: unknown) => {
        // Pausing before playback has started is not an error.
        if (!(error instanceof DOMException && error.name === 'AbortError')) this.handleVideoError();
      });
    this.paused.set(false);
    this.videoEnded.set(false);
    this.hideVideo.set(false);
  }

  private after(name: Timer, millis: number, action: () => void) {
    // On the first use of a name there is nothing to clear, and clearTimeout ignores undefined.
    clearTimeout(this.timers.get(name));
    this.timers.set(name, setTimeout(action, millis));
  }
}
