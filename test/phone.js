require('react-native-reanimated').setUpTests();
// Otherwise its clocks keep a test run alive for minutes.
require('@tanstack/react-query').environmentManager.setIsServer(() => true);
