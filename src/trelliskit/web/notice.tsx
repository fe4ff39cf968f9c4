import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { markViewChanged } from '../device/doubleTap';
import { keyboardScrollProps } from '../device/focus';
import { BusyIndicator } from '../overlay/layer';
import type { Service } from '../service';
import { pause } from '../service/hooks';
import { Button, ButtonRow } from '../views';
import { colors } from '../views/theme';
import { AutoHeightHtmlView } from './autoHeight';

interface HospitalNotice {
  html: string;
  /** Content shown above the hospital's text. */
  header?: ReactNode;
  /** The button labels. The last button means that the user agrees. */
  buttons: readonly string[];
}

/**
 * Shows a hospital's HTML notice in a dialog and resolves to whether the user agreed:
 * `await showNotice(service, { html, buttons: ['取消', '确定'] })`.
 */
export async function showNotice({ busy, show }: Service, notice: HospitalNotice): Promise<boolean> {
  // The notice's web view is slow to start and would delay the screen behind the notice. Pause briefly to let that
  // screen render first. `busy` blocks touches during the pause.
  await busy(() => pause(100));
  return !!(await show<boolean>(close => <NoticeDialog {...notice} onAnswer={close} />, {
    mustAnswer: true,
  }));
}

/** The notice dialog. It stays hidden until its text is rendered, so that the user can't agree to an empty box. */
function NoticeDialog({
  html,
  header,
  buttons,
  onAnswer,
}: HospitalNotice & { onAnswer(agreed: boolean): void }) {
  const { height } = useWindowDimensions();
  const [isReadable, setReadable] = useState(!html);
  const onTextRendered = () => {
    if (!isReadable) markViewChanged();
    setReadable(true);
  };
  return (
    <>
      <View style={[styles.card, !isReadable && styles.hidden]} role="dialog" aria-hidden={!isReadable}>
        <ScrollView
          {...keyboardScrollProps}
          style={[styles.scrollView, { maxHeight: Math.min(420, height * 0.7) }]}
        >
          {!!header && <View style={styles.header}>{header}</View>}
          {!!html && <AutoHeightHtmlView htmlString={html} onRender={onTextRendered} style={styles.text} />}
        </ScrollView>
        <View style={styles.buttons}>
          <ButtonRow>
            {buttons.map((text, index) => {
              const isLast = index === buttons.length - 1;
              return (
                <Button
                  key={text}
                  text={text}
                  kind={isLast ? 'main' : 'plain'}
                  disabled={!isReadable}
                  onPress={() => onAnswer(isLast)}
                />
              );
            })}
          </ButtonRow>
        </View>
      </View>
      {!isReadable && <BusyIndicator stopWaiting={() => onAnswer(false)} />}
    </>
  );
}

const styles = StyleSheet.create({
  card: {
    width: '82.67%',
    maxWidth: 420,
    borderRadius: 14,
    backgroundColor: colors.card,
    overflow: 'hidden',
  },
  hidden: { opacity: 0 },
  scrollView: { flexGrow: 0 },
  header: { padding: 20, gap: 4, backgroundColor: colors.page },
  text: { padding: 20 },
  buttons: { padding: 20, paddingTop: 4 },
});
