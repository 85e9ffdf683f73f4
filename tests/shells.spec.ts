// What the native shells must declare, and what only a phone or the store would otherwise find missing.
import { readFileSync } from 'node:fs';
import { expect, test } from './app';

const read = (file: string) => readFileSync(file, 'utf8');
const xcodeProject = read('ios/App/App.xcodeproj/project.pbxproj');

test('Android may find the camera and the speech recogniser', () => {
  const [queries] = /<queries>[^]*<\/queries>/.exec(read('android/app/src/main/AndroidManifest.xml')) ?? [];
  for (const wanted of ['IMAGE_CAPTURE', 'VIDEO_CAPTURE', 'RecognitionService'])
    expect(queries).toContain(wanted);
});

test('the app installs on no iPhone that is too old for the framework', () => {
  const targets = xcodeProject.match(/(?<=IPHONEOS_DEPLOYMENT_TARGET = )[\d.]+/g)!;
  expect(Math.min(...targets.map(Number))).toBeGreaterThanOrEqual(17);
});

test("the iPhone's privacy manifest gives every reason that a plugin asks for", () => {
  const plugins = read('ios/App/CapApp-SPM/Package.swift').match(/node_modules\/[^"]+/g)!;
  const asked = plugins.flatMap(
    plugin => read(`${plugin}/README.md`).match(/NSPrivacyAccessedAPICategory\w+/g) ?? [],
  );
  expect(asked).not.toEqual([]);
  for (const category of asked) expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain(category);
  expect(xcodeProject).toContain('PrivacyInfo.xcprivacy in Resources */,');
});

test("the log-in's status bar has a colour that a phone can read", async ({ app }) => {
  const page = await app.open();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  await expect(page.locator('meta[name=theme-color]')).toHaveAttribute('content', /^#[\da-f]{6}$/);
});
