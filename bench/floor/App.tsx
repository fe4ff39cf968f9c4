import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
// biome-ignore lint/style/noRestrictedImports: nothing of the system belongs here
import { AppRegistry, Text } from 'react-native';

// The least that an app of these libraries can be: one screen with one line.
const Stack = createNativeStackNavigator();
const Line = () => <Text>One line of text</Text>;

AppRegistry.registerComponent('Floor', () => () => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Floor" component={Line} />
    </Stack.Navigator>
  </NavigationContainer>
));
