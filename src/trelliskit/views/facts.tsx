import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '.';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface FactProps {
  label: string;
  /** A text as a rule. */
  children: ReactNode;
  /**
   * With a fine line between the two, or with the value at the right end, as amounts stand; `brief` is one line among
   * several that only remind, and `close` leaves less room to the next.
   */
  kind?: 'ruled' | 'ends' | 'brief' | 'close';
}

/** What something is called, and what it is: `<Fact label="开具医生">{doctorName}</Fact>`. */
export function Fact({ label, children, kind }: FactProps) {
  const isText = typeof children === 'string' || typeof children === 'number';
  if (kind === 'brief')
    return (
      <View style={styles.brief}>
        <Text style={styles.briefLabel}>{label}</Text>
        <View style={styles.rule} />
        {isText ? (
          <Text style={styles.briefText} numberOfLines={1}>
            {children}
          </Text>
        ) : (
          children
        )}
      </View>
    );
  return (
    <View style={[styles.fact, kind === 'close' && styles.close]}>
      <Text style={[styles.label, kind === 'ends' ? styles.wide : styles.column]}>{label}</Text>
      {kind === 'ruled' && <View style={styles.rule} />}
      <View style={kind === 'ends' ? styles.end : styles.value}>
        {isText ? <Text style={[styles.text, kind === 'ends' && styles.endText]}>{children}</Text> : children}
      </View>
    </View>
  );
}

export interface FactsProps extends Pick<FactProps, 'kind'> {
  /** One without a value is left out. */
  facts: readonly (readonly [label: string, value?: ReactNode])[];
}

/** What is known of something, one below the other: `<Facts facts={[['开具医生', doctorName], ...]} />`. */
export const Facts = ({ facts, kind = 'ruled' }: FactsProps) => (
  <>
    {facts.map(
      ([label, value]) =>
        !!value && (
          <Fact key={label} label={label} kind={kind}>
            {value}
          </Fact>
        ),
    )}
  </>
);

interface SubjectCardProps {
  /** What is known of it; a fact without a value is left out, and what matters most is `strong`. */
  facts: readonly (readonly [label: string, value?: string, strong?: boolean])[];
  /** It heads a form, and its values stand above those of the form. */
  form?: boolean;
  /** Stands below the facts. */
  children?: ReactNode;
}

/** What a whole screen is about, on the edition's colour: `<SubjectCard facts={[['就诊日期', '2026.12.20']]} />`. */
export function SubjectCard({ facts, form, children }: SubjectCardProps) {
  const { ink, onInk } = usePalette();
  return (
    <View style={[styles.subject, { backgroundColor: ink }]}>
      {facts.map(
        ([label, value, strong]) =>
          !!value && (
            <View key={label} style={styles.subjectFact}>
              <Text style={[styles.subjectLabel, form && styles.formLabel, { color: onInk }]}>{label}</Text>
              <Text style={[styles.subjectValue, strong && styles.strong]}>{value}</Text>
            </View>
          ),
      )}
      {children}
    </View>
  );
}

interface HeadingProps {
  text: string;
  /** Stands before the text in place of the bar. */
  icon?: Icon;
  /** The icon has the edition's colour. */
  tinted?: boolean;
  /** Stands at the right end. */
  children?: ReactNode;
  /** Stands between cards, not in one. */
  between?: boolean;
}

/** Says what a card is about. */
export function Heading({ text, icon: Icon, tinted, between, children }: HeadingProps) {
  const { main, ink } = usePalette();
  return (
    <View style={[styles.heading, between && styles.between]}>
      {Icon ? (
        <Icon size={20} color={tinted ? ink : colors.second} />
      ) : (
        <View style={[styles.bar, { backgroundColor: main }]} />
      )}
      <Text style={styles.headingText} accessibilityRole="header">
        {text}
      </Text>
      {children && <View style={styles.aside}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  subject: { padding: 16, gap: 5, borderRadius: 12 },
  subjectFact: { flexDirection: 'row', gap: 12 },
  subjectLabel: { width: 64, fontSize: 15, lineHeight: 22 },
  formLabel: { width: 80 },
  subjectValue: { flex: 1, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  strong: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 },
  between: { marginTop: 4, marginBottom: 0 },
  bar: { width: 4, height: 16, borderRadius: 2 },
  headingText: { flex: 1, fontSize: 16, lineHeight: 24, fontWeight: '600' },
  // However long it is, the heading stays in one piece.
  aside: { maxWidth: '60%' },
  fact: { flexDirection: 'row', paddingVertical: 5, gap: 12 },
  brief: { flexShrink: 1, flexDirection: 'row', gap: 7 },
  briefLabel: { fontSize: 14, lineHeight: 22, color: colors.third },
  briefText: { flexShrink: 1, fontSize: 14, lineHeight: 22, color: colors.second },
  close: { paddingVertical: 2 },
  label: { fontSize: 15, lineHeight: 22, color: colors.third },
  column: { minWidth: 66, maxWidth: '40%' },
  wide: { flexShrink: 1 },
  rule: { width: 1, marginVertical: 4, backgroundColor: colors.border },
  value: { flex: 1, alignItems: 'flex-start' },
  text: { fontSize: 15, lineHeight: 22 },
  end: { flexShrink: 0, maxWidth: '70%', marginLeft: 'auto', alignItems: 'flex-end' },
  endText: { textAlign: 'right' },
});
