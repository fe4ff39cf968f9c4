import Aperture from 'lucide-react-native/icons/aperture';
import Mail from 'lucide-react-native/icons/mail';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import MessagesSquare from 'lucide-react-native/icons/messages-square';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Service } from '../../../trelliskit/service';
import { Button } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';

const shareChannels = [
  { label: '微信', sharePlat: 'wechat', icon: MessagesSquare, color: '#1B9E4B' },
  { label: '朋友圈', sharePlat: 'wechatCircle', icon: Aperture, color: '#1B9E4B' },
  { label: 'QQ', sharePlat: 'QQ', icon: MessageCircle, color: '#1D5FBF' },
  { label: '邮件', sharePlat: 'mail', icon: Mail, color: '#B45309' },
] as const;

type ShareChannel = (typeof shareChannels)[number]['sharePlat'];

/**
 * Asks the user to choose a channel for sharing a report. Resolves with the host's name for the channel (`sharePlat`),
 * or `undefined` if the user cancels.
 */
export const pickShareChannel = ({ showSheet }: Service) =>
  showSheet<ShareChannel>(close => <ShareSheet onClose={close} />);

function ShareSheet({ onClose }: { onClose(sharePlat?: ShareChannel): void }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.panel, { paddingBottom: 16 + bottom }]}>
      <Text style={styles.title}>分享至</Text>
      <View style={styles.channels}>
        {shareChannels.map(({ label, sharePlat, icon: Icon, color }) => (
          <Pressable
            key={label}
            style={styles.channel}
            onPress={() => onClose(sharePlat)}
            accessibilityRole="button"
          >
            <View style={styles.icon}>
              <Icon size={26} color={color} strokeWidth={1.7} />
            </View>
            <Text style={styles.label}>{label}</Text>
          </Pressable>
        ))}
      </View>
      <Text style={styles.note}>分享有效期为90天，过期后其他人将无法查看</Text>
      <Button text="取消" wide onPress={() => onClose()} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    paddingTop: 18,
    paddingHorizontal: 16,
    gap: 16,
    backgroundColor: colors.card,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
  },
  title: { fontSize: 17, fontWeight: '600', textAlign: 'center' },
  channels: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12 },
  channel: { width: '33.33%', alignItems: 'center', gap: 6, paddingVertical: 4 },
  icon: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.page,
  },
  label: { fontSize: 14 },
  note: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText, textAlign: 'center' },
});
