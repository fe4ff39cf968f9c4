import { StyleSheet, View } from 'react-native';
import { show } from '../trelliskit/overlay';
import { Button, ButtonRow } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import { HtmlView, htmlPage } from '../trelliskit/web/htmlView';

interface HospitalNotice {
  html: string;
  /** Stands above the hospital's text. */
  head?: string;
  /** The last goes on. */
  buttons: readonly string[];
}

/** Shows what the hospital has to say at a step; answers whether to go on. */
export const showNotice = async ({ html, head, buttons }: HospitalNotice): Promise<boolean> =>
  !!(await show<boolean>(
    close => (
      <View style={styles.card} role="dialog">
        {!!head && <Text style={styles.head}>{head}</Text>}
        {!!html && <HtmlView html={htmlPage(html)} />}
        <ButtonRow>
          {buttons.map((text, at) => {
            const isLast = at === buttons.length - 1;
            return (
              <Button key={text} text={text} kind={isLast ? 'main' : 'plain'} press={() => close(isLast)} />
            );
          })}
        </ButtonRow>
      </View>
    ),
    { mustAnswer: true },
  ));

const styles = StyleSheet.create({
  card: {
    width: '84%',
    maxWidth: 420,
    height: 420,
    maxHeight: '80%',
    padding: 16,
    gap: 12,
    borderRadius: 14,
    backgroundColor: colors.card,
  },
  head: { fontSize: 17, lineHeight: 26, fontWeight: '600' },
});
