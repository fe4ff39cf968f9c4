import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import Download from 'lucide-react-native/icons/download';
import FileCheck from 'lucide-react-native/icons/file-check';
import Mail from 'lucide-react-native/icons/mail';
import { type ComponentType, useState } from 'react';
import { Keyboard, KeyboardAvoidingView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fileExists } from '../../../trelliskit/device/files';
import { type Service, useService } from '../../../trelliskit/service';
import { useMount, useSubmit } from '../../../trelliskit/service/hooks';
import { Button } from '../../../trelliskit/views';
import { Pressable, TouchCatcher } from '../../../trelliskit/views/pressable';
import { Text, TextInput } from '../../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../../trelliskit/views/theme';
import { canEmailPdf } from '../../rules';
import { downloadPdf, emailPdf, isEmailAddress, type LockedPdf, pdfPathOf } from '../pdf';

/**
 * Shows a bottom sheet for downloading a PDF. Some editions also offer to email the PDF. Resolves with the downloaded
 * file's path if the user chooses to open the file.
 */
export const showPdfSheet = ({ showSheet }: Service, pdf: LockedPdf) =>
  showSheet<string>(close => <PdfSheet pdf={pdf} onClose={close} />);

interface SheetProps {
  pdf: LockedPdf;
  onClose(filePath?: string): void;
}

function PdfSheet({ pdf, onClose }: SheetProps) {
  const [isMailFormOpen, setMailFormOpen] = useState(false);
  const { bottom } = useSafeAreaInsets();
  const themed = useSheetStyles();
  return (
    <KeyboardAvoidingView behavior="padding">
      <TouchCatcher
        style={[themed.panel, { paddingBottom: 20 + bottom }]}
        onPress={Keyboard.dismiss}
        accessible={false}
      >
        <View style={themed.bar}>
          {isMailFormOpen ? (
            <Pressable
              style={themed.barButton}
              onPress={() => setMailFormOpen(false)}
              accessibilityRole="button"
              accessibilityLabel="返回"
            >
              <ArrowLeft size={22} color={colors.secondaryText} />
            </Pressable>
          ) : (
            <View />
          )}
          <Pressable style={themed.barButton} onPress={() => onClose()} accessibilityRole="button">
            <Text style={themed.closeText}>关闭</Text>
          </Pressable>
        </View>
        {isMailFormOpen ? (
          <MailForm pdf={pdf} onBack={() => setMailFormOpen(false)} onSent={() => onClose()} />
        ) : (
          <DownloadOptions pdf={pdf} onRead={onClose} onMail={() => setMailFormOpen(true)} />
        )}
      </TouchCatcher>
    </KeyboardAvoidingView>
  );
}

interface DownloadOptionsProps {
  pdf: LockedPdf;
  onRead(filePath: string): void;
  onMail(): void;
}

function DownloadOptions({ pdf, onRead, onMail }: DownloadOptionsProps) {
  const { service, toast } = useService();
  const [isSaved, setIsSaved] = useState(false);
  const themed = useSheetStyles();
  const path = pdfPathOf(pdf);
  useMount(() => {
    fileExists(path).then(setIsSaved);
    return undefined;
  });
  const download = useSubmit(async () => {
    const result = await downloadPdf(service, pdf);
    toast(result.message);
    setIsSaved(result.isSaved);
  });
  return (
    <>
      <Text style={themed.note}>
        <Text style={themed.noteTitle}>注意：</Text>
        {'\n为了保护您的隐私，报告文件将以加密形式提供，'}
        <Text style={themed.passwordHint}>密码为身份证号码后6位</Text>
      </Text>
      <View style={themed.options}>
        {isSaved ? (
          <OptionButton icon={FileCheck} text="查看报告" onPress={() => onRead(path)} />
        ) : (
          <OptionButton icon={Download} text="下载到本手机" onPress={download} />
        )}
        {canEmailPdf(service) && <OptionButton icon={Mail} text="发送到邮箱" onPress={onMail} />}
      </View>
    </>
  );
}

interface OptionButtonProps {
  icon: ComponentType<{ size: number; color: string; strokeWidth: number }>;
  text: string;
  onPress(): void;
}

function OptionButton({ icon: Icon, text, onPress }: OptionButtonProps) {
  const themed = useSheetStyles();
  return (
    <Pressable style={themed.option} onPress={onPress} accessibilityRole="button">
      <View style={themed.icon}>
        <Icon size={26} color={usePalette().primary} strokeWidth={1.7} />
      </View>
      <Text style={themed.optionText}>{text}</Text>
    </Pressable>
  );
}

interface MailFormProps {
  pdf: LockedPdf;
  onBack(): void;
  onSent(): void;
}

function MailForm({ pdf, onBack, onSent }: MailFormProps) {
  const { service, toast } = useService();
  const [email, setEmail] = useState('');
  const themed = useSheetStyles();
  const send = useSubmit(async () => {
    if (!email.trim()) return toast('请输入邮箱');
    if (!isEmailAddress(email)) return toast('邮箱格式错误');
    const result = await emailPdf(service, pdf, email);
    toast(result.message);
    if (result.isSent) onSent();
  });
  return (
    <View style={themed.form}>
      <TextInput
        style={themed.input}
        value={email}
        onChangeText={setEmail}
        placeholder="请输入邮箱"
        accessibilityLabel="邮箱"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        clearButtonMode="while-editing"
      />
      <View style={themed.buttons}>
        <View style={themed.halfWidth}>
          <Button text="取消" wide onPress={onBack} />
        </View>
        <View style={themed.halfWidth}>
          <Button text="发送" kind="main" wide onPress={send} />
        </View>
      </View>
    </View>
  );
}

const useSheetStyles = themedStyles(({ primary, tint }) => ({
  panel: { backgroundColor: colors.card, borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  bar: { height: 50, flexDirection: 'row', justifyContent: 'space-between' },
  barButton: { height: 50, paddingHorizontal: 20, justifyContent: 'center' },
  closeText: { fontSize: 16, color: colors.tertiaryText },
  note: { paddingHorizontal: 20, fontSize: 15, lineHeight: 25, color: colors.secondaryText },
  noteTitle: { color: primary },
  passwordHint: { fontWeight: 'bold', textDecorationLine: 'underline', color: primary },
  options: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: 24 },
  option: { minWidth: 110, alignItems: 'center', gap: 8 },
  icon: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tint,
  },
  optionText: { fontSize: 15 },
  form: { paddingHorizontal: 16, gap: 20 },
  input: {
    height: 48,
    paddingHorizontal: 14,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: colors.border,
    fontSize: 16,
  },
  buttons: { flexDirection: 'row', gap: 12 },
  halfWidth: { flex: 1 },
}));
