import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Info from 'lucide-react-native/icons/info';
import { useState } from 'react';
import { Image, useWindowDimensions, View } from 'react-native';
import type { Fields } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Pager } from '../../trelliskit/views/pager';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { AutoHeightHtmlView } from '../../trelliskit/web/autoHeight';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { medicineOperations } from '../operations';
import { GuideSectionHeading } from './GuideSectionHeading';
import {
  type GuideSection,
  type GuideSectionId,
  hasMainSection,
  type PrescriptionDetails,
  type PrescriptionRow,
  parseUsage,
  prescriptionRowsOf,
  type Usage,
  videoUrlOf,
} from './usage';

interface MedicineUsageProps {
  /** The request fields: `drugCode`, `outpatientFlag`, `hospitalNo`, `patientId` and `reportNo`. */
  query: Fields;
  /** Prescription details passed by the previous screen. If set, they replace the details that this component loads. */
  prescriptionDetails?: PrescriptionDetails;
  /** The medicine's name, used if the prescription details don't contain one. */
  fallbackName?: string;
  /**
   * True to read the guide's sections from the response's `titles` list. False to read each section from a separate
   * field of the response.
   */
  hasSectionList: boolean;
  hiddenSectionId?: GuideSectionId;
  /** Opens the guide's HTML section in full. This component shows only a preview of that section. */
  onOpenGuide(html: string): void;
}

/** Shows how to take a medicine: pictures, dosage and timing, and the hospital's guide. */
export function MedicineUsage({
  query,
  prescriptionDetails,
  fallbackName = '',
  hasSectionList,
  hiddenSectionId,
  onOpenGuide,
}: MedicineUsageProps) {
  const { service, launchText, call } = useService();
  const usage = useLoad(
    () =>
      call(
        medicineOperations.UsageInfo,
        { appCode: launchText('app'), ...query },
        { parse: raw => parseUsage(raw, hasSectionList) },
      ),
    [],
  );
  const { data: loadedUsage } = usage;
  const displayedDetails = prescriptionDetails ?? loadedUsage;
  return (
    <ScrollPage>
      {!!loadedUsage?.pictures.length && <Pictures {...loadedUsage} />}
      {displayedDetails && (
        <PrescriptionCard
          details={{ ...displayedDetails, drugName: displayedDetails.drugName || fallbackName }}
          isFromPreviousScreen={!!prescriptionDetails}
        />
      )}
      <Loaded load={usage}>
        {({ guide, videoFileName }) => (
          <Guide
            sections={guide.filter(({ id, text }) => text && id !== hiddenSectionId)}
            heading={guide[0]?.heading}
            videoUrl={videoUrlOf(service, videoFileName)}
            onOpenGuide={onOpenGuide}
          />
        )}
      </Loaded>
    </ScrollPage>
  );
}

/** Shows pictures of the package and the unwrapped tablets, to help the patient recognise the medicine. */
function Pictures({ pictures, updateDate }: Pick<Usage, 'pictures' | 'updateDate'>) {
  const [selectedPage, setSelectedPage] = useState(0);
  const [failedPictures, setFailedPictures] = useState<readonly string[]>([]);
  const { width } = useWindowDimensions();
  const themed = useUsageStyles();
  const height = (width * 7) / 15;
  const visiblePictures = pictures.filter(picture => !failedPictures.includes(picture));
  const page = Math.min(selectedPage, visiblePictures.length - 1);
  if (!visiblePictures.length) return undefined;
  return (
    <View style={themed.pictures}>
      <View style={{ height }}>
        <Pager page={page} onPageChange={setSelectedPage}>
          {visiblePictures.map((picture, index) => (
            <Image
              // biome-ignore lint/suspicious/noArrayIndexKey: the pictures have no IDs, and a URL may appear twice
              key={index}
              source={{ uri: picture }}
              style={{ width, height }}
              resizeMode="contain"
              onError={() => setFailedPictures(previous => [...previous, picture])}
              accessibilityLabel={`药品图片${index + 1}`}
            />
          ))}
        </Pager>
        <View style={themed.badge}>
          <Text style={themed.badgeText}>{`${page + 1}/${visiblePictures.length}`}</Text>
        </View>
      </View>
      {!!updateDate && <Text style={themed.pictureNote}>{`注：药品包装及裸片已于${updateDate}更新`}</Text>}
    </View>
  );
}

function PrescriptionCard({
  details,
  isFromPreviousScreen,
}: {
  details: PrescriptionDetails;
  isFromPreviousScreen: boolean;
}) {
  const themed = useUsageStyles();
  const { medicineRows, dosageRows } = prescriptionRowsOf(details);
  const rowCount = medicineRows.length + dosageRows.length;
  // With details from the previous screen, the tips appear only if one of the five rows is missing. With details that
  // this screen has loaded, the tips appear if there is at least one row.
  const showsTips = isFromPreviousScreen ? rowCount < 5 : rowCount > 0;
  const tips = showsTips ? details.tips : '';
  if (!rowCount && !tips) return undefined;
  const renderRow = ([label, value]: PrescriptionRow, style: object) => (
    <View key={label} style={themed.row}>
      <Text style={themed.label}>{label}</Text>
      <Text style={[themed.value, style]}>{value}</Text>
    </View>
  );
  return (
    <Card style={themed.prescription}>
      {medicineRows.map((row, index) => renderRow(row, index ? themed.regularValue : themed.firstValue))}
      {dosageRows.length > 0 && (
        <View style={themed.dosageRows}>{dosageRows.map(row => renderRow(row, themed.dosageValue))}</View>
      )}
      {!!tips && (
        <View style={themed.tips}>
          <Info size={17} color={colors.warning} />
          <Text style={themed.tipsText}>{tips}</Text>
        </View>
      )}
    </Card>
  );
}

interface GuideProps {
  /** The guide's non-empty sections. */
  sections: readonly GuideSection[];
  /** The heading above the video and the guide's HTML section. */
  heading?: string;
  videoUrl?: string;
  onOpenGuide(html: string): void;
}

function Guide({ sections, heading = '', videoUrl, onOpenGuide }: GuideProps) {
  const themed = useUsageStyles();
  if (!hasMainSection(sections)) {
    return (
      <Card>
        <Text style={themed.leafletHint}>请参考药品说明书合理用药</Text>
      </Card>
    );
  }
  const html = sections.find(({ id }) => id === 'drugGuid')?.text;
  return (
    <Card style={themed.guide}>
      {(!!html || !!videoUrl) && (
        <View style={themed.section}>
          <GuideSectionHeading text={heading}>
            {!!html && (
              <Pressable
                style={themed.showAllButton}
                hitSlop={10}
                onPress={() => onOpenGuide(html)}
                accessibilityRole="button"
              >
                <Text style={themed.showAllText}>查看全部</Text>
                <ChevronRight size={18} color={colors.secondaryText} />
              </Pressable>
            )}
          </GuideSectionHeading>
          {!!videoUrl && (
            <View style={themed.video}>
              <HtmlView url={videoUrl} javaScriptEnabled label="用药视频" />
            </View>
          )}
          {!!html && <AutoHeightHtmlView htmlString={html} maxLines={3} />}
        </View>
      )}
      {sections
        .filter(({ id }) => id !== 'drugGuid')
        .map(section => (
          <GuideSectionView key={section.id} {...section} />
        ))}
    </Card>
  );
}

function GuideSectionView({ heading, text }: GuideSection) {
  const themed = useUsageStyles();
  return (
    <View style={themed.section}>
      <GuideSectionHeading text={heading} />
      <Text style={themed.text}>{text}</Text>
    </View>
  );
}

const useUsageStyles = themedStyles(({ primary, tint }) => ({
  pictures: { marginTop: -16, marginHorizontal: -16 },
  badge: {
    position: 'absolute',
    right: 12,
    bottom: 10,
    borderRadius: 12,
    paddingHorizontal: 10,
    backgroundColor: 'rgba(0, 0, 0, 0.65)',
  },
  badgeText: { fontSize: 13, lineHeight: 24, color: '#FFFFFF' },
  pictureNote: {
    paddingTop: 10,
    paddingHorizontal: 16,
    fontSize: 13,
    lineHeight: 18,
    color: colors.tertiaryText,
  },
  prescription: { paddingHorizontal: 8, gap: 6 },
  row: { flexDirection: 'row' },
  label: { width: 100, fontSize: 15, lineHeight: 26, color: colors.secondaryText },
  value: { flex: 1, lineHeight: 26 },
  firstValue: { fontSize: 18, fontWeight: '600' },
  regularValue: { fontSize: 16 },
  dosageRows: {
    marginVertical: 6,
    paddingVertical: 10,
    paddingRight: 8,
    gap: 6,
    borderRadius: 8,
    backgroundColor: tint,
  },
  dosageValue: { fontSize: 18, fontWeight: '600', color: primary },
  tips: { flexDirection: 'row', gap: 8, paddingHorizontal: 8 },
  tipsText: { flex: 1, fontSize: 14, lineHeight: 22, color: colors.secondaryText },
  leafletHint: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.secondaryText },
  guide: { gap: 18 },
  section: { gap: 8 },
  showAllButton: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  showAllText: { fontSize: 15, color: colors.secondaryText },
  video: { aspectRatio: 240 / 170, borderRadius: 8, overflow: 'hidden' },
  text: { fontSize: 15, lineHeight: 24 },
}));
