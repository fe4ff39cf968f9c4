// Starts every service from the Android bundle on a stand-in phone, since a bundle that builds can still fail to run.
import { modulesOfAll } from '../bench/phone.mjs';

const counts = await modulesOfAll();
console.log(`${Object.keys(counts).length} services start in the Android bundle`);
process.exit(); // exits explicitly, because the services' timers are still running
