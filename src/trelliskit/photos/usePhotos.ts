import { useEffect, useRef } from 'react';
import { forgetPhoto, readPhoto } from '../device/photos';
import { platform } from '../device/platform';
import { useOpen } from '../screens/navigation';
import { useService } from '../service';
import { type FormOwner, useFormOwner, useStatePerOwner } from '../service/hooks';
import { type AddPhotosOptions, useAddPhotos } from './add';

/**
 * Shows pictures in full: `openPictures(pictures, at)`. An iOS host does it itself; elsewhere the service's screen
 * `PreviewPicturePage` opens, or the one of another name.
 */
export function useOpenPictures(
  screen: 'PreviewPicturePage' | 'PreviewPicture_VEKOR' = 'PreviewPicturePage',
) {
  const { host, busy } = useService();
  const open = useOpen();
  return async (pictures: readonly string[], at = 0) => {
    if (platform !== 'ios') return open(screen, { pictures, at });
    const photos = await busy(() => Promise.all(pictures.map(addressForHost)));
    host.send('browsePhotos', { photos: photos.map(attachUrl => ({ attachUrl })), currentPage: at });
  };
}

/** A host can't be sure to reach the files of the system. */
const addressForHost = async (picture: string) =>
  /^(https?|data):/.test(picture)
    ? picture
    : `data:image/jpeg;base64,${await readPhoto(picture).catch(() => '')}`;

interface OfWhom extends AddPhotosOptions {
  /** Photos of one member are never seen among another one's. */
  whose?: FormOwner;
}

/**
 * The photos of a form, at most so many: `const photos = usePhotos(3, { whose })`, drawn by
 * `<PhotoGrid {...photos} />`.
 */
export function usePhotos(most: number, { whose, ...adding }: OfWhom = {}) {
  const { toast } = useService();
  const anybodys = useFormOwner(undefined);
  const [photos, setPhotos] = useStatePerOwner<readonly string[]>(whose ?? anybodys, []);
  /** All that the form holds, of whomever. */
  const held = useRef(new Set<string>());

  const add = useAddPhotos(taken => {
    for (const photo of taken) held.current.add(photo);
    if (photos.length + taken.length > most) toast(`最多选择${most === 3 ? '三' : most}张图片`);
    setPhotos(known => [...known, ...taken].slice(0, most));
  }, adding);
  const remove = (photo: string) => {
    held.current.delete(photo);
    forgetPhoto(photo);
    setPhotos(known => known.filter(other => other !== photo));
  };
  // Photos of patients don't outlive the form.
  useEffect(() => () => held.current.forEach(forgetPhoto), []);

  const open = useOpen();
  const openByHost = useOpenPictures();
  const show = (at: number) =>
    adding.of === 'feedback' ? open('PreviewPicture', { pictures: photos, at }) : openByHost(photos, at);
  return { photos, most, add: () => add(most - photos.length), remove, open: show };
}
