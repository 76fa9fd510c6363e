"""Our songs: what is sung and what is played. A line has a note for each syllable, as pitch:beats, and
begins with a bar. WORDS says how they sound, see voice.py; a dot parts the syllables."""
from dataclasses import dataclass


@dataclass
class Song:
    name: str
    band: str
    tempo: float  # beats a minute
    beats: int    # in a bar
    bars: int     # for a line
    chords: str   # for each bar; those of each line end with /
    lines: list


SINGER = "Teapot Choir"

SONGS = [
    Song("Lanterns", "evening", 84, 4, 2,
         "D | Bm / G | A / D | F#m / G A | D / G | A / F#m | Bm / G | A / G A | D", [
             ("Hang a lan-tern on the wa-ter",
              "F#4:1 E4:.5 F#4:1 A4:.5 F#4:.5 E4:.5 F#4:1.5 D4:1.5"),
             ("Watch it wan-der, warm and slow", "G4:1 F#4:.5 G4:1 B4:.5 A4:.5 G4:.5 E4:3"),
             ("Eve-ry light that leaves the har-bour",
              "F#4:1 E4:.5 F#4:1 A4:.5 B4:.5 A4:.5 A4:1.5 F#4:1.5"),
             ("Knows a place it wants to go", "B4:1 A4:.5 G4:1 F#4:.5 E4:.5 C#4:.5 D4:3"),
             ("Oh, we are lan-terns, small and bright",
              "B4:1 A4:.5 B4:.5 D5:1 B4:1 C#5:1 B4:.5 A4:1.5"),
             ("Drift-ing soft-ly through the night", "A4:1 F#4:.5 A4:1 C#5:.5 B4:.5 A4:.5 B4:3"),
             ("When the dark is deep and wide", "B4:1 A4:.5 B4:1 D5:.5 C#5:.5 B4:.5 C#5:3"),
             ("I am float-ing by your side", "D5:1 B4:.5 A4:1 F#4:.5 E4:.5 C#4:.5 D4:4")]),
    Song("Raincoat", "street", 112, 4, 2,
         "G | C / G | D / G | C / D | G / C | G / D | Em / C | G / D | G", [
             ("Pud-dles on the pave-ment, jump right in",
              "D4:.5 E4:.5 G4:.5 A4:.5 B4:1 A4:1 C5:1 A4:1 G4:1.5"),
             ("Yel-low lit-tle rain-coat, sil-ly grin",
              "D4:.5 E4:.5 G4:.5 A4:.5 B4:1 G4:1 A4:1 B4:1 A4:1.5"),
             ("Thun-der beats a drum for you and me",
              "D4:.5 E4:.5 G4:.5 A4:.5 B4:1 D5:1 C5:1 A4:1 G4:1.5"),
             ("Clouds are on-ly ket-tles mak-ing tea",
              "F#4:.5 G4:.5 A4:.5 B4:.5 C5:1 A4:1 B4:1 A4:1 G4:1.5"),
             ("Let it rain, let it rain a while", "E4:.5 G4:.5 C5:2 B4:.5 C5:.5 D5:1 B4:1 G4:1.5"),
             ("Two wet shoes and one big smile", "A4:1 A4:1 F#4:1 A4:1 B4:1 A4:1 G4:1.5"),
             ("Let it rain, let it pour", "E4:.5 G4:.5 C5:2 B4:.5 C5:.5 D5:3"),
             ("Sun will find us at the door", "C5:1 B4:.5 A4:1 B4:.5 A4:.5 F#4:.5 G4:3.5")]),
    Song("Homeward", "waltz", 138, 3, 4,
         "F | Dm | Gm | C / F | F | C7 | F / Bb | F | Gm | C / F | Dm | C | F /"
         "Bb | C | Am | Dm / Gm | C | F | F / Bb | C | Am | Dm / Gm | C7 | F | F", [
             ("One more star a-bove the hill", "A4:2 G4:1 F4:2 A4:1 Bb4:2 A4:1 G4:2.5"),
             ("One more win-dow glow-ing still", "A4:2 Bb4:1 C5:2 A4:1 Bb4:2 G4:1 F4:2.5"),
             ("Take your shoes off, take your time", "D5:2 C5:1 C5:2 A4:1 Bb4:2 A4:1 G4:2.5"),
             ("Hear the old clock soft-ly chime", "A4:2 G4:1 F4:2 D4:1 E4:2 G4:1 F4:2.5"),
             ("Home is not a place on maps", "D5:2 Bb4:1 C5:2 Bb4:1 A4:2 C5:1 A4:2.5"),
             ("Home is coats and cups and naps", "Bb4:2 A4:1 G4:2 Bb4:1 A4:2 Bb4:1 C5:2.5"),
             ("Home is when you say my name", "D5:2 C5:1 C5:2 Bb4:1 A4:2 G4:1 F4:2.5"),
             ("And the door still sounds the same", "G4:2 A4:1 Bb4:2 G4:1 A4:2 G4:1 F4:3")]),
]

WORDS = """
a: AH
above: AH . B AH V
am: AE M
and: AE N D
are: AA R
at: AE T
beats: B IY T S
big: B IH G
bright: B R AY T
by: B AY
chime: CH AY M
clock: K L AA K
clouds: K L AW D Z
coats: K OW T S
cups: K AH P S
dark: D AA R K
deep: D IY P
door: D AO R
drifting: D R IH F . T IH NG
drum: D R AH M
every: EH V . R IY
find: F AY N D
floating: F L OW . T IH NG
for: F AO R
glowing: G L OW . IH NG
go: G OW
grin: G R IH N
hang: HH AE NG
harbour: HH AA . B ER
hear: HH IY R
hill: HH IH L
home: HH OW M
i: AY
in: IH N
is: IH Z
it: IH T
jump: JH AH M P
kettles: K EH . T AH L Z
knows: N OW Z
lantern: L AE N . T ER N
lanterns: L AE N . T ER N Z
leaves: L IY V Z
let: L EH T
light: L AY T
little: L IH . T AH L
making: M EY . K IH NG
maps: M AE P S
me: M IY
more: M AO R
my: M AY
name: N EY M
naps: N AE P S
night: N AY T
not: N AA T
off: AO F
oh: OW
old: OW L D
on: AA N
one: W AH N
only: OW N . L IY
pavement: P EY V . M EH N T
place: P L EY S
pour: P AO R
puddles: P AH . D AH L Z
rain: R EY N
raincoat: R EY N . K OW T
right: R AY T
same: S EY M
say: S EY
shoes: SH UW Z
side: S AY D
silly: S IH . L IY
slow: S L OW
small: S M AO L
smile: S M AY L
softly: S AO F T . L IY
sounds: S AW N D Z
star: S T AA R
still: S T IH L
sun: S AH N
take: T EY K
tea: T IY
that: DH AE T
the: DH AH
through: TH R UW
thunder: TH AH N . D ER
time: T AY M
to: T UW
two: T UW
us: AH S
wander: W AA N . D ER
wants: W AA N T S
warm: W AO R M
watch: W AA CH
water: W AO . T ER
we: W IY
wet: W EH T
when: W EH N
while: W AY L
wide: W AY D
will: W IH L
window: W IH N . D OW
yellow: Y EH . L OW
you: Y UW
your: Y AO R
"""
SOUNDS = {word: [part.strip() for part in sounds.split(".")]
          for word, sounds in (line.split(":") for line in WORDS.strip().splitlines())}
