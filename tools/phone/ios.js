import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { addBefore, edit, setValue } from './edit.js';

const folder = 'ios/App/App';
const whereYouAre = 'When you check in, Tavro Airways records where you are.';

const info = (appId) => `	<key>CFBundleURLTypes</key>
	<array>
		<dict>
			<key>CFBundleURLName</key>
			<string>${appId}</string>
			<key>CFBundleURLSchemes</key>
			<array>
				<string>${appId}</string>
			</array>
		</dict>
	</array>
	<key>NSCameraUsageDescription</key>
	<string>Scan your passport instead of typing its details.</string>
	<key>NSLocationAlwaysAndWhenInUseUsageDescription</key>
	<string>${whereYouAre}</string>
	<key>NSLocationWhenInUseUsageDescription</key>
	<string>${whereYouAre}</string>
`;

const plist = (content) => `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
${content}</dict>
</plist>
`;

/** Xcode replaces "development" when it signs a release. */
const entitlements = plist(`	<key>aps-environment</key>
	<string>development</string>
`);

/** Apple asks why the app reads settings. CA92.1 means that they are the app's own. */
const privacy = plist(`	<key>NSPrivacyAccessedAPITypes</key>
	<array>
		<dict>
			<key>NSPrivacyAccessedAPIType</key>
			<string>NSPrivacyAccessedAPICategoryUserDefaults</string>
			<key>NSPrivacyAccessedAPITypeReasons</key>
			<array>
				<string>CA92.1</string>
			</array>
		</dict>
	</array>
`);

/** Passes Apple's token and notifications on to the messaging plugin, as its README asks. */
const notifications = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    func application(_ application: UIApplication, didReceiveRemoteNotification userInfo: [AnyHashable: Any],
                     fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void) {
        NotificationCenter.default.post(name: Notification.Name("didReceiveRemoteNotification"), object: completionHandler, userInfo: userInfo)
    }
`;

/** Creates the file unless the airline has its own. */
const create = (name, content) => edit(`${folder}/${name}`, (text) => text || content);

const idOf = (text) => createHash('sha256').update(text).digest('hex').slice(0, 24).toUpperCase();

/** Adds a file to Xcode's project, which ignores all others. Resources also become part of the app. */
function enter(name, { isResource = true } = {}) {
  const [file, resource] = [`${idOf(name)} /* ${name} */`, `${idOf(`${name} in Resources`)} /* ${name} in Resources */`];
  const reference = `		${file} = {isa = PBXFileReference; lastKnownFileType = text.xml; path = ${name}; sourceTree = "<group>"; };\n`;
  const use = `		${resource} = {isa = PBXBuildFile; fileRef = ${file}; };\n`;
  return [
    addBefore(/^\t+\w+ \/\* Info\.plist \*\/,/m, `${file},`, `				${file},\n`),
    addBefore(/^\/\* End PBXFileReference section/m, `${file} =`, reference),
    ...(isResource
      ? [
          addBefore(/^\t+\w+ \/\* public in Resources \*\/,/m, `${resource},`, `				${resource},\n`),
          addBefore(/^\/\* End PBXBuildFile section/m, `${resource} =`, use),
        ]
      : []),
  ];
}

/** Writes what Capacitor's project for iPhones lacks. */
export function completeIos({ appId, version, build, googleFile }) {
  edit(`${folder}/Info.plist`, addBefore(/^<\/dict>\n<\/plist>/m, 'CFBundleURLTypes', info(appId)));
  edit(`${folder}/AppDelegate.swift`, addBefore(/^}\n*$(?![^])/m, 'didRegisterForRemoteNotificationsWithDeviceToken', notifications));
  create('App.entitlements', entitlements);
  create('PrivacyInfo.xcprivacy', privacy);
  edit(
    'ios/App/App.xcodeproj/project.pbxproj',
    ...enter('App.entitlements', { isResource: false }),
    ...enter('PrivacyInfo.xcprivacy'),
    ...(existsSync(`${folder}/${googleFile}`) ? enter(googleFile) : []),
    addBefore(/^\t+CODE_SIGN_STYLE = /gm, 'CODE_SIGN_ENTITLEMENTS', '				CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n'),
    // Older iPhones can't read the app's scripts.
    setValue(/(IPHONEOS_DEPLOYMENT_TARGET = )[^;]+/g, '16.4'),
    setValue(/(MARKETING_VERSION = )[^;]+/g, version),
    setValue(/(CURRENT_PROJECT_VERSION = )[^;]+/g, build),
  );
}
