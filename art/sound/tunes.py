"""The melodies that come back all over the game, and the chords below them."""

THEME = ("A4:1.5 D5:.5 E5:.5 F#5:1 D5:.5  F#5:1.5 E5:.5 D5:1 B4:1  B4:1.5 D5:.5 E5:.5 F#5:1 D5:.5  E5:3 A4:.5 B4:.5 "
         "A4:1.5 D5:.5 E5:.5 F#5:1 A5:.5  A5:1.5 F#5:.5 E5:1 C#5:1  B4:.5 D5:.5 G5:1 F#5:.5 E5:1 C#5:.5  D5:3 r:1")
BELOW = ("F#4:1.5 A4:.5 C#5:.5 D5:1 A4:.5  D5:1.5 C#5:.5 B4:1 F#4:1  G4:1.5 B4:.5 C#5:.5 D5:1 B4:.5  C#5:3 r:1 "
         "F#4:1.5 A4:.5 C#5:.5 D5:1 F#5:.5  F#5:1.5 C#5:.5 C#5:1 A4:1  G4:.5 B4:.5 D5:1 D5:.5 C#5:1 A4:.5  A4:3 r:1")
THEME_CHORDS = "D | Bm7 | G | A | D | F#m | G A | D"
BRIDGE = ("G5:1.5 F#5:.5 G5:1 B5:1  A5:1.5 G5:.5 E5:2  F#5:1.5 E5:.5 F#5:1 A5:1  F#5:1.5 E5:.5 D5:2 "
          "E5:1 F#5:1 G5:1 B5:1  A5:2 F#5:1 D5:1  D5:1 F5:1 Bb5:1.5 A5:.5  G5:2 A5:2")
BRIDGE_CHORDS = "G | A | F#m | Bm | Em | D/F# | Bb | C A7"
HORNS = "A3:2 D4:2  F#4:2 D4:2  B3:2 D4:2  E4:4  F#4:4  E4:2 C#4:2  D4:2 E4:2  F#4:4"
VAMP = "D | G/D | D | A7"

BATTLE_TUNE = ("D5:.75 D5:.25 F5:.5 D5:.5 A5:1.5 G5:.5  F5:.75 F5:.25 G5:.5 F5:.5 D5:2  "
               "E5:.75 E5:.25 G5:.5 E5:.5 C5:1.5 D5:.5  E5:1 C#5:.5 E5:.5 A4:2  "
               "D5:.75 D5:.25 F5:.5 D5:.5 A5:1.5 Bb5:.5  Bb5:.75 A5:.25 G5:.5 F5:.5 D5:2  "
               "Bb4:.75 D5:.25 G5:.5 Bb5:.5 A5:1 G5:1  A5:2.5 r:1.5")
BATTLE_ANSWER = ("C5:1 F5:1 A5:1.5 G5:.5  G5:1 E5:1 C5:2  D5:1 G5:1 Bb5:1.5 A5:.5  A5:1 F5:1 D5:2  "
                 "F5:1 Bb5:1 D6:1.5 C6:.5  C6:1 A5:1 F5:2  G5:.5 A5:.5 Bb5:1 A5:.5 G5:.5 F5:1  E5:2 A5:2")
BATTLE_RISE = ("D5:1.5 F5:1.5 Bb5:1  G5:1.5 A5:.5 G5:1 E5:1  F5:.5 E5:.5 D5:1 A4:2  r:1 D5:.5 E5:.5 F5:1 G5:1  "
               "F5:1.5 D5:1.5 Bb5:1  C6:1.5 Bb5:.5 G5:2  A5:3 G5:1  A5:4")
TUNE = "Dm | Bb | C | A | Dm | Bb | Gm | A", BATTLE_TUNE
ANSWER = "F | C | Gm | Dm | Bb | F | Gm | A", BATTLE_ANSWER
RISE = "Bb | C | Dm | Dm | Bb | C | A | A7", BATTLE_RISE
BATTLE = TUNE, ANSWER, TUNE, RISE, ANSWER, TUNE

# The theme as it sounds when all is at stake.
DARK_THEME = "Dm | Bb | Gm | A | Dm | F C | Gm A | Dm", (
    "A4:1.5 D5:.5 E5:.5 F5:1 D5:.5  F5:1.5 E5:.5 D5:1 Bb4:1  Bb4:1.5 D5:.5 E5:.5 G5:1 D5:.5  E5:3 A4:.5 C#5:.5 "
    "D5:1.5 D5:.5 E5:.5 F5:1 A5:.5  A5:1.5 F5:.5 E5:1 C5:1  "
    "Bb4:.5 D5:.5 G5:1 E5:.5 C#5:.5 E5:1  D5:2.5 A4:.5 A4:.5 C5:.5")
