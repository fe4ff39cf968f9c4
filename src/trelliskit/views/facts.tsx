import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '.';
import { Text } from './text';
import { colors, usePalette } from './theme';

interface FactProps {
  label: string;
  /** The value, usually a string. */
  children: ReactNode;
  /**
   * The layout:
   * - `divided` draws a thin divider between the label and the value.
   * - `rightAligned` aligns the value to the right, which suits amounts of money.
   * - `compact` uses smaller text on a single line, which suits summaries.
   * - `dense` reduces the vertical padding.
   */
  kind?: 'divided' | 'rightAligned' | 'compact' | 'dense';
}

/** A label with its value: `<Fact label="开具医生">{doctorName}</Fact>`. */
export function Fact({ label, children, kind }: FactProps) {
  const isText = typeof children === 'string' || typeof children === 'number';
  if (kind === 'compact')
    return (
      <View style={styles.compact}>
        <Text style={styles.compactLabel}>{label}</Text>
        <View style={styles.divider} />
        {isText ? (
          <Text style={styles.compactText} numberOfLines={1}>
            {children}
          </Text>
        ) : (
          children
        )}
      </View>
    );
  return (
    <View style={[styles.fact, kind === 'dense' && styles.dense]}>
      <Text style={[styles.label, kind === 'rightAligned' ? styles.fullLabel : styles.labelColumn]}>
        {label}
      </Text>
      {kind === 'divided' && <View style={styles.divider} />}
      <View style={kind === 'rightAligned' ? styles.rightValue : styles.value}>
        {isText ? (
          <Text style={[styles.text, kind === 'rightAligned' && styles.rightText]}>{children}</Text>
        ) : (
          children
        )}
      </View>
    </View>
  );
}

export interface FactsProps extends Pick<FactProps, 'kind'> {
  /** Label and value pairs. Pairs without a value are omitted. */
  facts: readonly (readonly [label: string, value?: ReactNode])[];
}

/** A vertical list of labels with their values: `<Facts facts={[['开具医生', doctorName], ...]} />`. */
export const Facts = ({ facts, kind = 'divided' }: FactsProps) => (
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

interface SummaryCardProps {
  /** Label and value pairs. Pairs without a value are omitted; `strong` emphasises a value. */
  facts: readonly (readonly [label: string, value?: string, strong?: boolean])[];
  /**
   * Set this when the card is above a form. The labels are then widened, so that the card's values line up with the
   * form's values.
   */
  alignsWithForm?: boolean;
  /** Content shown below the facts. */
  children?: ReactNode;
}

/** A screen's summary card, in the edition's colour: `<SummaryCard facts={[['就诊日期', '2026.12.20']]} />`. */
export function SummaryCard({ facts, alignsWithForm, children }: SummaryCardProps) {
  const { primary, labelColorOnPrimary } = usePalette();
  return (
    <View style={[styles.summaryCard, { backgroundColor: primary }]}>
      {facts.map(
        ([label, value, strong]) =>
          !!value && (
            <View key={label} style={styles.summaryRow}>
              <Text
                style={[
                  styles.summaryLabel,
                  alignsWithForm && styles.formLabel,
                  { color: labelColorOnPrimary },
                ]}
              >
                {label}
              </Text>
              <Text style={[styles.summaryValue, strong && styles.strong]}>{value}</Text>
            </View>
          ),
      )}
      {children}
    </View>
  );
}

interface HeadingProps {
  text: string;
  /** An icon shown before the text instead of the coloured bar. */
  icon?: Icon;
  /** Gives the icon the edition's colour. */
  tinted?: boolean;
  /** Content shown at the right end of the heading. */
  children?: ReactNode;
  /** Set this when the heading is between cards rather than inside a card. Only the margins change. */
  betweenCards?: boolean;
}

/** The heading of a card or of a group of cards. */
export function Heading({ text, icon: Icon, tinted, betweenCards, children }: HeadingProps) {
  const { brand, primary } = usePalette();
  return (
    <View style={[styles.heading, betweenCards && styles.headingBetweenCards]}>
      {Icon ? (
        <Icon size={20} color={tinted ? primary : colors.secondaryText} />
      ) : (
        <View style={[styles.bar, { backgroundColor: brand }]} />
      )}
      <Text style={styles.headingText} accessibilityRole="header">
        {text}
      </Text>
      {children && <View style={styles.headingContent}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  summaryCard: { padding: 16, gap: 5, borderRadius: 12 },
  summaryRow: { flexDirection: 'row', gap: 12 },
  summaryLabel: { width: 64, fontSize: 15, lineHeight: 22 },
  formLabel: { width: 80 },
  summaryValue: { flex: 1, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  strong: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 },
  headingBetweenCards: { marginTop: 4, marginBottom: 0 },
  bar: { width: 4, height: 16, borderRadius: 2 },
  headingText: { flex: 1, fontSize: 16, lineHeight: 24, fontWeight: '600' },
  // The width is limited so that long content on the right doesn't squeeze the heading text.
  headingContent: { maxWidth: '60%' },
  fact: { flexDirection: 'row', paddingVertical: 5, gap: 12 },
  compact: { flexShrink: 1, flexDirection: 'row', gap: 7 },
  compactLabel: { fontSize: 14, lineHeight: 22, color: colors.tertiaryText },
  compactText: { flexShrink: 1, fontSize: 14, lineHeight: 22, color: colors.secondaryText },
  dense: { paddingVertical: 2 },
  label: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  labelColumn: { minWidth: 66, maxWidth: '40%' },
  fullLabel: { flexShrink: 1 },
  divider: { width: 1, marginVertical: 4, backgroundColor: colors.border },
  value: { flex: 1, alignItems: 'flex-start' },
  text: { fontSize: 15, lineHeight: 22 },
  rightValue: { flexShrink: 0, maxWidth: '70%', marginLeft: 'auto', alignItems: 'flex-end' },
  rightText: { textAlign: 'right' },
});
