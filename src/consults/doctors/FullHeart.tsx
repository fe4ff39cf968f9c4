import Heart from 'lucide-react-native/icons/heart';
import type { Icon } from '../../trelliskit/views';

/** A filled heart icon that marks a favourite doctor. */
export const FullHeart: Icon = ({ size, color }) => <Heart size={size} color={color} fill={color} />;
