import type { ReactNode } from 'react';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

const paperShapes = (
  <>
    <Rect x="28" y="9" width="44" height="67" fill="#FFFFFF" />
    <Path d="M38 22h24M36 32h28M36 41h28M36 50h28M36 59h18" stroke="#8FA9CB" strokeWidth="3" />
  </>
);

/** The background colour and shapes of the placeholder picture for each document type. */
const pictures: Record<string, readonly [background: string, shapes: ReactNode]> = {
  '1': [
    '#E2EFE9',
    <>
      <Path d="M33 12v42a8 8 0 0 0 16 0V12M54 12v42a8 8 0 0 0 16 0V12" fill="#FFFFFF" />
      <Path d="M33 34v20a8 8 0 0 0 16 0V34" fill="#D98880" />
      <Path d="M54 42v12a8 8 0 0 0 16 0V42" fill="#E9C46A" />
      <Path d="M30 12h22M51 12h22" stroke="#7FA596" strokeWidth="4" />
    </>,
  ],
  '2': [
    '#2F3742',
    <Path
      key="heart"
      d="M8 44h22l6-10 7 20 8-36 9 42 6-16h26"
      fill="none"
      stroke="#7FD1BB"
      strokeWidth="2.5"
    />,
  ],
  '4': [
    '#F1E6F1',
    <>
      <Circle cx="50" cy="38" r="29" fill="#FFFFFF" />
      <Path
        d="M38 24h.1M54 20h.1M66 34h.1M33 42h.1M50 38h.1M60 52h.1M43 55h.1"
        stroke="#B07DB3"
        strokeWidth="10"
        strokeLinecap="round"
      />
    </>,
  ],
  '5': [
    '#E4EAF6',
    <>
      {paperShapes}
      <Path d="M60 60h4" stroke="#E8A79C" strokeWidth="14" strokeLinecap="round" />
      <Path d="M69 60h4" stroke="#7D9BD0" strokeWidth="14" strokeLinecap="round" />
    </>,
  ],
  '6': ['#DCE4EE', paperShapes],
};
const defaultPicture: (typeof pictures)[string] = [
  '#E8DED3',
  <>
    <Path d="M24 20l42-8 12 64H34z" fill="#FFFDFA" />
    <Path d="M34 30l26-5M36 40l32-6M38 50l32-6M40 60l20-4" stroke="#C3A78D" strokeWidth="3" />
  </>,
];

/** Renders a placeholder thumbnail for a document stored on the platform. */
export function DocumentThumbnail({ type }: { type: string }) {
  const [background, shapes] = pictures[type] ?? defaultPicture;
  return (
    <Svg width="100%" height="100%" viewBox="0 0 100 76" preserveAspectRatio="xMidYMid slice">
      <Rect width="100" height="76" fill={background} />
      {shapes}
    </Svg>
  );
}
