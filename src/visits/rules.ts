import { platform } from '../trelliskit/device/platform';
import { isEdition } from '../trelliskit/session';

/** An iOS host's event source refuses events that it doesn't know, and only one knows that of the follow-up form. */
export const hearsOfFollowUps = () => platform === 'android' || isEdition('PAVEK');
