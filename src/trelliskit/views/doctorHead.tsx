import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ruled } from './ruled';
import { Text } from './text';
import { colors } from './theme';

interface DoctorHeadProps {
  avatar?: ReactNode;
  name: string;
  /** Stand smaller behind the name; empty ones are left out, here and below. */
  titles?: readonly string[];
  /** What else is known, each on a line; a line of several texts keeps each of them whole. */
  lines: readonly (ReactNode | readonly string[])[];
  /** Stands at the right end of the name's line. */
  children?: ReactNode;
}

/** Which doctor a card is about: `<DoctorHead avatar={<RoundAvatar source={headIcon} />} name={realName} lines={[hospitalName]} />`. */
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
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
          <Ruled key={at}>
            {line.filter(Boolean).map(text => (
              <Text key={text} style={styles.text}>
                {text}
              </Text>
            ))}
          </Ruled>
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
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
