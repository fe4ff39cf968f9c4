// Builds the files that a host app embeds, in dist/android/ and dist/ios/: the bundle, its images and, for Android,
// Hermes bytecode. Pass `android` or `ios` as an argument to build only that one. dist/hermes.js is the source of the
// bytecode, for `scripts/phone.mjs`.
import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync, statSync } from 'node:fs';

const hermesc = `node_modules/hermes-compiler/hermesc/${
  { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' }[
    process.platform
  ]
}`;

/**
 * Writes the JavaScript and the images for Android or iOS. With the profile `default`, the code is minified and runs in
 * any engine. With `hermes-stable`, the code keeps the syntax that Hermes runs fastest, such as classes.
 */
const bundle = (platform, profile, output) =>
  execFileSync(
    'node_modules/.bin/react-native',
    [
      'bundle',
      '--platform',
      platform,
      '--dev',
      'false',
      '--entry-file',
      'index.js',
      '--bundle-output',
      output,
    ]
      .concat('--assets-dest', platform === 'android' ? 'dist/android/assets' : `dist/${platform}`)
      .concat('--unstable-transform-profile', profile),
    { stdio: ['ignore', 'ignore', 'inherit'] },
  );

const [, , selectedPlatform] = process.argv;
for (const [platform, name] of [
  ['android', 'index.android.bundle'],
  ['ios', 'main.jsbundle'],
]) {
  if (selectedPlatform && platform !== selectedPlatform) continue;
  const folder = `dist/${platform}`;
  const output = `${folder}/${name}`;
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(`${folder}/assets`, { recursive: true });
  bundle(platform, 'default', output);
  if (platform === 'android') {
    bundle(platform, 'hermes-stable', 'dist/hermes.js');
    const bytecode = `${folder}/index.android.hbc`;
    execFileSync(hermesc, ['-emit-binary', '-O', '-w', '-out', bytecode, 'dist/hermes.js']);
  }
  console.log(`${output}  ${Math.round(statSync(output).size / 1024)} KB`);
}
