// Checks the configuration of the native projects. Without these tests, a mistake would show only on a phone or in the store.
import { readFileSync } from 'node:fs';
import { expect, test } from './app';

/**
 * The paths are relative, so the tests must run from the project's root. The files below are read
 * while this module loads, and a missing one stops its tests from being registered.
 */
const read = (file: string) => readFileSync(file, 'utf8');
const xcodeProject = read('ios/App/App.xcodeproj/project.pbxproj');
const manifest = read('android/app/src/main/AndroidManifest.xml');
const infoPlist = read('ios/App/App/Info.plist');
const values = (file: string) => read(`android/app/src/main/res/values/${file}.xml`);
const config = JSON.parse(read('capacitor.config.json'));

test('Android may find the camera and the speech recogniser', () => {
  // [^] also matches line breaks, which a dot would not. If the block is missing, queries is
  // undefined and the expectation fails.
  const [queries] = /<queries>[^]*<\/queries>/.exec(manifest) ?? [];
  for (const wanted of ['IMAGE_CAPTURE', 'VIDEO_CAPTURE', 'RecognitionService'])
    expect(queries).toContain(wanted);
});

test('Android offers the app to phones without the hardware that a permission implies', () => {
  // The text is compared literally, so the manifest must keep the name before the required
  // attribute, with one space between them.
  for (const part of ['camera', 'camera.autofocus', 'microphone', 'location'])
    expect(manifest).toContain(
      `<uses-feature android:name="android.hardware.${part}" android:required="false"`,
    );
});

test("Android's window is as dark as the top of the pages: old web views show it behind white icons", () => {
  // Follows the colour through two files: the style gives the name of a colour, and that name
  // gives its value. A missing link ends the test with an error.
  const [, style] = /name="AppTheme.NoActionBar"([^]*?)<\/style>/.exec(values('styles'))!;
  const [, name] = /android:windowBackground">@color\/(\w+)</.exec(style!)!;
  const [, color] = new RegExp(`name="${name}">(#\\w{6})<`).exec(values('ic_launcher_background'))!;
  // Just the colour from the XML is put in lower case, so the configuration has to spell its own
  // that way.
  expect(color!.toLowerCase()).toBe(config.plugins.SplashScreen.backgroundColor);
});

test('the licences name each plugin of the phones, and all that the bundle for PDFs contains', () => {
  const named = [
    'www/3rdpartylicenses.txt',
    'src/assets/licenses/notices.txt',
    'src/assets/licenses/pdfmake.txt',
  ]
    .map(read)
    .join('\n');
  const plugins = read('ios/App/CapApp-SPM/Package.swift').match(/(?<=node_modules\/)[^"]+/g)!;
  const { sources } = JSON.parse(read('node_modules/pdfmake/build/pdfmake.js.map')) as { sources: string[] };
  const bundled = sources.flatMap(source => /(?<=node_modules\/)(@[^/]+\/)?[^/]+/.exec(source)?.[0] ?? []);
  // Guards the check below, which would also pass with an empty list of sources.
  expect(bundled).toContain('fontkit');
  const missing = [...plugins, ...bundled].filter(name => !new RegExp(`(^|[ :])${name}\\b`, 'm').test(named));
  expect([...new Set(missing)]).toEqual([]);
});

test("Android 7 to 10 may download, and no backup takes people's files along", () => {
  // API level 29 is Android 10, the last version for which these permissions are requested.
  for (const right of ['READ', 'WRITE'])
    expect(manifest).toMatch(new RegExp(`permission.${right}_EXTERNAL_STORAGE" android:maxSdkVersion="29"`));
  expect(manifest).toContain('android:allowBackup="false"');
});

test('a web view that is too old for the app says so, and any other one opens the app', async ({
  browser,
  server,
}) => {
  const { errorPath } = config.server;
  const least = config.android.minWebViewVersion;
  const open = async (version: number) => {
    const page = await browser.newPage({
      userAgent: `Mozilla/5.0 (Linux; Android 9) Chrome/${version}.0.0.0`,
    });
    // The native shell, which covers each page with the splash screen until it is told to hide it.
    await page.addInitScript(() => {
      // Stores the latest call on the body, where an assertion can wait for it. The arguments are
      // joined by spaces, so a call to hide the splash screen starts with "SplashScreen hide".
      const nativePromise = (...call: string[]) => (document.body.dataset['call'] = call.join(' '));
      Object.assign(window, { Capacitor: { nativePromise } });
    });
    await page.goto(`${server.url}/${errorPath}`);
    return page;
  };
  // The two versions lie on both sides of the limit: one below the minimum keeps the message, and
  // the minimum itself leaves the error page.
  const old = await open(least - 1);
  await expect(old.getByRole('heading', { name: 'Seu celular precisa de uma atualização' })).toBeVisible();
  await expect(old.locator('body')).toHaveAttribute('data-call', /^SplashScreen hide/);
  await old.close();
  const current = await open(least);
  await expect(current).not.toHaveURL(new RegExp(errorPath));
  await current.close();
});

test('an iPhone speaks Portuguese in its own sheets, says why it asks, and leaves pushes to their kit', () => {
  // The list must hold these two regions and no other, with Portuguese first.
  expect(xcodeProject).toMatch(/knownRegions = \(\s*"pt-BR",\s*Base,\s*\)/);
  expect(infoPlist).toMatch(/CFBundleDevelopmentRegion<\/key>\s*<string>pt-BR/);
  expect(infoPlist).toContain('NSPhotoLibraryAddUsageDescription');
  expect(infoPlist).toContain('<string>remote-notification</string>');
  // The app encrypts its connections only. Without this answer the store asks before each version.
  expect(infoPlist).toMatch(/ITSAppUsesNonExemptEncryption<\/key>\s*<false\/>/);
  expect(config.ios.handleApplicationNotifications).toBe(false);
});

test('the app installs on no iPhone that is too old for the framework', () => {
  // The project states the target once per build configuration, so the lowest counts: 17.0 and
  // 16.4 give 16.4 and fail.
  const targets = xcodeProject.match(/(?<=IPHONEOS_DEPLOYMENT_TARGET = )[\d.]+/g)!;
  expect(Math.min(...targets.map(Number))).toBeGreaterThanOrEqual(17);
});

test("the iPhone's privacy manifest gives every reason that a plugin asks for", () => {
  // Unlike in the test of the licences, node_modules/ stays in the match, because the result is
  // used as a path to the README.
  const plugins = read('ios/App/CapApp-SPM/Package.swift').match(/node_modules\/[^"]+/g)!;
  const asked = plugins.flatMap(
    plugin => read(`${plugin}/README.md`).match(/NSPrivacyAccessedAPICategory\w+/g) ?? [],
  );
  // Without a single category the loop below would check nothing and pass.
  expect(asked).not.toEqual([]);
  for (const category of asked) expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain(category);
  // The manifest must also be listed among the resources of the build, or it would exist in the
  // project without reaching the app.
  expect(xcodeProject).toContain('PrivacyInfo.xcprivacy in Resources */,');
});

test("the log-in's status bar has a colour that a phone can read", async ({ app }) => {
  const page = await app.open();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  // Demands six hexadecimal digits, so a CSS variable, a name or a short form such as #fff fails.
  await expect(page.locator('meta[name=theme-color]')).toHaveAttribute('content', /^#[\da-f]{6}$/);
});
