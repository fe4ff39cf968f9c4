import { deviceOS } from '../trelliskit/device/platform';
import type { Service } from '../trelliskit/service';

/**
 * Whether it is safe to subscribe to the host's `reportFollowUpSuccess` event. On iOS, only the PAVEK host supports
 * this event, and the other hosts reject the subscription.
 */
export const supportsFollowUpEvent = ({ isEdition }: Service) => deviceOS === 'android' || isEdition('PAVEK');
