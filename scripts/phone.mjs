// Starts every service in the Android bundle, on a stand-in for the phone: what is built may still not run.
import { modulesOfAll } from '../bench/phone.mjs';

const counts = await modulesOfAll();
console.log(`${Object.keys(counts).length} services start in the Android bundle`);
process.exit(); // their timers go on
