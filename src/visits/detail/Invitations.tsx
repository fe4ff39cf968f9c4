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
import { hearsOfFollowUps } from '../rules';
import type { VisitSummary } from '../visit';

interface InvitationsProps {
  visit: VisitSummary;
  /** The visit's unparsed fields, to pass to the host. */
  sent: Fields;
  answered(): void;
}

/** Invites the user to rate the visit and to fill in the inpatient follow-up form. The host provides both pages. */
export function Invitations({ visit, sent, answered }: InvitationsProps) {
  const { service, host } = useService();
  const navigation = useNavigation();
  const [evaluates, setEvaluates] = useState(visit.isEvaluate === '1');
  const [followsUp, setFollowsUp] = useState(visit.followUpStatus === '2');
  useHostEvent('reportVoteSuccess', () => {
    // Hide the invitation to rate the visit only if this screen is focused. The same event also fires when the user
    // rates a report on another screen.
    if (navigation.isFocused()) setEvaluates(false);
    answered();
  });
  const evaluate = () => host.send('Evaluate', { RnPage: 'visiteRecord', parmas: sent });
  const decline = () => {
    host.send('Evaluate', { RnPage: 'notEvaluate', parmas: sent });
    setEvaluates(false);
    markViewChanged();
  };
  const fillIn = () => host.send('FollowUp', { RnPage: 'visiteRecord', parmas: sent });
  const news = hearsOfFollowUps(service) && (
    <FollowUpNews
      hear={() => {
        setFollowsUp(false);
        answered();
      }}
    />
  );
  if (!evaluates && !followsUp) return news;
  return (
    <View style={styles.panel}>
      {news}
      {evaluates && (
        <View style={styles.row}>
          <Text style={styles.text} onPress={evaluate}>
            请您对本次就医进行评价
          </Text>
          <Pressable style={styles.decline} hitSlop={6} onPress={decline} accessibilityRole="button">
            <Text style={styles.declineText}>不评价</Text>
          </Pressable>
          <Button text="立即评价" kind="chosen" onPress={evaluate} />
        </View>
      )}
      {followsUp && (
        <View style={[styles.row, evaluates && styles.next]}>
          <Text style={styles.text} onPress={fillIn}>
            请您针对本次住院情况填写医德医风随访表
          </Text>
          <Button text="立即填写" kind="chosen" onPress={fillIn} />
        </View>
      )}
    </View>
  );
}

/**
 * Calls `hear` when the host reports that the user submitted the follow-up form. This listener is a component because a
 * component can be rendered conditionally, whereas a hook can't be called conditionally.
 */
function FollowUpNews({ hear }: { hear(): void }) {
  useHostEvent('reportFollowUpSuccess', hear);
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
  next: { borderTopWidth: 1, borderColor: colors.line },
  text: { flex: 1, fontSize: 14, lineHeight: 20 },
  decline: { minHeight: 44, justifyContent: 'center' },
  declineText: { fontSize: 14, color: colors.tertiaryText },
});
