import Camera from 'lucide-react-native/icons/camera';
import Plus from 'lucide-react-native/icons/plus';
import { Image, View } from 'react-native';
import { Card } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import { documentKeyOf, type EmrDocument, isNewPhoto, unclassifiedChoice } from '../record';
import { DocumentThumbnail } from './DocumentThumbnail';
import type { DocumentEditor } from './useDocuments';

/**
 * Shows a button for adding a photo, followed by a tile for each of the record's documents. Each tile is labelled with
 * the document's subtype (`reportClass`), such as CT.
 */
export function DocumentGrid({ documents, addPhoto, openDocument }: DocumentEditor) {
  const themed = useGridStyles();
  const { primary } = usePalette();
  if (!documents.length)
    return (
      <Card style={themed.grid}>
        <Pressable
          style={[themed.addButton, themed.firstAddButton]}
          onPress={addPhoto}
          accessibilityRole="button"
        >
          <Camera size={28} color={primary} strokeWidth={1.8} />
          <Text style={themed.firstAddButtonText}>拍下病历或报告</Text>
        </Pressable>
      </Card>
    );
  return (
    <Card style={themed.grid}>
      <Pressable
        style={[themed.addButton, themed.tile]}
        onPress={addPhoto}
        accessibilityRole="button"
        accessibilityLabel="添加图片"
      >
        <Plus size={32} color={colors.tertiaryText} strokeWidth={1.6} />
      </Pressable>
      {documents.map((document, index) => (
        <DocumentTile
          key={documentKeyOf(document)}
          document={document}
          label={`图片${index + 1}`}
          onPress={() => openDocument(document)}
        />
      ))}
    </Card>
  );
}

interface DocumentTileProps {
  document: EmrDocument;
  label: string;
  onPress(): void;
}

function DocumentTile({ document, label, onPress }: DocumentTileProps) {
  const themed = useGridStyles();
  const reportClass = document.reportClass || unclassifiedChoice.reportClass;
  const isClassified = reportClass !== unclassifiedChoice.reportClass;
  return (
    <Pressable
      style={themed.tile}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`${label} ${reportClass}`}
    >
      <Text style={[themed.label, isClassified && themed.classifiedLabel]} numberOfLines={1}>
        {reportClass}
      </Text>
      {isNewPhoto(document) ? (
        <Image source={{ uri: document.photo }} style={themed.picture} />
      ) : (
        <View style={themed.picture}>
          <DocumentThumbnail type={document.reportType} />
        </View>
      )}
    </Pressable>
  );
}

const useGridStyles = themedStyles(({ primary, tint }) => ({
  grid: { padding: 12, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: { width: '31.6%', aspectRatio: 1, borderRadius: 6, overflow: 'hidden' },
  addButton: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.border,
  },
  firstAddButton: {
    flex: 1,
    height: 96,
    gap: 6,
    borderRadius: 8,
    borderColor: primary,
    backgroundColor: tint,
  },
  firstAddButtonText: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: primary },
  label: {
    height: 24,
    fontSize: 13,
    lineHeight: 24,
    textAlign: 'center',
    color: '#FFFFFF',
    backgroundColor: '#5F646C',
  },
  classifiedLabel: { backgroundColor: primary },
  picture: { flex: 1, width: '100%' },
}));
