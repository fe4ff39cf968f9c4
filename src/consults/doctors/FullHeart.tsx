import Heart from 'lucide-react-native/icons/heart';
import type { Icon } from '../../trelliskit/views';

/** Marks a favourite. */
export const FullHeart: Icon = ({ size, color }) => <Heart size={size} color={color} fill={color} />;
