import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { usePalette } from '../../trelliskit/views/theme';

const NURSE_PATH = 'M97 56a15 15 0 0 0 30 0q-15-5-30 0zM82 112c0-20 12-33 30-33s30 13 30 33z';
const HOUSE_PATH = 'M196 106V66l40-32 40 32v40z';
const CAP_PATH = 'M97 52a15 12 0 0 1 30 0q-15-6-30 0z';
const HANDLE_AND_CROSSES_PATH = 'M153 90v-5h14v5M112 84v14M105 91h14M236 50v14M229 57h14';

/** Renders an illustration of a nurse on the way to a patient's home, in the edition's colours. */
export function HomeCarePicture({ height }: { height: number }) {
  const { primary, tint } = usePalette();
  return (
    <Svg width="100%" height={height} viewBox="0 0 343 132" preserveAspectRatio="xMidYMid slice">
      <Path d="M-200-50h743v232h-743z" fill={tint} />
      <Path d="M-200-50h743v232h-743z" fill={primary} opacity={0.06} />
      <Circle cx={291} cy={26} r={54} fill="#FFFFFF" opacity={0.35} />
      <Path d="M-200 120Q-60 120 0 103t90-13 110 11 143-17 200-40v138h-743z" fill={primary} opacity={0.1} />
      <Path d={NURSE_PATH + HOUSE_PATH} fill="#FFFFFF" />
      <Path d="M226 106V84a10 10 0 0 1 20 0v22z" fill={primary} opacity={0.2} />
      <Path d={CAP_PATH} fill={primary} opacity={0.7} />
      <Rect x={146} y={90} width={28} height={22} rx={3} fill={primary} opacity={0.7} />
      <Path
        d={HANDLE_AND_CROSSES_PATH}
        stroke={primary}
        strokeWidth={4}
        strokeLinecap="round"
        fill="none"
        opacity={0.7}
      />
      <Path d="M160 96v10M155 101h10" stroke="#FFFFFF" strokeWidth={3} strokeLinecap="round" />
      <Path
        d="M188 67l48-36 48 36"
        stroke={primary}
        strokeWidth={6}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
        opacity={0.7}
      />
    </Svg>
  );
}
