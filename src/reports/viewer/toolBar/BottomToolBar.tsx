import { View } from 'react-native';
import { type Service, useService } from '../../../trelliskit/service';
import { useBottomInset } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors, themedStyles } from '../../../trelliskit/views/theme';
import { hasTextOnlyPdfButton, type ToolBarButton } from '../../rules';
import { ToolBarButtons, titleOf } from './buttons';
import { PositionIndicator, type PositionProps } from './PositionIndicator';

interface ToolBarProps {
  position: PositionProps;
  /** The buttons from right to left, or `undefined` for an unknown report type. */
  buttons?: readonly ToolBarButton[];
  onPress(button: ToolBarButton): void;
}

const isTextOnly = (service: Service, button: ToolBarButton) =>
  button === 'DownLoadPDF' && hasTextOnlyPdfButton(service);

/**
 * Returns a button's minimum width. A label of six characters is 2 points wider than its button's minimum width. The
 * label still fits if the row has space left, because the buttons grow. In a full row, such labels touch each other. So
 * after adding a button, check the toolbar on a screen that is 320 points wide.
 */
const minWidthOf = (service: Service, button: ToolBarButton) =>
  isTextOnly(service, button) ? 106 : Math.max(52, 12 * titleOf(service, button).length + 4);

/** The toolbar below a report. Shows the report's position in the list, and the action buttons. */
export function BottomToolBar({ position, buttons, onPress }: ToolBarProps) {
  const service = useService();
  const themed = useToolBarStyles();
  return (
    <View style={[themed.bar, { paddingBottom: useBottomInset() }]}>
      <PositionIndicator {...position} />
      {buttons ? (
        <View
          style={[
            themed.buttons,
            { minWidth: buttons.reduce((sum, button) => sum + minWidthOf(service, button), 0) },
          ]}
        >
          {buttons.map(button => (
            <Button key={button} button={button} onPress={() => onPress(button)} />
          ))}
        </View>
      ) : (
        <Text style={themed.unknownTypeMessage}>目前不存在的情况</Text>
      )}
    </View>
  );
}

function Button({ button, onPress }: { button: ToolBarButton; onPress(): void }) {
  const service = useService();
  const themed = useToolBarStyles();
  const minWidth = minWidthOf(service, button);
  const { icon: Icon } = ToolBarButtons[button];
  const isUsageGuide = button === 'UseageGuide';
  return (
    <Pressable
      style={[themed.button, { minWidth, maxWidth: minWidth + 12 }]}
      onPress={onPress}
      accessibilityRole="button"
    >
      {isTextOnly(service, button) ? (
        <Text style={themed.textOnlyTitle}>{titleOf(service, button)}</Text>
      ) : (
        <>
          <Icon size={22} color={isUsageGuide ? colors.error : colors.text} strokeWidth={1.7} />
          <Text
            style={[
              themed.title,
              isUsageGuide && themed.usageGuideTitle,
              button === 'Evaluation' && themed.evaluationTitle,
            ]}
          >
            {titleOf(service, button)}
          </Text>
        </>
      )}
    </Pressable>
  );
}

const useToolBarStyles = themedStyles(({ primary }) => ({
  // `flexWrap` moves all the buttons to a second row if they don't fit beside the position indicator.
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    paddingHorizontal: 4,
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  buttons: { flexGrow: 1, flexBasis: 0, minHeight: 60, flexDirection: 'row-reverse' },
  button: {
    flexGrow: 1,
    paddingTop: 10,
    paddingBottom: 8,
    alignItems: 'center',
    gap: 4,
  },
  title: { fontSize: 13, lineHeight: 17, textAlign: 'center', color: colors.secondaryText },
  usageGuideTitle: { color: colors.error },
  evaluationTitle: { fontWeight: 'bold', color: '#0F449D' },
  textOnlyTitle: {
    fontSize: 17,
    lineHeight: 44,
    color: primary,
    textDecorationLine: 'underline',
    textDecorationColor: primary,
  },
  unknownTypeMessage: {
    flex: 1,
    lineHeight: 60,
    textAlign: 'center',
    color: '#FFFFFF',
    backgroundColor: colors.error,
  },
}));
