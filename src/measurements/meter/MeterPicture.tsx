import Svg, { Circle, G, Path, Rect, Text as Words } from 'react-native-svg';
import { colors, usePalette } from '../../trelliskit/views/theme';

const line = { fill: 'none', strokeWidth: 3 } as const;
const word = { fontWeight: '600', textAnchor: 'middle' } as const;
const shell = { fill: colors.card, stroke: colors.border, strokeWidth: 2 };

/**
 * Draws a blood sugar meter ("sugar") or a blood pressure meter. The blood pressure meter has three views: the front
 * ("pressure"), the user selection buttons ("keys") and the back ("back").
 */
export function MeterPicture({ of }: { of: 'pressure' | 'sugar' | 'keys' | 'back' }) {
  const { primary, tint } = usePalette();
  const key = (name: string, y: number, r = 18) => (
    <G key={name}>
      <Circle cx={182} cy={y} r={r} fill={primary} />
      <Words x={182} y={y + 6} fontSize={17} fill="#FFFFFF" {...word}>
        {name}
      </Words>
    </G>
  );
  if (of === 'sugar')
    return (
      <Svg width={140} height={210} viewBox="112 0 140 210" accessibilityLabel="血糖仪">
        <Rect x={166} y={170} width={32} height={36} rx={4} {...shell} fill={tint} />
        <Rect x={122} y={4} width={120} height={176} rx={44} {...shell} />
        <Rect x={140} y={30} width={84} height={66} rx={10} fill={tint} />
        <Words x={182} y={73} fontSize={28} fill={colors.text} {...word}>
          5.6
        </Words>
        {key('M', 134, 22)}
      </Svg>
    );
  return (
    <Svg width={240} height={180} viewBox="0 0 240 180" accessibilityLabel="血压计">
      <Rect x={20} y={10} width={200} height={160} rx={24} {...shell} />
      {of === 'back' ? (
        <G>
          <Rect x={50} y={62} width={140} height={56} rx={8} fill={tint} stroke={primary} strokeWidth={2} />
          <Words x={120} y={97} fontSize={20} fill={primary} {...word}>
            ID 00000000
          </Words>
        </G>
      ) : (
        <G>
          <Rect x={40} y={28} width={104} height={124} rx={10} fill={tint} />
          <Words x={92} y={76} fontSize={32} fill={colors.text} {...word}>
            120
          </Words>
          <Words x={92} y={116} fontSize={32} fill={colors.text} {...word}>
            80
          </Words>
        </G>
      )}
      {of === 'keys' && ['1', '2', '客'].map((name, index) => key(name, 46 + index * 44))}
      {of === 'pressure' && (
        <G>
          <Circle cx={182} cy={58} r={14} {...shell} fill={colors.page} />
          <Circle cx={182} cy={122} r={24} fill={primary} />
          <Path d="M182 109 v13 M174 115 a11 11 0 1 0 16 0" stroke="#FFFFFF" {...line} />
        </G>
      )}
    </Svg>
  );
}
