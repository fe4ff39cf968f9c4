import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from './text';
import { colors } from './theme';

interface DoctorHeadProps {
  avatar?: ReactNode;
  name: string;
  /** Stands smaller behind the name. */
  title?: string;
  /** What else is known, each on a line; empty ones are left out. */
  lines: readonly string[];
  /** Stands at the right end. */
  children?: ReactNode;
}

/** Which doctor a card is about: `<DoctorHead avatar={<RoundAvatar source={headIcon} />} name={realName} lines={[hospitalName]} />`. */
export const DoctorHead = ({ avatar, name, title, lines, children }: DoctorHeadProps) => (
  <View style={styles.head}>
    {avatar}
    <View style={styles.words}>
      <Text style={styles.name}>
        {name}
        {!!title && <Text style={[styles.text, styles.title]}>{`  ${title}`}</Text>}
      </Text>
      {lines.filter(Boolean).map(line => (
        <Text key={line} style={styles.text}>
          {line}
        </Text>
      ))}
    </View>
    {children}
  </View>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12, alignItems: 'flex-start' },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 18, lineHeight: 25, fontWeight: '600' },
  title: { fontWeight: '400' },
  text: { fontSize: 14, lineHeight: 20, color: colors.second },
});
