// Checks that every service starts, by running the Android bundle on a stand-in phone. A successful build does not
// prove that the bundle runs.
import { modulesOfAll } from '../bench/phone.mjs';

const counts = await modulesOfAll();
console.log(`${Object.keys(counts).length} services start in the Android bundle`);
process.exit(); // exits explicitly, because the services' timers are still running
