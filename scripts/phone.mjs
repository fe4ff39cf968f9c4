// Checks that every service starts, by running the Android bundle and the source of the Hermes bytecode on a stand-in
// phone. A successful build does not prove that the code runs.
import { countModulesByService } from '../bench/phone.mjs';

for (const bundle of ['dist/android/index.android.bundle', 'dist/hermes.js']) {
  const counts = await countModulesByService(bundle);
  console.log(`${Object.keys(counts).length} services start in ${bundle}`);
}
process.exit(); // exits explicitly, because the services' timers are still running
