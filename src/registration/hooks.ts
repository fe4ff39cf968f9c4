import { useRef } from 'react';
import { forgetPhoto } from '../trelliskit/photos';
import { useOpen } from '../trelliskit/screens/navigation';
import { useMount } from '../trelliskit/service/hooks';
import type { Registration } from './registration';

/** The way to what was sent before, in the header of the page on which a registration begins. */
export function useHistoryLink(registration: Registration | undefined, isBeginning: boolean) {
  const open = useOpen();
  const look = () => registration && open('RegistrationHistory', { registration });
  return isBeginning ? (['填报记录', look] as const) : undefined;
}

/** Photos of certificates don't outlive the screen that has made them: it hands each to what this answers. */
export function useOwnPhotos(): (photo?: string) => void {
  const own = useRef<string[]>([]);
  const gone = useRef(false);
  useMount(() => () => {
    gone.current = true;
    own.current.forEach(forgetPhoto);
  });
  return photo => {
    if (photo && gone.current) forgetPhoto(photo);
    else if (photo) own.current.push(photo);
  };
}
