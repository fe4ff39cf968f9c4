import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { markViewChanged } from '../../trelliskit/device/doubleTap';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import type { Fields } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { supportsFollowUpEvent } from '../rules';
import type { VisitSummary } from '../visit';

interface InvitationsProps {
  visit: VisitSummary;
  /** The visit's unparsed fields, to pass to the host. */
  rawVisit: Fields;
  onFollowUpSubmitted(): void;
}

/** Invites the user to rate the visit and to fill in the inpatient follow-up form. The host provides both pages. */
export function Invitations({ visit, rawVisit, onFollowUpSubmitted }: InvitationsProps) {
  const { service, host } = useService();
  const navigation = useNavigation();
  const [showsRatingInvitation, setShowsRatingInvitation] = useState(visit.isEvaluate === '1');
  const [needsFollowUp, setNeedsFollowUp] = useState(visit.followUpStatus === '2');
  useHostEvent('reportVoteSuccess', () => {
    // Hide the invitation to rate the visit only if this screen is focused. The same event also fires when the user
    // rates a report on another screen.
    if (navigation.isFocused()) setShowsRatingInvitation(false);
  });
  const openRatingPage = () => host.send('Evaluate', { RnPage: 'visiteRecord', parmas: rawVisit });
  const declineRating = () => {
    host.send('Evaluate', { RnPage: 'notEvaluate', parmas: rawVisit });
    setShowsRatingInvitation(false);
    markViewChanged();
  };
  const openFollowUpForm = () => host.send('FollowUp', { RnPage: 'visiteRecord', parmas: rawVisit });
  const followUpListener = supportsFollowUpEvent(service) && (
    <FollowUpListener
      onSubmitted={() => {
        setNeedsFollowUp(false);
        onFollowUpSubmitted();
      }}
    />
  );
  if (!showsRatingInvitation && !needsFollowUp) return followUpListener;
  return (
    <View style={styles.panel}>
      {followUpListener}
      {showsRatingInvitation && (
        <View style={styles.row}>
          <Text style={styles.text} onPress={openRatingPage}>
            请您对本次就医进行评价
          </Text>
          <Pressable style={styles.decline} hitSlop={6} onPress={declineRating} accessibilityRole="button">
            <Text style={styles.declineText}>不评价</Text>
          </Pressable>
          <Button text="立即评价" kind="outlined" onPress={openRatingPage} />
        </View>
      )}
      {needsFollowUp && (
        <View style={[styles.row, showsRatingInvitation && styles.withDivider]}>
          <Text style={styles.text} onPress={openFollowUpForm}>
            请您针对本次住院情况填写医德医风随访表
          </Text>
          <Button text="立即填写" kind="outlined" onPress={openFollowUpForm} />
        </View>
      )}
    </View>
  );
}

/**
 * Calls `onSubmitted` when the host reports that the user submitted the follow-up form. This listener is a component
 * because a component can be rendered conditionally, whereas a hook can't be called conditionally.
 */
function FollowUpListener({ onSubmitted }: { onSubmitted(): void }) {
  useHostEvent('reportFollowUpSuccess', onSubmitted);
  return undefined;
}

const styles = StyleSheet.create({
  // The negative margins make the panel nearly as wide as the card that contains it.
  panel: {
    marginTop: 4,
    marginHorizontal: -8,
    marginBottom: -8,
    borderRadius: 8,
    paddingHorizontal: 12,
    backgroundColor: colors.card,
  },
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 6, gap: 8 },
  withDivider: { borderTopWidth: 1, borderColor: colors.line },
  text: { flex: 1, fontSize: 14, lineHeight: 20 },
  decline: { minHeight: 44, justifyContent: 'center' },
  declineText: { fontSize: 14, color: colors.tertiaryText },
});
