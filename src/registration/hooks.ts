import { useRef } from 'react';
import { deletePhoto } from '../trelliskit/photos';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/service/hooks';
import type { Registration } from './registration';

/**
 * Returns the header button that opens the registration history. Only the first screen of a registration
 * (`isBeginning`) has this button. Other screens get `undefined`.
 */
export function useHistoryLink(registration: Registration | undefined, isBeginning: boolean) {
  const navigate = useNavigate();
  const look = () => registration && navigate('RegistrationHistory', { registration });
  return isBeginning ? (['填报记录', look] as const) : undefined;
}

/**
 * Returns a function that marks an ID document photo as temporary. Marked photos are deleted when the calling screen
 * unmounts.
 */
export function useOwnPhotos(): (photo?: string) => void {
  const own = useRef<string[]>([]);
  const gone = useRef(false);
  useMount(() => () => {
    gone.current = true;
    own.current.forEach(deletePhoto);
  });
  return photo => {
    if (photo && gone.current) deletePhoto(photo);
    else if (photo) own.current.push(photo);
  };
}
