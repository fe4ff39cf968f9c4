import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Pills } from '../../trelliskit/views/tabs';
import { Documents } from './Documents';
import { loadReportTypes } from './reportTypes';

interface CategoryViewProps {
  title: string;
  pid?: string;
  sourceModule: string;
}

/** Lists a patient's documents. The user selects a report type, and can then filter by a subtype. */
export function CategoryView({ title, ...listProps }: CategoryViewProps) {
  const service = useService();
  useHeader({ title });
  const [selectedIndex, setSelectedIndex] = useState(0);
  const reportTypes = useLoad(() => loadReportTypes(service, listProps.pid), [listProps.pid]);
  return (
    <Loaded load={reportTypes}>
      {groups => {
        const typeGroup = groups[selectedIndex];
        if (!typeGroup) return <EmptyView icon={FileText} />;
        const header = (
          <Pills
            labels={groups.map(({ reportTypeName }) => reportTypeName)}
            selectedIndex={selectedIndex}
            onSelect={setSelectedIndex}
          />
        );
        return <Documents key={selectedIndex} {...listProps} group={typeGroup} header={header} />;
      }}
    </Loaded>
  );
}
