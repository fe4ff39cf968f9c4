import { platform } from '../trelliskit/device/platform';
import type { Service } from '../trelliskit/service';

/**
 * Whether the follow-up form's event can be subscribed to. iOS hosts reject subscriptions to unknown events, and only
 * PAVEK's iOS host knows this event.
 */
export const hearsOfFollowUps = ({ is }: Service) => platform === 'android' || is('PAVEK');
