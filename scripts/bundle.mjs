// Builds the files that a host app embeds, in dist/android/ and dist/ios/: the bundle, its images and, for Android,
// Hermes bytecode. Pass `android` or `ios` as an argument to build only that one.
import { execFileSync } from 'node:child_process';
import { mkdirSync, rmSync, statSync } from 'node:fs';

const hermesc = `node_modules/hermes-compiler/hermesc/${
  { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' }[
    process.platform
  ]
}`;

const [, , wanted] = process.argv;
for (const [platform, name] of [
  ['android', 'index.android.bundle'],
  ['ios', 'main.jsbundle'],
]) {
  if (wanted && platform !== wanted) continue;
  const folder = `dist/${platform}`;
  const bundle = `${folder}/${name}`;
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(`${folder}/assets`, { recursive: true });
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
      bundle,
    ]
      .concat('--assets-dest', platform === 'android' ? `${folder}/assets` : folder)
      .concat('--unstable-transform-profile', 'default'), // emit JavaScript for any engine, not only Hermes
    { stdio: ['ignore', 'ignore', 'inherit'] },
  );
  if (platform === 'android') {
    execFileSync(hermesc, ['-emit-binary', '-O', '-w', '-out', `${folder}/index.android.hbc`, bundle]);
  }
  console.log(`${bundle}  ${Math.round(statSync(bundle).size / 1024)} KB`);
}
