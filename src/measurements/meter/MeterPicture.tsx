import Svg, { Circle, G, Path, Rect, Text as SvgText } from 'react-native-svg';
import { colors, usePalette } from '../../trelliskit/views/theme';

const lineStyle = { fill: 'none', strokeWidth: 3 } as const;
const textStyle = { fontWeight: '600', textAnchor: 'middle' } as const;
const housingStyle = { fill: colors.card, stroke: colors.border, strokeWidth: 2 };

/**
 * Draws a blood sugar meter ("sugar") or a blood pressure meter. The blood pressure meter has three views: the front
 * ("pressure"), the user selection buttons ("buttons") and the back ("back").
 */
export function MeterPicture({ view }: { view: 'pressure' | 'sugar' | 'buttons' | 'back' }) {
  const { primary, tint } = usePalette();
  const renderButton = (name: string, y: number, radius = 18) => (
    <G key={name}>
      <Circle cx={182} cy={y} r={radius} fill={primary} />
      <SvgText x={182} y={y + 6} fontSize={17} fill="#FFFFFF" {...textStyle}>
        {name}
      </SvgText>
    </G>
  );
  if (view === 'sugar')
    return (
      <Svg width={140} height={210} viewBox="112 0 140 210" accessibilityLabel="血糖仪">
        <Rect x={166} y={170} width={32} height={36} rx={4} {...housingStyle} fill={tint} />
        <Rect x={122} y={4} width={120} height={176} rx={44} {...housingStyle} />
        <Rect x={140} y={30} width={84} height={66} rx={10} fill={tint} />
        <SvgText x={182} y={73} fontSize={28} fill={colors.text} {...textStyle}>
          5.6
        </SvgText>
        {renderButton('M', 134, 22)}
      </Svg>
    );
  return (
    <Svg width={240} height={180} viewBox="0 0 240 180" accessibilityLabel="血压计">
      <Rect x={20} y={10} width={200} height={160} rx={24} {...housingStyle} />
      {view === 'back' ? (
        <G>
          <Rect x={50} y={62} width={140} height={56} rx={8} fill={tint} stroke={primary} strokeWidth={2} />
          <SvgText x={120} y={97} fontSize={20} fill={primary} {...textStyle}>
            ID 00000000
          </SvgText>
        </G>
      ) : (
        <G>
          <Rect x={40} y={28} width={104} height={124} rx={10} fill={tint} />
          <SvgText x={92} y={76} fontSize={32} fill={colors.text} {...textStyle}>
            120
          </SvgText>
          <SvgText x={92} y={116} fontSize={32} fill={colors.text} {...textStyle}>
            80
          </SvgText>
        </G>
      )}
      {view === 'buttons' && ['1', '2', '客'].map((name, index) => renderButton(name, 46 + index * 44))}
      {view === 'pressure' && (
        <G>
          <Circle cx={182} cy={58} r={14} {...housingStyle} fill={colors.page} />
          <Circle cx={182} cy={122} r={24} fill={primary} />
          <Path d="M182 109 v13 M174 115 a11 11 0 1 0 16 0" stroke="#FFFFFF" {...lineStyle} />
        </G>
      )}
    </Svg>
  );
}
