import { platform } from '../trelliskit/device/platform';
import type { Service } from '../trelliskit/service';

/**
 * Whether it is safe to subscribe to the host's `reportFollowUpSuccess` event. iOS hosts reject subscriptions to
 * unknown events, and only PAVEK's iOS host knows this event.
 */
export const hearsOfFollowUps = ({ is }: Service) => platform === 'android' || is('PAVEK');
