import { dayOf, dayText } from '../../src/trelliskit/rules/dates';

/** Returns the date `days` days from today, formatted like "2026-12-25". */
export const dayIn = (days: number): string => dayText(dayOf(new Date(Date.now() + days * 86400000)));
