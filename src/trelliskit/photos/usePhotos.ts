import { useEffect, useRef, useState } from 'react';
import { forgetPhoto, readPhoto } from '../device/photos';
import { platform } from '../device/platform';
import { host } from '../host';
import { busy, toast } from '../overlay';
import { useOpen } from '../screens/navigation';
import { type Adding, useAddPhotos } from './add';

/**
 * Shows pictures in full: `openPictures(pictures, at)`. An iOS host does it itself; elsewhere the service's screen
 * `PreviewPicturePage` opens, or the one of another name.
 */
export function useOpenPictures(
  screen: 'PreviewPicturePage' | 'PreviewPicture_VEKOR' = 'PreviewPicturePage',
) {
  const open = useOpen();
  return async (pictures: readonly string[], at = 0) => {
    if (platform !== 'ios') return open(screen, { pictures, at });
    const photos = await busy(Promise.all(pictures.map(addressForHost)));
    host.send('browsePhotos', { photos: photos.map(attachUrl => ({ attachUrl })), currentPage: at });
  };
}

/** A host can't be sure to reach the files of the system. */
const addressForHost = async (picture: string) =>
  /^(https?|data):/.test(picture)
    ? picture
    : `data:image/jpeg;base64,${await readPhoto(picture).catch(() => '')}`;

/** The photos of a form, at most so many: `const photos = usePhotos(3)`, drawn by `<PhotoGrid {...photos} />`. */
export function usePhotos(most: number, adding?: Adding) {
  const [photos, setPhotos] = useState<readonly string[]>([]);
  const held = useRef(photos);
  const hold = (next: readonly string[]) => {
    held.current = next;
    setPhotos(next);
  };

  const add = useAddPhotos(taken => {
    const all = [...held.current, ...taken];
    if (all.length > most) toast(`最多选择${most === 3 ? '三' : most}张图片`);
    all.slice(most).forEach(forgetPhoto);
    hold(all.slice(0, most));
  }, adding);
  const remove = (photo: string) => {
    forgetPhoto(photo);
    hold(held.current.filter(other => other !== photo));
  };
  // Photos of patients don't outlive the form.
  useEffect(() => () => held.current.forEach(forgetPhoto), []);

  const open = useOpen();
  const openByHost = useOpenPictures();
  const show = (at: number) =>
    adding?.of === 'feedback' ? open('PreviewPicture', { pictures: photos, at }) : openByHost(photos, at);
  return { photos, most, add: () => add(most - photos.length), remove, open: show };
}
