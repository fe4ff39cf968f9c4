import BookOpen from 'lucide-react-native/icons/book-open';
import MapPin from 'lucide-react-native/icons/map-pin';
import ScanLine from 'lucide-react-native/icons/scan-line';
import Share2 from 'lucide-react-native/icons/share-2';
import Tags from 'lucide-react-native/icons/tags';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { matchesCode } from '../../trelliskit/rules/json';
import { type Icon, useBottomInset } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

const icons = {
  删除: Trash2,
  分类: Tags,
  分享: Share2,
  附近药店: MapPin,
  用药指导: BookOpen,
  查看影像: ScanLine,
} satisfies Record<string, Icon>;
export type DocumentAction = keyof typeof icons;

interface DocumentToolBarProps {
  onPress(action: DocumentAction): void;
  progreTitle?: string;
  /** The report shown above the toolbar. Omitted for documents that the user has uploaded. */
  reportModel?: { reportType?: string | number | null; imageFileIsExist?: string | number };
  specialDrugCount?: number;
}

/**
 * Returns the toolbar's actions for a document, starting with the rightmost button. Returns `undefined` for an unknown
 * report type.
 */
function actionsFor({
  reportModel: { reportType, imageFileIsExist } = {},
  specialDrugCount = 0,
}: Omit<DocumentToolBarProps, 'onPress'>): DocumentAction[] | undefined {
  if (reportType === undefined || reportType === null) return ['删除', '分类'];
  if (matchesCode(reportType, '5'))
    return specialDrugCount > 0 ? ['分享', '附近药店', '用药指导'] : ['分享', '附近药店'];
  if (matchesCode(reportType, '1', '6', '7', '-1', '0')) return ['分享'];
  if (matchesCode(reportType, '2', '4'))
    return matchesCode(imageFileIsExist, '1') ? ['分享', '查看影像'] : ['分享'];
}

/**
 * The toolbar below a document that the user has uploaded. It can also offer actions for a report, but no screen uses
 * them: the report viewer has a toolbar of its own, in reports/viewer/toolBar.
 */
export function DocumentToolBar({ onPress, progreTitle, ...documentInfo }: DocumentToolBarProps) {
  const bottomInset = useBottomInset();
  const actions = actionsFor(documentInfo);
  return (
    <View style={[styles.bar, { paddingBottom: bottomInset }]}>
      {actions?.map(action => {
        const IconComponent = icons[action];
        const color = action === '用药指导' ? colors.error : colors.secondaryText;
        return (
          <Pressable
            key={action}
            style={styles.button}
            onPress={() => onPress(action)}
            accessibilityRole="button"
            accessibilityLabel={action}
          >
            <IconComponent size={20} color={color} />
            <Text style={[styles.text, { color }]}>{action}</Text>
          </Pressable>
        );
      })}
      <Text style={styles.title}>{actions ? progreTitle : '目前不存在的情况'}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { minHeight: 56, flexDirection: 'row-reverse', paddingHorizontal: 8, backgroundColor: colors.card },
  button: { minWidth: 64, height: 56, alignItems: 'center', justifyContent: 'center', gap: 4 },
  text: { fontSize: 13, lineHeight: 17 },
  title: { flex: 1, alignSelf: 'center', paddingLeft: 8, fontSize: 14, color: colors.tertiaryText },
});
