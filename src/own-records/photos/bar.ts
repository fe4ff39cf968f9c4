import { themedStyles } from '../../trelliskit/views/theme';

/** The strip in the edition's colour on top of the classes. */
export const useBarStyles = themedStyles(({ ink }) => ({
  bar: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    backgroundColor: ink,
  },
  sheet: { borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  title: { flex: 1, fontSize: 17, fontWeight: '600', color: '#FFFFFF' },
  text: { fontSize: 16, color: '#FFFFFF' },
  action: { height: 50, justifyContent: 'center', paddingLeft: 16 },
}));
