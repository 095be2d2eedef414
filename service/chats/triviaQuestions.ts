/*
 * Turns a hand-kept table of quiz questions into the flat list that `TRIVIA` hands out. Each row
 * is a tuple of the question, its choices and the zero-based place of the right choice, filed
 * under a category name that becomes part of the finished record. The flattening runs once, when
 * the module loads, so nothing here changes between games. The compiler checks neither that a row
 * has four choices nor that its number points at one of them. Whoever reorders choices must move
 * the number too: for the baby kangaroo, 2 means 'Joey' only while 'Joey' stands third.
 */
import type { TriviaQuestion } from '@/rules';

/** By category: the question, its four choices, and the place of the right one. */
const QUESTIONS: Record<string, [q: string, choices: string[], answer: number][]> = {
  Nature: [
    [
      'Which is the largest animal alive today?',
      ['African elephant', 'Blue whale', 'Whale shark', 'Giant squid'],
      1,
    ],
    ['What is a baby kangaroo called?', ['Cub', 'Calf', 'Joey', 'Kid'], 2],
    ['Which of these birds can fly backward?', ['Hummingbird', 'Eagle', 'Swan', 'Crow'], 0],
    ['What do giant pandas eat most?', ['Fish', 'Honey', 'Acorns', 'Bamboo'], 3],
    ['How many hearts does an octopus have?', ['One', 'Two', 'Three', 'Eight'], 2],
    ['Which of these sea animals is a mammal?', ['Dolphin', 'Shark', 'Sea turtle', 'Octopus'], 0],
    ['Which tree grows from an acorn?', ['Maple', 'Oak', 'Pine', 'Birch'], 1],
    ['Which land animal runs fastest?', ['Lion', 'Horse', 'Ostrich', 'Cheetah'], 3],
    ['How many legs does a spider have?', ['Six', 'Eight', 'Ten', 'Twelve'], 1],
    ['What is a group of wolves called?', ['A herd', 'A flock', 'A pack', 'A school'], 2],
  ],
  Geography: [
    ['Which is the largest ocean?', ['Atlantic', 'Indian', 'Arctic', 'Pacific'], 3],
    ['What is the capital of Japan?', ['Tokyo', 'Kyoto', 'Osaka', 'Seoul'], 0],
    ['In which country is Machu Picchu?', ['Mexico', 'Peru', 'Chile', 'Brazil'], 1],
    ['On which continent is the Sahara?', ['Asia', 'Australia', 'Africa', 'South America'], 2],
    ['What is the capital of Canada?', ['Toronto', 'Vancouver', 'Montreal', 'Ottawa'], 3],
    [
      'Which mountain rises highest above sea level?',
      ['Mount Everest', 'K2', 'Kilimanjaro', 'Mont Blanc'],
      0,
    ],
    ['Which country is shaped like a boot?', ['Greece', 'Portugal', 'Italy', 'Norway'], 2],
    ['Which river flows through London?', ['Seine', 'Thames', 'Danube', 'Rhine'], 1],
    ['Which is the smallest country in the world?', ['Monaco', 'Malta', 'San Marino', 'Vatican City'], 3],
    [
      'Which sea lies between Europe and Africa?',
      ['Baltic Sea', 'Mediterranean Sea', 'Caribbean Sea', 'Coral Sea'],
      1,
    ],
  ],
  Science: [
    ['Which planet is called the Red Planet?', ['Mars', 'Venus', 'Saturn', 'Neptune'], 0],
    [
      'Which two elements make up water?',
      ['Carbon and oxygen', 'Hydrogen and helium', 'Hydrogen and oxygen', 'Nitrogen and oxygen'],
      2,
    ],
    [
      'Which force pulls a dropped ball to the ground?',
      ['Magnetism', 'Gravity', 'Friction', 'Electricity'],
      1,
    ],
    ['Which is the largest planet of our solar system?', ['Earth', 'Saturn', 'Uranus', 'Jupiter'], 3],
    ['How many bones does an adult human usually have?', ['106', '206', '306', '406'], 1],
    [
      'Which gas do plants take from the air to make their food?',
      ['Carbon dioxide', 'Oxygen', 'Helium', 'Nitrogen'],
      0,
    ],
    ['At how many degrees Celsius does water boil at sea level?', ['50', '80', '90', '100'], 3],
    ['What does a thermometer measure?', ['Weight', 'Speed', 'Temperature', 'Distance'], 2],
    ['Which of these travels fastest?', ['Sound', 'A rocket', 'A jet plane', 'Light'], 3],
    ['What is the center of an atom called?', ['Nucleus', 'Electron', 'Molecule', 'Shell'], 0],
  ],
  Food: [
    ['What is guacamole mainly made of?', ['Cucumbers', 'Peas', 'Avocados', 'Limes'], 2],
    ['Which fruit becomes a raisin when dried?', ['Plum', 'Grape', 'Fig', 'Cherry'], 1],
    ['Which country is paella from?', ['Spain', 'Mexico', 'Greece', 'Thailand'], 0],
    ['What makes bread dough rise?', ['Salt', 'Butter', 'Flour', 'Yeast'], 3],
    ['What is hummus mainly made of?', ['Lentils', 'Potatoes', 'Chickpeas', 'Rice'], 2],
    ['Which nuts are in marzipan?', ['Almonds', 'Walnuts', 'Peanuts', 'Cashews'], 0],
    ['What is tofu made from?', ['Milk', 'Soybeans', 'Eggs', 'Mushrooms'], 1],
    ['Which spice comes from a crocus flower?', ['Cinnamon', 'Ginger', 'Nutmeg', 'Saffron'], 3],
  ],
  'Pop culture': [
    [
      'In which movie does a clownfish search for his son?',
      ['Moana', 'Finding Nemo', 'Shark Tale', 'Ponyo'],
      1,
    ],
    ["What is the name of Harry Potter's owl?", ['Errol', 'Fawkes', 'Hedwig', 'Crookshanks'], 2],
    ['Which city does Batman protect?', ['Gotham City', 'Metropolis', 'Springfield', 'Emerald City'], 0],
    [
      'Which Pokémon has a tail shaped like a lightning bolt?',
      ['Squirtle', 'Bulbasaur', 'Charmander', 'Pikachu'],
      3,
    ],
    ['Which band sang “Yellow Submarine”?', ['ABBA', 'Queen', 'The Beatles', 'The Beach Boys'], 2],
    ['How many rings are on the Olympic flag?', ['Four', 'Five', 'Six', 'Seven'], 1],
    ['In which game do players hide from creepers?', ['Minecraft', 'Tetris', 'Pac-Man', 'Mario Kart'], 0],
    ['What kind of animal is Sonic, the video game hero?', ['Fox', 'Rabbit', 'Cat', 'Hedgehog'], 3],
  ],
  History: [
    [
      'Who was the first person to walk on the Moon?',
      ['Yuri Gagarin', 'Buzz Aldrin', 'Neil Armstrong', 'John Glenn'],
      2,
    ],
    ['Who built the pyramids of Giza?', ['The Egyptians', 'The Romans', 'The Vikings', 'The Aztecs'], 0],
    ['In which year did the Berlin Wall fall?', ['1969', '1979', '1999', '1989'], 3],
    ['Which ship sank on its first voyage in 1912?', ['Mayflower', 'Titanic', 'Endeavour', 'Santa María'], 1],
    [
      'Who painted the Mona Lisa?',
      ['Michelangelo', 'Vincent van Gogh', 'Leonardo da Vinci', 'Claude Monet'],
      2,
    ],
    ['In which country were the ancient Olympic Games held?', ['Italy', 'Greece', 'Egypt', 'Turkey'], 1],
  ],
  Words: [
    ['Which word means the opposite of “ancient”?', ['Modern', 'Huge', 'Quiet', 'Heavy'], 0],
    ['What is a word that reads the same backward called?', ['Synonym', 'Acronym', 'Rhyme', 'Palindrome'], 3],
    ['What does “nocturnal” mean?', ['Always hungry', 'Active at night', 'Very old', 'Afraid of water'], 1],
    ['Which spelling is right?', ['Neccessary', 'Necesary', 'Necessary', 'Neccesary'], 2],
    ['How many letters does the English alphabet have?', ['24', '25', '28', '26'], 3],
    ['Which word is a noun?', ['Happiness', 'Happy', 'Happily', 'Happier'], 0],
  ],
};

/**
 * Spreads each category's rows into one array and writes the category's name into every record.
 * `Object.entries` keeps the order of the table for names like these, so the ten Nature questions
 * take places 0 to 9 and Geography starts at 10; a name that looks like a whole number would jump
 * to the front. The first record has category 'Nature' and answer 1, which is 'Blue whale'. The
 * `choices` arrays are those of the table, not copies: shuffling one in place would leave `answer`
 * pointing at the wrong choice for everybody who reads the list later, so shuffle a copy.
 */
export const TRIVIA: TriviaQuestion[] = Object.entries(QUESTIONS).flatMap(([category, questions]) =>
  questions.map(([q, choices, answer]) => ({ q, choices, category, answer })),
);
