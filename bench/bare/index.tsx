// What the app is measured against: the libraries its first screen stands on, and none of its own code.
import { registerRootComponent } from 'expo';
import { useFonts } from 'expo-font';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import axios from 'axios';
import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { TextInput, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import Svg from 'react-native-svg';
import { io } from 'socket.io-client';

const Stack = createNativeStackNavigator();
i18next.use(initReactI18next).init({ lng: 'es', resources: {}, initAsync: false, showSupportNotice: false });
Object.assign(globalThis, { used: [axios, io, createBottomTabNavigator] }); // or the bundler would leave them out

const Bare = () => (
  <View>
    <Svg />
    <TextInput />
  </View>
);

function App() {
  const [ready] = useFonts({ Inter: require('../../assets/fonts/Inter_400Regular.ttf') });
  if (!ready) return null;
  return (
    <SafeAreaProvider>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Bare" component={Bare} />
        </Stack.Navigator>
      </NavigationContainer>
    </SafeAreaProvider>
  );
}

registerRootComponent(App);
