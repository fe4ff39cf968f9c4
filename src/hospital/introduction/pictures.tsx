import { Image, type ImageSourcePropType } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

interface PictureProps {
  source?: ImageSourcePropType;
  width: number;
  height: number;
}

/** Shows a photo of the hospital's building, or a generic illustration if there is no photo. */
export function BuildingPicture({ source, width, height }: PictureProps) {
  if (source) return <Image source={source} style={{ width, height }} />;
  return (
    <Svg width={width} height={height} viewBox="0 0 375 218" preserveAspectRatio="xMidYMid slice">
      <Rect width={375} height={218} fill="#D5E8EF" />
      <Path d={CLOUDS_PATH} stroke="#F1F7F9" strokeWidth={13} strokeLinecap="round" />
      <Path d="M0 168q90-34 188-8t187-14v72H0z" fill="#BADBC4" />
      {[52, 246].map(x => (
        <Wing key={x} x={x} />
      ))}
      <Rect x={132} y={52} width={111} height={8} fill="#7FB58C" />
      <Rect x={136} y={60} width={103} height={136} fill="#FAFCFC" />
      <Circle cx={187} cy={82} r={15} fill="#3FA34D" />
      <Path d="M187 73v18M178 82h18" stroke="#FFFFFF" strokeWidth={5} />
      <Path d="M150 110h75M150 124h75M150 138h75M150 152h75" stroke="#A6C8D6" strokeWidth={6} />
      <Rect x={162} y={166} width={50} height={5} fill="#7FB58C" />
      <Rect x={170} y={171} width={34} height={25} fill="#7CA7BC" />
      {TREES.map(([x, trunkHeight]) => (
        <Path key={x} d={`M${x} 196v-${trunkHeight}`} stroke="#8B7355" strokeWidth={3} />
      ))}
      {TREES.map(([x, trunkHeight]) => (
        <Circle key={x} cx={x} cy={192 - trunkHeight} r={trunkHeight * 0.7} fill="#74B083" />
      ))}
      <Rect y={196} width={375} height={22} fill="#D3D8DB" />
      <Path d="M168 196h38l16 22h-70z" fill="#E6E9EB" />
    </Svg>
  );
}

const CLOUDS_PATH = 'M44 46h34M62 38h22M296 60h34';
/** The x position and trunk height of each tree. */
const TREES = [
  [28, 26],
  [118, 13],
  [256, 13],
  [346, 26],
] as const;

const Wing = ({ x }: { x: number }) => (
  <>
    <Rect x={x} y={106} width={80} height={90} fill="#E2E9EA" />
    <Path d={[120, 136, 152, 168].map(y => `M${x + 10} ${y}h60`).join('')} stroke="#A6C8D6" strokeWidth={6} />
  </>
);

/** Shows a map image of the hospital's area, or a generic map illustration if there is no image. */
export function MapPicture({ source, width, height }: PictureProps) {
  if (source) return <Image source={source} style={{ width, height, borderRadius: 12 }} />;
  return (
    <Svg
      width={width}
      height={height}
      viewBox="0 0 335 178"
      preserveAspectRatio="xMidYMid slice"
      style={{ borderRadius: 12, overflow: 'hidden' }}
    >
      <Rect width={335} height={178} fill="#EEF0EA" />
      <Path d="M12 14h78v34H12zM268 14h56v30h-56z" fill="#CFE6C9" />
      <Path
        d="M124 10h34v28h-34zM172 10h36v24h-36zM16 92h36v18H16zM62 92h30v14H62zM256 66h52v26h-52z"
        fill="#E0E1DD"
      />
      <Path d="M0 138q84-26 168 0t167-12v52H0z" fill="#BFDDF0" />
      <Path d="M-4 74L340 48M100-4l38 190M240-4l-16 190" stroke="#FFFFFF" strokeWidth={11} />
      <Path d="M-4 122l108-14M232 108l108-8" stroke="#FFFFFF" strokeWidth={6} />
      <Path d="M178 34a22 22 0 0 1 22 22c0 15-22 34-22 34s-22-19-22-34a22 22 0 0 1 22-22z" fill="#D84343" />
      <Path d="M178 47v18M169 56h18" stroke="#FFFFFF" strokeWidth={5} />
    </Svg>
  );
}
