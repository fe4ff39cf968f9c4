import { dayOf, dayText } from '../../src/trelliskit/rules/dates';

/** The day some days from today, as "2026-12-25". */
export const dayIn = (days: number): string => dayText(dayOf(new Date(Date.now() + days * 86400000)));
