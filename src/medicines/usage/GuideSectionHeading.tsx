import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { themedStyles } from '../../trelliskit/views/theme';

/** The heading of a section in a medicine's guide. `children` (the section's actions) are shown at the right end. */
export function GuideSectionHeading({ text, children }: { text: string; children?: ReactNode }) {
  const themed = useHeadingStyles();
  return (
    <View style={themed.header}>
      <View style={themed.dot} />
      <Text style={themed.text} accessibilityRole="header">
        {text}
      </Text>
      {children}
    </View>
  );
}

const useHeadingStyles = themedStyles(({ primary }) => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: primary },
  text: { flex: 1, fontSize: 16, lineHeight: 24, fontWeight: '600', color: primary },
}));
