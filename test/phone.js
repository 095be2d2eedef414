require('react-native-reanimated').setUpTests();
// Otherwise its clocks keep a test run alive for minutes.
require('@tanstack/react-query').environmentManager.setIsServer(() => true);
// A busy machine needs longer than a second to draw a screen.
require('@testing-library/react-native').configure({ asyncUtilTimeout: 10_000 });
// The app is in front, as its tests look at it.
require('react-native').AppState.currentState = 'active';
// What would be tried again has no app left to do it in.
afterAll(() => require('../src/core/session').endSessionLocally());
