import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ShieldAlert from 'lucide-react-native/icons/shield-alert';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import ShieldOff from 'lucide-react-native/icons/shield-off';
import { StyleSheet, View } from 'react-native';
import { maskedNumber } from '../../../trelliskit/rules/text';
import { lazyComponent } from '../../../trelliskit/screens/lazy';
import { type Service, useService } from '../../../trelliskit/service';
import { Button, Card, Tag, useTagColors } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';
import {
  canBeVerified,
  hasDefaultPatient,
  memberTitle,
  sharesRecords,
  showsInsuranceVoucher,
} from '../../rules';
import { documentsOf, isHolder, isVerified, type MemberInfo } from '../member';

const InsuranceVoucherEntry = lazyComponent(
  async () => (await import('./InsuranceVoucherEntry')).InsuranceVoucherEntry,
);

interface MemberRowProps {
  member: MemberInfo;
  /**
   * Called when the user selects this member. Set when the host has asked the user to choose a member. Selection is
   * disabled for a member without a hospital card.
   */
  select?(): void;
  /**
   * True when the host opened the list so that the user can verify a member's identity by face recognition. The
   * verification button is then the primary button.
   */
  verifying?: boolean;
  openDetail?(): void;
  bindCard?(): void;
  verify(): void;
  share(): void;
}

/** Shows a member with their ID documents and action buttons. */
export function MemberRow({ member, select, ...steps }: MemberRowProps) {
  const service = useService();
  const selectable = member.bindCardFlag === '1';
  return (
    <Card>
      {hasBadge(service, member) && <VerifiedBadge member={member} />}
      {select ? (
        <Pressable
          style={styles.choice}
          onPress={select}
          disabled={!selectable}
          accessibilityRole="button"
          hitSlop={16}
        >
          <View style={[styles.person, !selectable && styles.grey]}>
            <Person member={member} selecting />
          </View>
          {selectable && <ChevronRight size={20} color={colors.arrow} />}
        </Pressable>
      ) : (
        <Person member={member} />
      )}
      {select && !selectable && <Text style={styles.warning}>该患者未绑卡，不可选</Text>}
      {showsInsuranceVoucher() && <InsuranceVoucherEntry member={member} />}
      <Steps member={member} select={select} {...steps} />
    </Card>
  );
}

const isUnbound = ({ bindCardFlag }: MemberInfo) => bindCardFlag === '0';
const hasBadge = (service: Service, member: MemberInfo) =>
  canBeVerified(service, member) && !isUnbound(member);

function Person({ member, selecting }: { member: MemberInfo; selecting?: boolean }) {
  const service = useService();
  const { name, relationship, bindCardCount = '', isDefault, patientSn } = member;
  return (
    <>
      <View
        style={[styles.names, hasBadge(service, member) && (selecting ? styles.closer : styles.besideBadge)]}
      >
        <Text style={styles.name}>{name}</Text>
        {!!relationship && (
          <Tag text={isHolder(member) ? '本人' : relationship} color={isHolder(member) ? 'blue' : 'purple'} />
        )}
        {isUnbound(member) ? (
          <Tag text="未绑卡" />
        ) : (
          <Tag text={bindCardCount ? `${bindCardCount}张卡` : '已绑卡'} color="green" />
        )}
        {hasDefaultPatient(service) && isDefault === '1' && <Tag text="默认" color="theme" />}
      </View>
      {!!patientSn &&
        documentsOf(member).map(({ idType, idTypeName, idNo }) => (
          <View key={`${idType}${idNo}`} style={styles.document}>
            <Text style={styles.documentText}>{idTypeName?.trim()}</Text>
            <Text style={styles.documentText}>{maskedNumber(idNo)}</Text>
          </View>
        ))}
      {sharesRecords(service) && isUnbound(member) && !selecting && (
        <Text style={styles.warning}>需要绑定医疗卡后才能进行病历授权</Text>
      )}
    </>
  );
}

/** Shows the row's action buttons. "Bind card" (绑卡) is styled as the primary button only if the member has no card. */
function Steps({ member, select, verifying, openDetail, bindCard, verify, share }: MemberRowProps) {
  const service = useService();
  const unbound = isUnbound(member);
  const shares = sharesRecords(service) && !unbound;
  // If `verifying` is set, an expired verification counts as unverified, so the row shows the verification button.
  // Otherwise, the user renews an expired verification on the member's detail page.
  const verified = verifying ? isVerified(member) : member.identityStatus === '1';
  const unverified = canBeVerified(service, member) && !verified;
  const tight = !!openDetail && unverified && shares;
  if (!bindCard && !unverified && !openDetail && !shares) return null;
  return (
    <View style={styles.buttons}>
      {!unbound && bindCard && <Button text="绑卡" onPress={bindCard} compact={tight} />}
      {unverified && !verifying && <Button text="实人认证" onPress={verify} compact={tight} />}
      {openDetail && <Button text={`${memberTitle(service)}详情`} onPress={openDetail} compact={tight} />}
      {shares && (
        <Button
          text="管理授权"
          kind={select || verifying ? 'plain' : 'chosen'}
          onPress={share}
          compact={tight}
        />
      )}
      {unverified && verifying && <Button text="实人认证" kind="main" onPress={verify} />}
      {unbound && bindCard && <Button text="绑卡" kind="main" onPress={bindCard} />}
    </View>
  );
}

const badges = {
  verified: { text: '已认证', icon: ShieldCheck, color: 'theme' },
  unverified: { text: '未认证', icon: ShieldAlert, color: 'grey' },
  lapsed: { text: '认证已失效', icon: ShieldOff, color: 'orange' },
} as const;

function VerifiedBadge({ member }: { member: MemberInfo }) {
  const state =
    member.authoritySwitch !== '1' ? 'lapsed' : member.identityStatus === '1' ? 'verified' : 'unverified';
  const { text, icon: Icon, color } = badges[state];
  const [ground, message] = useTagColors(color);
  return (
    <View style={[styles.badge, { backgroundColor: ground }]}>
      <Icon size={14} color={message} />
      <Text style={[styles.badgeText, { color: message }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  person: { flex: 1 },
  grey: { opacity: 0.5 },
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginBottom: 4 },
  // The right padding keeps the name clear of the badge in the card's corner.
  besideBadge: { paddingRight: 84 },
  // Replaces `besideBadge` in a selectable row. The row's arrow already narrows the name, so less padding is needed.
  closer: { paddingRight: 56 },
  name: { fontSize: 18, fontWeight: '600', flexShrink: 1 },
  document: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingVertical: 3 },
  documentText: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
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
