import Camera from 'lucide-react-native/icons/camera';
import X from 'lucide-react-native/icons/x';
import { useRef } from 'react';
import { Image, Pressable, View } from 'react-native';
import { platform } from '../trelliskit/device/platform';
import { host } from '../trelliskit/host';
import { askPhotoSource, getPhotos, useOpenPictures } from '../trelliskit/photos';
import { useHostEvent, useSubmit } from '../trelliskit/screens/hooks';
import { Text } from '../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../trelliskit/views/theme';
import type { CertificatePhotos } from '.';
import { ID_CARD, photoFrom } from './registration';

/** What stands on each side of a certificate. */
export function sidesOf(name: string, count: number): readonly string[] {
  if (name === ID_CARD) return ['人像面', '国徽面'].slice(0, count);
  if (count === 1) return [name === '出生证明' ? name : '个人信息页'];
  return ['证件封面', '个人信息页'];
}

interface PhotoSlotsProps {
  /** The certificate's. */
  name: string;
  sides: number;
  photos: CertificatePhotos;
  /** Puts a photo into a slot, or takes it out; without it they are only shown. */
  put?(slot: number, photo?: string): void;
}

/** The photos of a certificate, each in its own place. */
export function PhotoSlots({ name, sides, photos, put }: PhotoSlotsProps) {
  const themed = useSlotStyles();
  const { ink } = usePalette();
  const openPictures = useOpenPictures();
  const asked = useRef(0);
  const isIdCard = name === ID_CARD;
  const keep = async (slot: number, content: string) => {
    const photo = await photoFrom(content);
    if (photo) put?.(slot, photo);
  };
  useHostEvent('fristVisitBase', ({ creambase, creamIdType }) => {
    // The host knows the sides of an ID card only.
    if (put) keep(isIdCard ? Number(creamIdType === '1') : asked.current, creambase);
  });
  const add = useSubmit(async (slot: number) => {
    const source = await askPhotoSource();
    if (!source) return;
    asked.current = slot;
    const request = {
      cardType: isIdCard ? (slot ? '1' : '0') : '2',
      cardName: isIdCard ? '' : name,
    } as const;
    const camera = platform === 'ios' && host.modules.IDCardCameraModule;
    if (source === 'album') {
      const [photo] = await getPhotos('album', 1, { quality: 0.8 });
      if (photo) put?.(slot, photo);
    } else if (camera) {
      const [photo] = (await camera.openCamera(request).catch(() => undefined)) ?? [];
      if (photo) await keep(slot, photo.base64);
    } else host.send('creamIdcard', request);
  });
  return (
    <View style={themed.slots}>
      {sidesOf(name, sides).map((side, slot) => {
        const photo = photos[slot];
        return (
          <View key={side} style={themed.slot}>
            <Pressable
              style={themed.frame}
              disabled={!photo && !put}
              onPress={() => (photo ? openPictures([photo]) : add(slot))}
              accessibilityRole="button"
              accessibilityLabel={photo ? `查看${side}` : `添加${side}`}
            >
              {photo ? (
                <Image source={{ uri: photo }} style={themed.photo} />
              ) : (
                <Camera size={28} color={ink} strokeWidth={1.6} />
              )}
            </Pressable>
            {photo && put && (
              <Pressable
                style={themed.remove}
                hitSlop={12}
                onPress={() => put(slot)}
                accessibilityRole="button"
                accessibilityLabel={`删除${side}`}
              >
                <X size={14} color="#FFFFFF" strokeWidth={2.5} />
              </Pressable>
            )}
            <Text style={themed.side}>{side}</Text>
          </View>
        );
      })}
    </View>
  );
}

const useSlotStyles = themedStyles(({ ink, tint }) => ({
  slots: { flexDirection: 'row', gap: 12 },
  slot: { flex: 1, maxWidth: 220, gap: 8 },
  frame: {
    aspectRatio: 1.58,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ink,
    backgroundColor: tint,
    overflow: 'hidden',
  },
  photo: { width: '100%', height: '100%' },
  remove: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: colors.second,
  },
  side: { fontSize: 14, lineHeight: 20, textAlign: 'center', color: colors.second },
}));
