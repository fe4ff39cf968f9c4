import { Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isEdition } from '../../../trelliskit/session';
import { Text } from '../../../trelliskit/views/text';
import { colors, themedStyles } from '../../../trelliskit/views/theme';
import { buttonsOf, type ShownReport, type ToolBarButton, ToolBarButtons, titleOf } from './buttons';

interface ToolBarProps {
  shown: ShownReport;
  /** Place of the report in its list, as "3/12". */
  progreTitle: string;
  onPress(button: ToolBarButton): void;
  /** Turns the page for those who can't swipe. */
  turn(step: 1 | -1): void;
}

/** What can be done with the report above it. */
export function BottomToolBar({ shown, progreTitle, onPress, turn }: ToolBarProps) {
  const { bottom } = useSafeAreaInsets();
  const themed = useToolBarStyles();
  const buttons = buttonsOf(shown);
  if (!buttons)
    return (
      <View style={[themed.unknown, { paddingBottom: bottom }]}>
        <Text style={themed.unknownText}>目前不存在的情况</Text>
      </View>
    );
  return (
    <View style={[themed.bar, { paddingBottom: bottom }]}>
      <View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel={`第${progreTitle.replace('/', '份报告，共')}份`}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) => turn(nativeEvent.actionName === 'increment' ? 1 : -1)}
      >
        <Text style={themed.place}>{progreTitle}</Text>
      </View>
      <View style={themed.buttons}>
        {buttons.map(button => (
          <Button key={button} button={button} press={() => onPress(button)} />
        ))}
      </View>
    </View>
  );
}

function Button({ button, press }: { button: ToolBarButton; press(): void }) {
  const themed = useToolBarStyles();
  const { icon: Icon } = ToolBarButtons[button];
  const wordsOnly = button === 'DownLoadPDF' && isEdition('VOMAR');
  const color = button === 'UseageGuide' ? colors.error : colors.text;
  return (
    <Pressable style={themed.button} onPress={press} accessibilityRole="button">
      {wordsOnly ? (
        <Text style={themed.words}>{titleOf(button)}</Text>
      ) : (
        <>
          <Icon size={22} color={color} strokeWidth={1.7} />
          <Text style={[themed.title, { color }, button === 'Evaluation' && themed.evaluation]}>
            {titleOf(button)}
          </Text>
        </>
      )}
    </Pressable>
  );
}

const useToolBarStyles = themedStyles(({ ink }) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 16,
    paddingRight: 8,
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  place: { minWidth: 36, fontSize: 15, lineHeight: 44, color: colors.third },
  buttons: { flex: 1, minHeight: 60, flexDirection: 'row-reverse' },
  button: {
    flexShrink: 1,
    minWidth: 48,
    paddingHorizontal: 4,
    paddingVertical: 8,
    alignItems: 'center',
    gap: 4,
  },
  title: { fontSize: 12, lineHeight: 16, textAlign: 'center' },
  evaluation: { fontWeight: 'bold', color: '#0F449D' },
  words: {
    fontSize: 17,
    lineHeight: 44,
    color: ink,
    textDecorationLine: 'underline',
    textDecorationColor: ink,
  },
  unknown: { backgroundColor: colors.error },
  unknownText: { lineHeight: 60, textAlign: 'center', color: '#FFFFFF' },
}));
