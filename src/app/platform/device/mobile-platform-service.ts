/*
 * Fills in the browser from the user agent and the operating system from the device plugin, which
 * arrives later. The checks below compare the plugin's answer, so they mean something only once
 * `initialize` has resolved.
 */
import { inject, Injectable } from '@angular/core';
import { browserOf } from './browser-of';
import { NativePlugins } from './native-plugins';
import { PlatformService } from './platform-service';

/** Describes the phone that the app runs on. */
@Injectable()
export class MobilePlatformService extends PlatformService {
  private readonly plugins = inject(NativePlugins);

  operatingSystemName = '';
  operatingSystemVersion = '';
  browserName = '';
  browserVersion = '';

  get platform() {
    // Any name but "ios" gives "android_app", even the empty one before `initialize`.
    return this.isIos() ? 'ios_app' : 'android_app';
  }

  override async initialize() {
    const { name, version } = browserOf(navigator.userAgent);
    this.browserName = name;
    this.browserVersion = version;
    const { Device } = await this.plugins.device();
    const { operatingSystem, osVersion } = await Device.getInfo();
    this.operatingSystemName = operatingSystem;
    this.operatingSystemVersion = osVersion;
  }

  override isIos() {
    return this.operatingSystemName === 'ios';
  }

  override isAndroid() {
    return this.operatingSystemName === 'android';
  }

  override isSafari() {
    // Stays false even where `browserOf` names an iPhone's web view "Safari".
    return false;
  }

  override isMobile() {
    // This makes `isCompactLayout` true at any width.
    return true;
  }
}
