import { inject, Injectable } from '@angular/core';
import { NativePlugins } from './native-plugins';
import { PlatformService } from './platform-service';

/** The phone that the app runs on. */
@Injectable()
export class MobilePlatformService extends PlatformService {
  private readonly plugins = inject(NativePlugins);

  operatingSystemName = '';
  operatingSystemVersion = '';
  browserName = '';
  browserVersion = '';

  get platform() {
    return this.isIos() ? 'ios_app' : 'android_app';
  }

  override async initialize() {
    const [{ Device }, { default: Bowser }] = await Promise.all([this.plugins.device(), import('bowser')]);
    const { operatingSystem, osVersion } = await Device.getInfo();
    const browser = Bowser.getParser(navigator.userAgent).getBrowser();
    this.operatingSystemName = operatingSystem;
    this.operatingSystemVersion = osVersion;
    this.browserName = browser.name ?? '';
    this.browserVersion = browser.version ?? '';
  }

  override isIos() {
    return this.operatingSystemName === 'ios';
  }

  override isAndroid() {
    return this.operatingSystemName === 'android';
  }

  override isSafari() {
    return false;
  }

  override isMobile() {
    return true;
  }
}
