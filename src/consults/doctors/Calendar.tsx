import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { View } from 'react-native';
import { dayText, normalizeTime, parseTime } from '../../trelliskit/rules/dates';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles, usePalette } from '../../trelliskit/views/theme';
import {
  AVAILABLE_COLOR,
  CALENDAR_DAYS,
  dayFromToday,
  type ScheduleDay,
  ScheduleDayStatus,
} from './schedule';

/** Returns the date that is `dayOffset` days after today, in the format "2026年12月25日". */
const longDateText = (dayOffset: number) => {
  const [year, month, day] = dayText(dayFromToday(dayOffset)).split('-');
  return `${year}年${month}月${day}日`;
};

interface DateRangeProps {
  /** The number of days from today to the calendar's first day. */
  startOffset: number;
  onMove(days: number): void;
}

/** Shows the calendar's date range, with buttons for the previous and next two weeks. */
export function DateRange({ startOffset, onMove }: DateRangeProps) {
  const themed = useCalendarStyles();
  const { primary } = usePalette();
  return (
    <View style={themed.range}>
      <Pressable
        style={themed.arrowButton}
        onPress={() => onMove(-CALENDAR_DAYS)}
        accessibilityRole="button"
        accessibilityLabel="前两周"
      >
        <ChevronLeft size={22} color={startOffset ? primary : colors.arrow} />
      </Pressable>
      <View style={themed.rangeDays}>
        <Text style={themed.rangeText}>{`${longDateText(startOffset)} - `}</Text>
        <Text style={themed.rangeText}>{longDateText(startOffset + CALENDAR_DAYS - 1)}</Text>
      </View>
      <Pressable
        style={themed.arrowButton}
        onPress={() => onMove(CALENDAR_DAYS)}
        accessibilityRole="button"
        accessibilityLabel="后两周"
      >
        <ChevronRight size={22} color={primary} />
      </Pressable>
    </View>
  );
}

const dayStatusLabels: Record<string, string> = {
  [ScheduleDayStatus.Available]: '有号',
  [ScheduleDayStatus.Full]: '约满',
  [ScheduleDayStatus.Away]: '停诊',
};
const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六'];
const weekdayOf = (date: string) => weekdays[parseTime(date)?.getDay() ?? -1];
const NO_SCHEDULE_LABEL = '没有排班';

interface CalendarProps {
  /** The number of days from today to the calendar's first day. */
  startOffset: number;
  days: readonly ScheduleDay[];
  /**
   * The latest availability of each date whose appointment slots have loaded, keyed by date. Takes precedence over the
   * availability in `days`.
   */
  latestStatuses: Readonly<Record<string, string>>;
  selected: ScheduleDay;
  onSelect(schedleDate: string): void;
}

/** Shows two weeks of a doctor's schedule with each day's availability. */
export function Calendar({ startOffset, days, latestStatuses, selected, onSelect }: CalendarProps) {
  const themed = useCalendarStyles();
  // Create a cell for every date, even if the platform sent no schedule for that date. A missing cell would shift the
  // later dates under the wrong weekday headings.
  const cells = Array.from({ length: CALENDAR_DAYS }, (_, index) => {
    const date = dayText(dayFromToday(startOffset + index));
    const day = days.find(({ schedleDate }) => normalizeTime(schedleDate).startsWith(date));
    const status = day ? (latestStatuses[day.schedleDate] ?? day.status) : ScheduleDayStatus.None;
    return { date, day, isAvailable: status === ScheduleDayStatus.Available, label: dayStatusLabels[status] };
  });
  return (
    <>
      <View style={themed.days} accessibilityRole="radiogroup">
        {cells.map(({ date, day, isAvailable, label }, index) => {
          const isSelected = day === selected;
          return (
            <Pressable
              key={date}
              style={themed.day}
              onPress={() => day && onSelect(day.schedleDate)}
              disabled={!day}
              accessibilityRole="radio"
              accessibilityState={{ checked: isSelected }}
              accessibilityLabel={`${date} ${label ?? NO_SCHEDULE_LABEL}`}
            >
              {index < 7 && <Text style={themed.weekday}>{weekdayOf(date)}</Text>}
              <View style={[themed.date, isSelected && themed.selectedDate]}>
                <Text
                  style={[
                    themed.dateText,
                    isAvailable && themed.availableDateText,
                    isSelected && themed.selectedText,
                  ]}
                >
                  {date.slice(8)}
                </Text>
              </View>
              <Text style={[themed.label, isAvailable && themed.availableLabel]}>{`•${label ?? ''}`}</Text>
            </Pressable>
          );
        })}
      </View>
      {cells.some(({ label }) => !label) && <Text style={themed.legend}>{`• ${NO_SCHEDULE_LABEL}`}</Text>}
    </>
  );
}

const useCalendarStyles = themedStyles(({ primary }) => ({
  range: { flexDirection: 'row', alignItems: 'center', marginHorizontal: -12 },
  arrowButton: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  rangeDays: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  rangeText: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: primary },
  // The negative margin widens the grid into the card's padding, so that day labels don't wrap on narrow phones.
  days: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, marginHorizontal: -12 },
  day: { width: `${100 / 7}%`, alignItems: 'center', justifyContent: 'flex-end' },
  weekday: { paddingBottom: 4, fontSize: 13, color: colors.tertiaryText },
  date: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  selectedDate: { backgroundColor: primary },
  dateText: { fontSize: 17, color: colors.tertiaryText },
  availableDateText: { fontWeight: '600', color: colors.text },
  selectedText: { fontWeight: '600', color: '#FFFFFF' },
  label: { fontSize: 13, lineHeight: 17, color: colors.tertiaryText },
  legend: { marginTop: 10, fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  availableLabel: { fontWeight: '600', color: AVAILABLE_COLOR },
}));
