import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from './text';
import { colors } from './theme';

interface DoctorHeadProps {
  avatar?: ReactNode;
  name: string;
  /** Stand smaller behind the name; empty ones are left out, here and below. */
  titles?: readonly string[];
  /** What else is known, each on a line. */
  lines: readonly ReactNode[];
  /** Stands at the right end of the name's line. */
  children?: ReactNode;
}

/** Which doctor a card is about: `<DoctorHead avatar={<RoundAvatar source={headIcon} />} name={realName} lines={[hospitalName]} />`. */
export const DoctorHead = ({ avatar, name, titles = [], lines, children }: DoctorHeadProps) => (
  <View style={styles.head}>
    {avatar}
    <View style={styles.words}>
      <View style={styles.first}>
        <Text style={styles.name}>
          {name}
          {titles.filter(Boolean).map(title => (
            <Text key={title} style={styles.title}>
              <Text style={styles.rule}>{'  |  '}</Text>
              {title}
            </Text>
          ))}
        </Text>
        {children}
      </View>
      {lines.filter(Boolean).map((line, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
        <Text key={at} style={styles.text}>
          {line}
        </Text>
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12, alignItems: 'flex-start' },
  words: { flex: 1, gap: 2 },
  first: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  name: { flex: 1, fontSize: 18, lineHeight: 25, fontWeight: '600' },
  title: { fontSize: 15, fontWeight: '400' },
  rule: { fontSize: 13, fontWeight: '400', color: colors.border },
  text: { fontSize: 14, lineHeight: 20, color: colors.second },
});
