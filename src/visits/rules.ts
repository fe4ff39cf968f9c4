import { platform } from '../trelliskit/device/platform';
import type { Service } from '../trelliskit/service';

/** An iOS host's event source refuses events that it doesn't know, and only one knows that of the follow-up form. */
export const hearsOfFollowUps = ({ is }: Service) => platform === 'android' || is('PAVEK');
