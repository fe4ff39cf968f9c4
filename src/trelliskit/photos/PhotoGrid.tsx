import Camera from 'lucide-react-native/icons/camera';
import Plus from 'lucide-react-native/icons/plus';
import X from 'lucide-react-native/icons/x';
import { Image, StyleSheet, View } from 'react-native';
import { memoWithLatestCallbacks } from '../views/memoWithLatestCallbacks';
import { Pressable } from '../views/pressable';
import { colors, usePalette } from '../views/theme';

interface PhotoGridProps {
  photos: readonly string[];
  /** Opens the photo at this index full screen. */
  onOpen?(index: number): void;
  onRemove?(photo: string): void;
  /**
   * Called when the user presses the "add" tile. Also set `max`, the maximum number of photos: the tile is shown while
   * there is room for more photos.
   */
  onAdd?(): void;
  max?: number;
  isAddTileFirst?: boolean;
  /** The side length of a tile. Tiles shrink on a narrow screen, so that three fit in a row. */
  tileSize?: number;
}

/**
 * A grid of photo tiles. The grid is read-only if `onAdd` and `onRemove` are omitted. For an editable grid, pass the
 * result of `usePhotos` as props: `<PhotoGrid {...photos} />`.
 */
export const PhotoGrid = memoWithLatestCallbacks(
  ({ photos, onOpen, onRemove, onAdd, max = 0, isAddTileFirst, tileSize = 90 }: PhotoGridProps) => {
    const { primary, tint } = usePalette();
    const tileStyle = [styles.tile, { width: tileSize }];
    const addTile = onAdd && photos.length < max && (
      <Pressable
        style={[
          tileStyle,
          styles.addTile,
          isAddTileFirst && { borderColor: `${primary}80`, backgroundColor: tint },
        ]}
        onPress={onAdd}
        accessibilityRole="button"
        accessibilityLabel="添加图片"
      >
        {isAddTileFirst ? (
          <Plus size={26} color={primary} strokeWidth={1.8} />
        ) : (
          <Camera size={24} color={colors.secondaryText} strokeWidth={1.8} />
        )}
      </Pressable>
    );
    return (
      <View style={styles.grid}>
        {isAddTileFirst && addTile}
        {photos.map((photo, index) => (
          <View key={photo} style={tileStyle}>
            <Pressable
              style={styles.photo}
              onPress={() => onOpen?.(index)}
              disabled={!onOpen}
              accessibilityRole={onOpen ? 'button' : 'image'}
              accessibilityLabel={`图片${index + 1}`}
            >
              <Image source={{ uri: photo }} style={styles.photo} />
            </Pressable>
            {onRemove && (
              <Pressable
                style={styles.removeButton}
                hitSlop={10}
                onPress={() => onRemove(photo)}
                accessibilityRole="button"
                accessibilityLabel={`删除图片${index + 1}`}
              >
                <X size={14} color="#FFFFFF" strokeWidth={2.5} />
              </Pressable>
            )}
          </View>
        ))}
        {!isAddTileFirst && addTile}
      </View>
    );
  },
);

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tile: { maxWidth: '29%', aspectRatio: 1, borderRadius: 8 },
  photo: { width: '100%', height: '100%', borderRadius: 8, backgroundColor: colors.page },
  addTile: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  removeButton: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryText,
  },
});
