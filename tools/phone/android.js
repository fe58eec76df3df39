import { addBefore, edit, setValue } from './edit.js';

const loginLink = `            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="@string/custom_url_scheme" />
            </intent-filter>
`;

/** Phones without a camera or a position can use the app too. */
const permissions = `    <uses-permission android:name="android.permission.CAMERA" />
    <uses-feature android:name="android.hardware.camera" android:required="false" />
    <uses-permission android:name="android.permission.ACCESS_COARSE_LOCATION" />
    <uses-permission android:name="android.permission.ACCESS_FINE_LOCATION" />
    <uses-feature android:name="android.hardware.location" android:required="false" />
`;

/** Writes what Capacitor's project for Android lacks. */
export function completeAndroid({ version, build }) {
  edit(
    'android/app/src/main/AndroidManifest.xml',
    addBefore(/^ *<\/activity>/m, 'custom_url_scheme', loginLink),
    addBefore(/^<\/manifest>/m, 'android.permission.CAMERA', permissions),
    // A backup would copy saved trips and boarding passes to the owner's account.
    setValue(/(android:allowBackup=)"[^"]*"/g, '"false"'),
  );
  edit('android/app/build.gradle', setValue(/(versionCode )\d+/g, build), setValue(/(versionName )"[^"]*"/g, `"${version}"`));
}
