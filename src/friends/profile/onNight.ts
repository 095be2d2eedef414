/** Tiles and rows that lead to the night side, or show what runs right now, are dark in every theme. */
export const onNight = { ground: '#1C1210', ink: '#F5EDE6', soft: '#B8A699' };
