import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
// biome-ignore lint/style/noRestrictedImports: this baseline app must not use any of our own code
import { AppRegistry, Text } from 'react-native';

// This minimal app is the baseline for the start-up benchmark. It uses the same navigation libraries as the services,
// but shows only one line of text.
const Stack = createNativeStackNavigator();
const Line = () => <Text>One line of text</Text>;

AppRegistry.registerComponent('Floor', () => () => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Floor" component={Line} />
    </Stack.Navigator>
  </NavigationContainer>
));
