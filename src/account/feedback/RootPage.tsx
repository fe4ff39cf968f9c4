import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import MessageSquarePlus from 'lucide-react-native/icons/message-square-plus';
import { View } from 'react-native';
import { FormGroup } from '../../trelliskit/form';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { ErrorView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { type Icon, ScrollPage } from '../../trelliskit/views';
import { Heading } from '../../trelliskit/views/facts';
import { MenuRow } from '../../trelliskit/views/menu';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { themedStyles } from '../../trelliskit/views/theme';
import { feedbackOperations } from '../operations';
import { isFeedbackService } from '../rules';
import { parseCategories } from './question';

/**
 * The feedback start page, shared by several services. It links to the question form and the user's past questions. In
 * the `MyFeedBack` service, it also lists the FAQ categories.
 */
export function RootPage() {
  const service = useService();
  const navigate = useNavigate();
  const themed = useTileStyles();
  useHeader({ title: '意见反馈' });
  return (
    <ScrollPage>
      <View style={themed.tiles}>
        <Tile text="反馈新问题" icon={MessageSquarePlus} onPress={() => navigate('CreateProblemPage')} />
        <Tile text="反馈记录" icon={ClipboardList} onPress={() => navigate('HistoryProblemPage')} />
      </View>
      {isFeedbackService(service) && <QuestionCategories />}
    </ScrollPage>
  );
}

function QuestionCategories() {
  const { launch, call } = useService();
  const navigate = useNavigate();
  const {
    data: categories,
    failure,
    loading,
    reload,
  } = useLoad(() => {
    const { app: appCode, hospitalNo } = launch;
    return call(feedbackOperations.QuestionCommonType, { appCode, hospitalNo }, { parse: parseCategories });
  }, []);
  if (failure && !loading && !categories) return <ErrorView failure={failure} onRetry={reload} />;
  if (!categories?.length) return null;
  return (
    <>
      <Heading text="常见问题" icon={CircleQuestionMark} tinted betweenCards />
      <FormGroup>
        {categories.map(category => (
          <MenuRow
            key={String(category.classId)}
            text={category.className}
            onPress={() => navigate('QuestionListPage', { listItem: category })}
          />
        ))}
      </FormGroup>
    </>
  );
}

function Tile({ text, icon: Icon, onPress }: { text: string; icon: Icon; onPress(): void }) {
  const themed = useTileStyles();
  return (
    <Pressable style={themed.tile} onPress={onPress} accessibilityRole="button">
      <Icon size={24} color="#FFFFFF" strokeWidth={1.8} />
      <Text style={themed.text}>{text}</Text>
    </Pressable>
  );
}

const useTileStyles = themedStyles(({ primary }) => ({
  tiles: { flexDirection: 'row', gap: 12, marginBottom: 8 },
  tile: {
    flex: 1,
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    backgroundColor: primary,
  },
  text: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: '#FFFFFF' },
}));
