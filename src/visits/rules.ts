import { platform } from '../trelliskit/device/platform';
import type { Service } from '../trelliskit/service';

/**
 * Whether it is safe to subscribe to the host's `reportFollowUpSuccess` event. An iOS host rejects a subscription to an
 * event that it doesn't know. Among iOS hosts, only PAVEK's knows this event.
 */
export const hearsOfFollowUps = ({ is }: Service) => platform === 'android' || is('PAVEK');
