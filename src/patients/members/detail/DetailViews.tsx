import SquarePen from 'lucide-react-native/icons/square-pen';
import Trash from 'lucide-react-native/icons/trash-2';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { sexText } from '../../../trelliskit/rules/person';
import { mask, maskIdNumber } from '../../../trelliskit/rules/text';
import { useService } from '../../../trelliskit/service';
import { Button, Card, Notice } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../../trelliskit/views/theme';
import { canBeVerified, showsWholeCardNumbers } from '../../rules';
import { idDocumentsOf, isVerified, type MemberInfo } from '../member';
import type { BoundCard } from './detailRecord';

/**
 * A banner that prompts for a face check. The banner is hidden if the member is already verified or can't be verified.
 */
export function VerifyBanner({ member, onVerify }: { member: MemberInfo; onVerify(): void }) {
  const service = useService();
  if (!canBeVerified(service, member) || isVerified(member)) return null;
  const text = member.authoritySwitch === '1' ? '成员还未进行实人认证' : '成员认证失效，重新认证';
  return (
    <Notice>
      <View style={styles.banner}>
        <Text style={styles.bannerText}>{text}</Text>
        <Button text="立即认证" kind="main" onPress={onVerify} />
      </View>
    </Notice>
  );
}

interface IdentityPanelProps {
  member: MemberInfo;
  /** The number of bound cards, if known. */
  cardCount?: number;
  children: ReactNode;
}

export function IdentityPanel({ member, cardCount, children }: IdentityPanelProps) {
  const themed = usePanelStyles();
  const sex = sexText(member.sex);
  const tags = [
    member.relationship,
    cardCount !== undefined && (cardCount ? `${cardCount}张卡` : '未绑卡'),
    isVerified(member) && '已认证',
  ].filter(Boolean);
  return (
    <View style={themed.frame}>
      <View style={themed.card}>
        <View style={themed.nameRow}>
          <Text style={themed.name}>{member.name}</Text>
          {!!sex && <Text style={themed.tag}>{sex}</Text>}
        </View>
        {!!member.patientSn &&
          idDocumentsOf(member).map(({ idType, idTypeName, idNo }) => (
            <View key={`${idType}${idNo}`} style={themed.document}>
              <Text style={[themed.documentText, themed.documentType]}>{idTypeName?.trim()}</Text>
              <Text style={themed.documentText}>{maskIdNumber(idNo)}</Text>
            </View>
          ))}
        <View style={themed.tags}>
          {tags.map(tag => (
            <Text key={String(tag)} style={themed.tag}>
              {tag}
            </Text>
          ))}
        </View>
      </View>
      {children}
    </View>
  );
}

export function EditButton({ onPress }: { onPress(): void }) {
  const { primary } = usePalette();
  return (
    <Pressable style={styles.editButton} onPress={onPress} accessibilityRole="button">
      <SquarePen size={18} color={primary} />
      <Text style={{ color: primary }}>查看/修改</Text>
    </Pressable>
  );
}

export function BoundCardRow({ card, onDelete }: { card: BoundCard; onDelete(): void }) {
  const service = useService();
  const themed = usePanelStyles();
  const cardNo = showsWholeCardNumbers(service) ? card.cardNo : mask(card.cardNo, 3, 6);
  return (
    <Card style={styles.row}>
      <View style={styles.texts}>
        <Text style={themed.hospitalTag}>{card.hospitalName}</Text>
        <View style={styles.cardNameAndNumber}>
          <Text style={styles.cardName}>{card.cardName}</Text>
          <Text style={styles.cardNo}>{cardNo}</Text>
        </View>
      </View>
      <Pressable
        style={styles.deleteButton}
        onPress={onDelete}
        accessibilityRole="button"
        accessibilityLabel={`删除${card.cardName}`}
      >
        <Trash size={20} color={colors.tertiaryText} />
      </Pressable>
    </Card>
  );
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  bannerText: { flex: 1, lineHeight: 22 },
  editButton: {
    minHeight: 48,
    flexDirection: 'row',
    gap: 6,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 4 },
  texts: { flex: 1, gap: 10, alignItems: 'flex-start' },
  cardNameAndNumber: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10 },
  cardName: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  cardNo: { fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  deleteButton: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});

// The identity panel has the background colour `primary`, because white text is readable on it even if the edition's
// main colour is light.
const usePanelStyles = themedStyles(({ primary }) => ({
  frame: { borderRadius: 12, overflow: 'hidden' },
  card: { padding: 16, gap: 6, backgroundColor: primary },
  nameRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginBottom: 4 },
  name: { flexShrink: 1, fontSize: 20, lineHeight: 28, fontWeight: '600', color: '#FFFFFF' },
  document: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  documentText: { lineHeight: 22, color: '#FFFFFF' },
  documentType: { flexShrink: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
  tag: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    fontSize: 13,
    lineHeight: 18,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.2)',
    overflow: 'hidden',
  },
  hospitalTag: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: primary,
    fontSize: 13,
    lineHeight: 18,
    color: primary,
  },
}));
