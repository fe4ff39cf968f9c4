import ExternalLink from 'lucide-react-native/icons/external-link';
import Navigation from 'lucide-react-native/icons/navigation';
import Phone from 'lucide-react-native/icons/phone';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { byEdition } from '../../trelliskit/service/editions';
import { type Icon, useBottomInset } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { callPhone, openWebsite, showDirections } from '../../trelliskit/with-host/places';
import { BuildingPicture, MapPicture } from './pictures';
import { type HospitalIntroduction, introductions, type PhoneLine } from './records';

const LINK_COLOR = '#316EE8';

const introductionOf = byEdition<HospitalIntroduction | undefined>(introductions, undefined);

/** Shows the hospital's address, contact details and introduction. */
export function HospitalIntroducePage() {
  const record = introductionOf(useService());
  useHeader({ title: record?.hospitalName ?? '医院介绍' });
  return record ? <Introduction {...record} /> : <EmptyView />;
}

function Introduction(record: HospitalIntroduction) {
  const service = useService();
  const {
    hospitalName,
    destination = hospitalName,
    coordinates,
    phone: phoneLines,
    email: emailAddresses,
    website,
  } = record;
  const { width } = useWindowDimensions();
  const bottomInset = useBottomInset();
  const pictureHeight = (218 * width) / 375;
  const openDirections = () => {
    if (coordinates) showDirections(service, destination, coordinates);
  };
  return (
    <ScrollView contentContainerStyle={{ paddingBottom: 24 + bottomInset, gap: 8 }}>
      <View style={styles.block}>
        <BuildingPicture source={record.hospitalImage} width={width} height={pictureHeight} />
        <Section title="医院地址">
          <Text style={styles.text} selectable>
            {record.address}
          </Text>
          {(coordinates || record.mapImage) && (
            <Pressable
              onPress={openDirections}
              disabled={!coordinates}
              accessibilityRole="button"
              accessibilityLabel={`到${hospitalName}去`}
              style={styles.map}
            >
              <MapPicture source={record.mapImage} width={width - 40} height={pictureHeight - 40} />
              {coordinates && (
                <View style={styles.directionsIcon}>
                  <Navigation size={20} color="#FFFFFF" />
                </View>
              )}
            </Pressable>
          )}
        </Section>
      </View>
      {(phoneLines || emailAddresses || website) && (
        <View style={styles.block}>
          {phoneLines && (
            <Section title="联系电话">
              <View style={styles.numbers}>
                {phoneLines.map(phoneLine => (
                  <PhoneNumbers key={phoneLine.numbers.join()} {...phoneLine} />
                ))}
              </View>
            </Section>
          )}
          {emailAddresses && (
            <Section title="医院邮箱" hasDivider={!!phoneLines}>
              {emailAddresses.map(emailAddress => (
                <Text key={emailAddress} style={styles.link} selectable>
                  {emailAddress}
                </Text>
              ))}
            </Section>
          )}
          {website && (
            <Section title="医院网址" hasDivider={!!(phoneLines || emailAddresses)}>
              <Link icon={ExternalLink} onPress={() => openWebsite(service, website)} role="link">
                <Text style={[styles.link, styles.underlined]}>{website}</Text>
              </Link>
            </Section>
          )}
        </View>
      )}
      <View style={styles.block}>
        <Section title="医院介绍">
          <Text style={styles.text}>{record.introduce}</Text>
        </Section>
      </View>
    </ScrollView>
  );
}

function PhoneNumbers({ label, numbers, remark }: PhoneLine) {
  const service = useService();
  return (
    <View>
      {!!label && <Text style={styles.label}>{label}</Text>}
      <View style={styles.numbers}>
        {numbers.map(number => (
          <Link key={number} icon={Phone} onPress={() => callPhone(service, number)} role="button">
            <Text style={[styles.link, styles.number]}>
              {number}
              {!!remark && <Text style={styles.remark}>{`  ${remark}`}</Text>}
            </Text>
          </Link>
        ))}
      </View>
    </View>
  );
}

interface LinkProps {
  icon: Icon;
  onPress(): void;
  role: 'button' | 'link';
  children: ReactNode;
}

const Link = ({ icon: Icon, onPress, role, children }: LinkProps) => (
  <Pressable style={styles.row} hitSlop={8} onPress={() => onPress()} accessibilityRole={role}>
    <View style={styles.texts}>{children}</View>
    <View style={styles.iconCircle}>
      <Icon size={16} color={LINK_COLOR} />
    </View>
  </Pressable>
);

interface SectionProps {
  title: string;
  children: ReactNode;
  /** Adds a divider above the section. Set this if the section is not the first in its block. */
  hasDivider?: boolean;
}

function Section({ title, children, hasDivider }: SectionProps) {
  const { brand } = usePalette();
  return (
    <View style={[styles.section, hasDivider && styles.withDivider]}>
      <View style={styles.title}>
        <View style={[styles.bar, { backgroundColor: brand }]} />
        <Text style={styles.titleText} accessibilityRole="header">
          {title}
        </Text>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { backgroundColor: colors.card },
  section: { marginHorizontal: 20, paddingVertical: 12, gap: 3 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  title: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  bar: { width: 3, height: 14 },
  titleText: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText },
  text: { fontSize: 15, lineHeight: 22 },
  map: { marginTop: 10, marginBottom: 4 },
  directionsIcon: {
    position: 'absolute',
    right: 12,
    bottom: 12,
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: LINK_COLOR,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
  numbers: { gap: 16 },
  label: { marginTop: 8, marginBottom: 4, fontSize: 15, lineHeight: 22 },
  row: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  // The icon's circle is taller than the text. The negative margin keeps the circle from increasing the row's height.
  iconCircle: {
    width: 32,
    height: 32,
    marginVertical: -8,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#EAF1FE',
  },
  link: { fontSize: 15, lineHeight: 24, color: LINK_COLOR },
  number: { fontSize: 16, fontWeight: '600' },
  underlined: { textDecorationLine: 'underline' },
  remark: { fontSize: 15, fontWeight: '400', color: colors.text },
});
