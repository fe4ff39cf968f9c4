import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors } from './theme';

/** A row of short texts separated by thin dividers. A text that doesn't fit moves to the next line. */
export const DividedRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.container}>
    <View style={styles.row}>
      {Children.toArray(children).map((text, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: texts are identified by their position
        <View key={index} style={styles.text}>
          {text}
          <View style={styles.divider} />
        </View>
      ))}
    </View>
  </View>
);

const GAP_WIDTH = 17;

const styles = StyleSheet.create({
  // Each text has a divider on its left, but a line must not start with a divider. The negative `marginLeft` of `row`
  // moves each line's first divider outside this container, where `overflow: 'hidden'` clips it.
  container: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', marginLeft: -GAP_WIDTH },
  text: { maxWidth: '100%', paddingLeft: GAP_WIDTH },
  divider: {
    position: 'absolute',
    left: 8,
    top: '50%',
    width: 1,
    height: 12,
    marginTop: -6,
    backgroundColor: colors.border,
  },
});
