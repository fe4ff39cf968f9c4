import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ruled } from './ruled';
import { Text } from './text';
import { colors } from './theme';

interface DoctorHeadProps {
  avatar?: ReactNode;
  name: string;
  /** Titles shown in smaller text after the name. Empty titles are omitted. */
  titles?: readonly string[];
  /**
   * Further details, one entry per line. Empty entries are omitted. An array entry is shown as a row of texts with
   * dividers between them.
   */
  lines: readonly (ReactNode | readonly string[])[];
  /** Content shown at the right end of the name's line. */
  children?: ReactNode;
}

/**
 * The doctor's avatar, name and details at the top of a card:
 * `<DoctorHead avatar={<RoundAvatar source={headIcon} />} name={realName} lines={[hospitalName]} />`.
 */
export const DoctorHead = ({ avatar, name, titles = [], lines, children }: DoctorHeadProps) => (
  <View style={styles.head}>
    {avatar}
    <View style={styles.words}>
      <View style={styles.first}>
        <Ruled>
          <Text style={styles.name}>{name}</Text>
          {titles.filter(Boolean).map(title => (
            <Text key={title}>{title}</Text>
          ))}
        </Ruled>
        {children}
      </View>
      {lines.filter(Boolean).map((line, at) =>
        Array.isArray(line) ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: lines are identified by their position
          <Ruled key={at}>
            {line.filter(Boolean).map(text => (
              <Text key={text} style={styles.text}>
                {text}
              </Text>
            ))}
          </Ruled>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: lines are identified by their position
          <Text key={at} style={styles.text}>
            {line}
          </Text>
        ),
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12, alignItems: 'flex-start' },
  words: { flex: 1, gap: 2 },
  first: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  name: { fontSize: 18, lineHeight: 25, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.second },
});
