import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ShieldAlert from 'lucide-react-native/icons/shield-alert';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import ShieldOff from 'lucide-react-native/icons/shield-off';
import { StyleSheet, View } from 'react-native';
import { maskIdNumber } from '../../../trelliskit/rules/text';
import { lazyComponent } from '../../../trelliskit/screens/lazy';
import { type Service, useService } from '../../../trelliskit/service';
import { Button, Card, Tag, useTagColors } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';
import {
  canBeVerified,
  canShareRecords,
  memberTerm,
  showsInsuranceVoucher,
  supportsDefaultPatient,
} from '../../rules';
import { idDocumentsOf, isAccountHolder, type MemberInfo } from '../member';

const InsuranceVoucherEntry = lazyComponent(
  async () => (await import('./InsuranceVoucherEntry')).InsuranceVoucherEntry,
);

interface MemberRowProps {
  member: MemberInfo;
  /**
   * Called when the user selects this member. Set when the host has asked the user to choose a member. Selection is
   * disabled for a member without a hospital card.
   */
  onSelect?(): void;
  /**
   * True when the host opened the list so that the user can verify a member's identity by face recognition. The
   * verification button is then the primary button.
   */
  isForVerification?: boolean;
  onOpenDetail?(): void;
  onBindCard?(): void;
  onVerify(): void;
  onShare(): void;
}

/** Shows a member with their ID documents and action buttons. */
export function MemberRow({ member, onSelect, ...actionProps }: MemberRowProps) {
  const service = useService();
  const isSelectable = member.bindCardFlag === '1';
  return (
    <Card>
      {hasBadge(service, member) && <VerificationBadge member={member} />}
      {onSelect ? (
        <Pressable
          style={styles.selectableRow}
          onPress={onSelect}
          disabled={!isSelectable}
          accessibilityRole="button"
          hitSlop={16}
        >
          <View style={[styles.summary, !isSelectable && styles.disabled]}>
            <MemberSummary member={member} isForSelection />
          </View>
          {isSelectable && <ChevronRight size={20} color={colors.arrow} />}
        </Pressable>
      ) : (
        <MemberSummary member={member} />
      )}
      {onSelect && !isSelectable && <Text style={styles.warning}>该患者未绑卡，不可选</Text>}
      {showsInsuranceVoucher() && <InsuranceVoucherEntry member={member} />}
      <ActionButtons member={member} onSelect={onSelect} {...actionProps} />
    </Card>
  );
}

const hasNoCard = ({ bindCardFlag }: MemberInfo) => bindCardFlag === '0';
const hasBadge = (service: Service, member: MemberInfo) =>
  canBeVerified(service, member) && !hasNoCard(member);

function MemberSummary({ member, isForSelection }: { member: MemberInfo; isForSelection?: boolean }) {
  const service = useService();
  const { name, relationship, bindCardCount = '', isDefault, patientSn } = member;
  const badgePadding = isForSelection ? styles.besideBadgeAndArrow : styles.besideBadge;
  return (
    <>
      <View style={[styles.nameRow, hasBadge(service, member) && badgePadding]}>
        <Text style={styles.name}>{name}</Text>
        {!!relationship && (
          <Tag
            text={isAccountHolder(member) ? '本人' : relationship}
            color={isAccountHolder(member) ? 'blue' : 'purple'}
          />
        )}
        {hasNoCard(member) ? (
          <Tag text="未绑卡" />
        ) : (
          <Tag text={bindCardCount ? `${bindCardCount}张卡` : '已绑卡'} color="green" />
        )}
        {supportsDefaultPatient(service) && isDefault === '1' && <Tag text="默认" color="theme" />}
      </View>
      {!!patientSn &&
        idDocumentsOf(member).map(({ idType, idTypeName, idNo }) => (
          <View key={`${idType}${idNo}`} style={styles.document}>
            <Text style={[styles.documentText, styles.documentType]}>{idTypeName?.trim()}</Text>
            <Text style={styles.documentText}>{maskIdNumber(idNo)}</Text>
          </View>
        ))}
      {canShareRecords(service) && hasNoCard(member) && !isForSelection && (
        <Text style={styles.warning}>需要绑定医疗卡后才能进行病历授权</Text>
      )}
    </>
  );
}

/** Shows the row's action buttons. "Bind card" (绑卡) is styled as the primary button only if the member has no card. */
function ActionButtons({
  member,
  onSelect,
  isForVerification,
  onOpenDetail,
  onBindCard,
  onVerify,
  onShare,
}: MemberRowProps) {
  const service = useService();
  const isWithoutCard = hasNoCard(member);
  const canShare = canShareRecords(service) && !isWithoutCard;
  // The user renews an expired verification on the member's detail page.
  const needsVerification = canBeVerified(service, member) && member.identityStatus !== '1';
  const isCompact = !!onOpenDetail && needsVerification && canShare;
  if (!onBindCard && !needsVerification && !onOpenDetail && !canShare) return null;
  return (
    <View style={styles.buttons}>
      {!isWithoutCard && onBindCard && <Button text="绑卡" onPress={onBindCard} compact={isCompact} />}
      {needsVerification && !isForVerification && (
        <Button text="实人认证" onPress={onVerify} compact={isCompact} />
      )}
      {onOpenDetail && (
        <Button text={`${memberTerm(service)}详情`} onPress={onOpenDetail} compact={isCompact} />
      )}
      {canShare && (
        <Button
          text="管理授权"
          kind={onSelect || isForVerification ? 'plain' : 'outlined'}
          onPress={onShare}
          compact={isCompact}
        />
      )}
      {needsVerification && isForVerification && <Button text="实人认证" kind="main" onPress={onVerify} />}
      {isWithoutCard && onBindCard && <Button text="绑卡" kind="main" onPress={onBindCard} />}
    </View>
  );
}

const badges = {
  verified: { text: '已认证', icon: ShieldCheck, color: 'theme' },
  unverified: { text: '未认证', icon: ShieldAlert, color: 'grey' },
  expired: { text: '认证已失效', icon: ShieldOff, color: 'orange' },
} as const;

function badgeOf({ authoritySwitch, identityStatus }: MemberInfo) {
  if (authoritySwitch !== '1') return badges.expired;
  return identityStatus === '1' ? badges.verified : badges.unverified;
}

function VerificationBadge({ member }: { member: MemberInfo }) {
  const { text, icon: Icon, color } = badgeOf(member);
  const [background, textColor] = useTagColors(color);
  return (
    <View style={[styles.badge, { backgroundColor: background }]}>
      <Icon size={14} color={textColor} />
      <Text style={[styles.badgeText, { color: textColor }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  selectableRow: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  summary: { flex: 1 },
  disabled: { opacity: 0.5 },
  nameRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginBottom: 4 },
  // The right padding keeps the name clear of the badge in the card's corner.
  besideBadge: { paddingRight: 84 },
  // Replaces `besideBadge` in a selectable row. The row's arrow already narrows the name, so less padding is needed.
  besideBadgeAndArrow: { paddingRight: 56 },
  name: { fontSize: 18, fontWeight: '600', flexShrink: 1 },
  document: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingVertical: 3 },
  documentText: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  documentType: { flexShrink: 1 },
  warning: { marginTop: 4, fontSize: 14, lineHeight: 20, color: colors.warning },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: 8,
    marginTop: 12,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderTopRightRadius: 12,
    borderBottomLeftRadius: 12,
  },
  badgeText: { fontSize: 13 },
});
