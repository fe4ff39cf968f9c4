import { Image, type ImageSourcePropType } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

interface PictureProps {
  source?: ImageSourcePropType;
  width: number;
  height: number;
}

/** A hospital's building, or a drawn one. */
export function BuildingPicture({ source, width, height }: PictureProps) {
  if (source) return <Image source={source} style={{ width, height }} />;
  const windows = [0, 1, 2, 3].flatMap(row => [0, 1, 2].map(column => [130 + column * 40, 96 + row * 24]));
  return (
    <Svg width={width} height={height} viewBox="0 0 375 218" preserveAspectRatio="xMidYMid slice">
      <Rect width={375} height={218} fill="#D9E9F5" />
      <Path d="M0 176q94-34 188-8t187-14v64H0z" fill="#A9CFB4" />
      <Rect x={28} y={104} width={84} height={92} rx={4} fill="#EEF3F7" />
      <Rect x={262} y={116} width={84} height={80} rx={4} fill="#EEF3F7" />
      <Rect x={108} y={44} width={158} height={152} rx={6} fill="#FFFFFF" />
      <Circle cx={187} cy={68} r={16} fill="#3C9A5F" />
      <Path d="M187 59v18M178 68h18" stroke="#FFFFFF" strokeWidth={5} />
      {windows.map(([x, y]) => (
        <Rect key={`${x}-${y}`} x={x} y={y} width={32} height={12} rx={2} fill="#A8C7DB" />
      ))}
      <Rect x={0} y={196} width={375} height={22} fill="#D5D9DD" />
    </Svg>
  );
}

/** The map around a hospital, or a drawn one that only says what a tap does. */
export function MapPicture({ source, width, height }: PictureProps) {
  if (source) return <Image source={source} style={{ width, height, borderRadius: 12 }} />;
  return (
    <Svg width={width} height={height} viewBox="0 0 335 178" preserveAspectRatio="xMidYMid slice">
      <Rect width={335} height={178} rx={12} fill="#ECEEE8" />
      <Rect x={14} y={16} width={76} height={52} rx={8} fill="#CFE6D2" />
      <Path d="M0 132q84-24 168 2t167-10v54H0z" fill="#BFDDF0" />
      <Path d="M-4 96L340 52M108-4l34 190M246-4l-20 190" stroke="#FFFFFF" strokeWidth={10} />
      <Path d="M178 34a22 22 0 0 1 22 22c0 15-22 34-22 34s-22-19-22-34a22 22 0 0 1 22-22z" fill="#D84343" />
      <Path d="M178 47v18M169 56h18" stroke="#FFFFFF" strokeWidth={5} />
    </Svg>
  );
}
