import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { DividedRow } from './dividedRow';
import { Text } from './text';
import { colors } from './theme';

interface DoctorHeaderProps {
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
 * `<DoctorHeader avatar={<RoundAvatar source={headIcon} />} name={realName} lines={[hospitalName]} />`.
 */
export const DoctorHeader = ({ avatar, name, titles = [], lines, children }: DoctorHeaderProps) => (
  <View style={styles.header}>
    {avatar}
    <View style={styles.texts}>
      <View style={styles.nameRow}>
        <DividedRow>
          <Text style={styles.name}>{name}</Text>
          {titles.filter(Boolean).map(title => (
            <Text key={title}>{title}</Text>
          ))}
        </DividedRow>
        {children}
      </View>
      {lines.filter(Boolean).map((line, index) =>
        Array.isArray(line) ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: lines are identified by their position
          <DividedRow key={index}>
            {line.filter(Boolean).map(text => (
              <Text key={text} style={styles.text}>
                {text}
              </Text>
            ))}
          </DividedRow>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: lines are identified by their position
          <Text key={index} style={styles.text}>
            {line}
          </Text>
        ),
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  header: { flexDirection: 'row', gap: 12, alignItems: 'flex-start' },
  texts: { flex: 1, gap: 2 },
  nameRow: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  name: { fontSize: 18, lineHeight: 25, fontWeight: '600' },
  text: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
