"""Sounds of the interface: wood and glass, light that rings, coins. Each has the name of its place in UISounds."""
from sound.layers import chirp, chosen, coin, crack, creak, played, rush, sparkle, thump, with_score
from sound.score import CRASH, HIGH_TOM, LOW_TOM, SNARE
from sound.synth import BELL, GLASS, METAL, WOOD, curve, mix, room, struck, triangle
from sound.voices import crowd, voice


def chimes(pitches, apart, half_life=.13, seconds=.75):
    """Glass bells that climb."""
    return room(mix(*((struck(seconds, p, GLASS, half_life), .55, i * apart) for i, p in enumerate(pitches))), .7, .3)


def press(low=330, high=590, glass=.25):
    """A wooden key that goes down and comes up."""
    return mix((struck(.12, low, WOOD, .016), .8), (crack(.02, 1500, 6000, .003), .3),
               (struck(.16, high, WOOD, .022), 1, .05), (struck(.16, high * 2, GLASS, .03), glass, .05))


def battle_button():
    """Two drums and a blade: off we go."""
    blow = mix((thump(.5, 210, 58, .08), 1), (thump(.5, 190, 50, .1), 1, .11), (struck(.5, 1240, METAL, .07), .25, .11),
               (rush(.4, 500, 5200, .3), .4, .08))
    return with_score(blow, played(1.2, 150, [(61, 104, "(D4 A4):.25 (D4 F#4 A4 D5):1.5")]), .7)


def rattle(blows=8):
    """A chest that wants to be opened."""
    layers = (mix((struck(.16, 190 * s, WOOD, .024), 1), (struck(.2, 2100 * s, METAL, .02), .16, .02),
                  (crack(.05, 300, 2200, .012, i), .4)) for i, s in enumerate(chosen(8, .85, 1.2, blows)))
    return mix(*((blow, .6 + .4 * (i % 2), i * .075) for i, blow in enumerate(layers)))


def chest_lock():
    """The key turns, and a little clock begins to tick."""
    ticks = ((struck(.1, 1500 if i % 2 else 1900, WOOD, .008), .35, .42 + i * .16) for i in range(4))
    return mix((struck(.14, 1500, METAL, .016), .7), (struck(.2, 300, WOOD, .03), 1, .09), *ticks,
               (struck(.5, 1568, GLASS, .09), .35, .16))


def chest_open():
    """Lock, hinges, then all the light at once."""
    chest = mix((struck(.2, 1500, METAL, .02), .5), (struck(.2, 240, WOOD, .03), .8, .03), (creak(), .25, .1),
                (thump(.9, 160, 42, .16), 1, .48), (rush(.9, 400, 5000, .35), .4, .36), (sparkle(1.6, 26), .4, .5))
    harp = "r:.8 D4:.1 F#4:.1 A4:.1 B4:.1 D5:.1 F#5:.1 A5:.1 B5:.1 D6:.1 F#6:1"
    light = played(3, 120, [(46, 112, harp), (52, 90, "r:1 (D4 F#4 A4 D5):4"), (9, 100, "r:1.7 A6:.5 F#6:.5 D7:2")])
    return with_score(chest, light, 1.1)


def rise(seconds, tempo, strings, hits):
    """Something is coming: drums that hurry, strings that climb, and then nothing at all. Silence is part of it."""
    drums = [(i * seconds * tempo / 60 / hits * (1.6 - .6 * i / hits), LOW_TOM if i % 3 else HIGH_TOM, 40 + 70 * i // hits)
             for i in range(hits)]
    wind = rush(seconds, 180, 3600, .96, seed=4) * curve(seconds, (0, .2), (seconds, 1))
    score = played(seconds, tempo, [(48, 112, strings), (44, 96, strings)], 60, drums)
    score = score * curve(seconds, (0, .3), (seconds * .94, 1), (seconds, 0))
    return with_score(wind * .5, score, 1)


def card_shown(chord, size, tune):
    """A card turns its face: a blow, a chord, and the more bells the rarer it is."""
    blow = mix((thump(.7, 190, 48, .08 + .03 * size), 1), (rush(.5, 700, 5200, .16), .4), (crack(.08, 900, 7000, .012), .3),
               (sparkle(.8 + .4 * size, 8 + 9 * size), .34, .05))
    lines = [(61 if size > 1 else 11, 108, f"{chord}:{1.5 + size * .8}"), (9, 104, tune), (46, 90, tune)]
    return with_score(blow, played(1.2 + .7 * size, 138, lines, drums=((0, CRASH, 44 + 20 * size),) if size > 1 else ()), .9)


def anvil(blows):
    hits = ((mix((struck(.5, 1180, METAL, .07), .5), (thump(.2, 260, 90, .03), 1),
                 (crack(.04, 1500, 8000, .008, i), .5)),
             .75 + .25 * (i == blows - 1), i * .17) for i in range(blows))
    return mix(*hits, (sparkle(.8, 8), .3, blows * .17 - .05))


def upgrade():
    rise = mix((rush(.7, 300, 3800, .9), .5), (thump(.5, 200, 60, .09), .9, .62), (sparkle(1, 12), .3, .7))
    harp = "D4:.2 F#4:.2 A4:.2 D5:.2 F#5:.2 A5:.2 D6:.2 F#6:.2 (A4 D5 F#5):2"
    return with_score(rise, played(2.2, 150, [(46, 110, harp), (61, 84, "r:1.6 (D4 A4 D5):1.4")]), .9)


def purchase():
    return with_score(mix((coin(), .5), (coin(2700, 2), .5, .09)), played(
        1.3, 150, [(9, 110, "r:.25 D6:.25 F#6:.25 A6:1"), (11, 80, "r:.5 (D5 F#5 A5):1")]), .8)


def crown(step):
    """Lands on its place, each one harder and a chord higher than the one before."""
    chord = ("(D4 A4 D5)", "(E4 B4 E5)", "(F#4 A4 D5 F#5)")[step]
    blow = mix((thump(.6, 200 + 30 * step, 60 - 6 * step, .07 + .02 * step), 1), (struck(.5, 990, METAL, .05), .3),
               (rush(.3, 600, 4200, .2), .3 + .1 * step), (sparkle(.9, 8 + 6 * step), .3, .05))
    tune = [(61, 106, f"{chord}:{1.4 + step * .4}"), (9, 96, f"r:.2 {('A5', 'B5', 'D6')[step]}:2")]
    return with_score(blow, played(1.8, 140, tune, drums=((0, CRASH, 46 + 14 * step),)), .8)


def match_found():
    drums = mix((thump(.6, 170, 46, .12), 1), (thump(.6, 170, 46, .12), 1, .26))
    horns = "(D4 A4):.6 (D4 A4 D5):.4 (F4 Bb4 D5):.5 (G4 C5 E5):.5 (A4 D5 F#5):2"
    return with_score(drums, played(2, 138, [(61, 112, horns)],
                                    drums=((0, LOW_TOM, 110), (.6, LOW_TOM, 100), (2, CRASH, 80))), 1.1)


def battle_begin():
    roll = [(i / 8, SNARE, 34 + i * 5) for i in range(16)] + [(2, CRASH, 92)]
    call = [(60, 118, "A3:.75 A3:.25 D4:1 (A3 D4 F#4):3"), (56, 84, "r:1 D4:1 (F#4 A4):3")]
    return with_score(thump(.8, 150, 40, .16), played(2.6, 140, call, drums=roll), 1.2)


def countdown_music():
    """Ten seconds, two beats each: strings that climb by half tones, drums that double, and a last blow at zero."""
    climb = "D3 D3 D#3 D#3 E3 E3 F3 F3 F#3 G3".split()
    strings = " ".join(f"{note}:.5 {note}:.5 {note}:.25 {note}:.25 {note}:.5" for note in climb)
    strings += " (D2 A2 D3 A3 D4):1.6"
    drums = [(20, CRASH, 112)]
    for second in range(10):
        blows = 2 if second < 4 else 4 if second < 7 else 8
        drums += [(second * 2 + i * 2 / blows, HIGH_TOM if i % 2 else LOW_TOM, 60 + 5 * second) for i in range(blows)]
    return played(11.4, 120, [
        (48, 108, strings), (44, 80, "(D4 A4):8 (D#4 A#4):4 (E4 B4):4 (F4 C5):2 (F#4 C#5):2 (A4 D5):1.6"),
        (47, 112, "r:16" + " D2:.5" * 4 + " D2:.25" * 8 + " D2:1.5")], drums=drums)


def countdown_voice():
    """A choir of small soldiers calls each second; the last three are higher."""
    calls = []
    for second in range(10):
        high = 1 if second < 7 else 1.12 * 1.06 ** (second - 7)
        throats = (voice(.24, ((0, 250 * s * high), (.07, 330 * s * high), (.24, 240 * s * high)), "e", i + 1)
                   for i, s in enumerate((.72, .9, 1, 1.21, 1.5)))
        call = sum(throats) * .6 * curve(.24, (0, 0), (.02, 1), (.15, .8), (.24, 0))
        calls += [(call, .7 + .03 * second, second), (struck(.3, 880 * high, WOOD, .03), .5, second)]
    return room(mix(*calls, (struck(1, 880, BELL, .2), .5, 10), (struck(1, 1760, BELL, .16), .4, 10)), .7, .25)


def whistle():
    """The referee: twice short, once long, and a horn below."""
    def blow(seconds):
        pea = curve(seconds, *((i / 40, i % 2) for i in range(int(seconds * 40) + 1)))
        return chirp(seconds, 2480, 2520, 3) * (.6 + .4 * pea)

    pipe = mix((blow(.14), .4), (blow(.14), .4, .2), (blow(.7), .45, .4))
    return with_score(pipe, played(2, 120, [(60, 108, "r:.8 (D3 A3 D4):2.6"), (57, 84, "r:.8 (D2 A2):2.6")]), 1)


CLICKS = {  # heard all the time: short and soft
    "menuLRSlide": lambda: mix((rush(.2, 700, 2600, .4), .5), (struck(.14, 520, WOOD, .02), .8, .05)),
    "bottomButtons": lambda: press(392, 660),
    "chestTapToUnlock": lambda: rattle(3),
    "chestHop": lambda: mix((thump(.24, 150, 62, .04), 1), (struck(.16, 210, WOOD, .03), .6), (struck(.2, 1900, METAL, .02), .12, .02)),
    "coinLands": lambda: coin(2300),
    "touchToNextCard": lambda: mix((rush(.16, 900, 3600, .5), .5), (struck(.14, 700, WOOD, .02), .8, .06)),
    "settingsToggle": lambda: mix((struck(.12, 480, WOOD, .016), .8), (struck(.16, 720, WOOD, .026), 1, .055)),
    "settingsPopupOpening": lambda: mix((rush(.26, 500, 3200, .7), .5), (chirp(.16, 260, 620, .05, triangle), .7, .06),
                                        (struck(.4, 1318, GLASS, .07), .4, .14)),
    "cardClick": lambda: mix((crack(.05, 1800, 7000, .009), .5), (crack(.05, 1400, 6000, .012, 2), .5, .035),
                             (struck(.2, 660, WOOD, .03), .8, .03), (struck(.3, 1976, GLASS, .05), .25, .04)),
    "useButton": lambda: mix((thump(.3, 260, 80, .05), 1), (crack(.06, 800, 4000, .012), .4),
                             (sparkle(.7, 7), .3, .05)),
    "infoButton": press,
    "windowClose": lambda: mix((rush(.22, 400, 2400, .25), .5), (chirp(.16, 560, 250, .045, triangle), .7)),
    "shopButton": lambda: mix((press(440, 740), 1), (coin(2500), .25, .07)),
    "notEnoughEnergy": lambda: mix((struck(.25, 233, WOOD, .05), 1), (struck(.3, 196, WOOD, .06), 1, .11)),
}
EVENTS = {
    "battleButton": battle_button, "chestStartUnlock": chest_lock, "chestFirstOpening": chest_open,
    "chestNextCard": lambda: mix((rush(.18, 900, 4200, .5, .9), .6), (struck(.14, 820, WOOD, .02), .7, .12),
                                 (struck(.5, 1318, GLASS, .08), .35, .14)),
    "chestCoins": lambda: room(mix(*((coin(pitch, i), .75 - i * .02, at) for i, (pitch, at) in enumerate(zip(
        chosen(7, 1900, 3100, 22), sorted(chosen(8, 0, .62, 22))))), (rush(.4, 500, 2600, .3), .3), (thump(.4, 170, 60, .07), .7)), .7, .3),
    "cardRare": lambda: card_shown("(D5 F#5 A5)", 1, "F#5:.2 A5:.2 D6:1.2"),
    "cardEpicRise": lambda: rise(.98, 150, "(D4 A4):.6 (D#4 A#4):.6 (E4 B4):.6 (F4 C5):.6", 14),
    "cardEpic": lambda: card_shown("(Bb4 D5 F5 A5)", 2, "D5:.17 F5:.17 A5:.17 D6:.17 F6:.17 A6:1.6"),
    "cardLegendaryRise": lambda: rise(1.92, 150, "(D3 A3 D4):1 (D#3 A#3 D#4):.9 (E3 B3 E4):.8 (F3 C4 F4):.7 (F#3 C#4 F#4):.6 (G#3 D#4 G#4):.8", 34),
    "cardLegendary": lambda: card_shown("(D4 A4 D5 F#5 A5)", 3, "D5:.14 F#5:.14 A5:.14 D6:.14 F#6:.14 A6:.14 D7:.5 A6:.3 D7:2"),
    "chestSummary": lambda: with_score(mix((rush(.4, 500, 3800, .3), .5), (sparkle(1, 12), .3, .1)), played(
        1.8, 150, [(11, 100, "D5:.25 F#5:.25 A5:.25 (D5 F#5 A5 D6):2"), (61, 88, "r:.75 (D4 A4 D5):1.8")]), .8),
    "cardShiny": lambda: room(sparkle(1.1, 16, 2600, 7000), .8, .4),
    "upgradeButton": lambda: anvil(2), "heroInfoPopupUpgradeButton": lambda: anvil(3),
    "heroUpgradePopupOpening": upgrade,
    "heroUpgradePopupClosing": lambda: mix((rush(.3, 400, 2600, .2), .5), (struck(.4, 1318, GLASS, .06), .5),
                                           (struck(.5, 988, GLASS, .08), .5, .08)),
    "buyGreenButton": purchase,
    "collectedTick": lambda: mix(*((coin(pitch, i), .8 - i * .03, i * .062)
                                   for i, pitch in enumerate(chosen(4, 2000, 2900, 9))),
                                 (struck(.6, 1760, BELL, .1), .4, .5)),
    "shopPopupOpen": lambda: mix((rush(.26, 500, 3200, .7), .5), (struck(.2, 330, WOOD, .03), .7, .08),
                                 (coin(2300), .4, .14), (coin(2750, 2), .4, .22)),
    "crownHit": lambda: mix((struck(.5, 880, METAL, .05), .5), (thump(.3, 240, 70, .05), 1),
                            (struck(.7, 1760, BELL, .12), .4)),
    "crownHitNormal": lambda: crown(0), "crownHitHigh": lambda: crown(1),
    "crownHitVeryHigh": lambda: crown(2),
    "punchSound": lambda: mix((thump(.3, 320, 64, .05), 1), (crack(.1, 300, 2600, .014), .6),
                              (rush(.2, 500, 2400, .3), .3)),
    "cheering": lambda: crowd(2.2, 26, 230, 250, "a", 3, 50),
    "cheerPositive": lambda: crowd(2.8, 34, 220, 330, "e", 1, 90),
    "cheerNegative": lambda: crowd(2, 26, 250, 170, "o", 2),
    "matchFound": match_found, "battleBegin": battle_begin, "gameFinishedSignal": whistle,
    "crownWinner": lambda: with_score(thump(.5, 200, 60, .09), played(
        2.4, 140, [(61, 112, "A4:.33 A4:.33 (D4 F#4 A4 D5):3"), (9, 104, "r:.66 D6:.33 A6:.33 D7:2")],
        drums=((.66, CRASH, 70),)), 1.1),
    "countdownMusic": countdown_music, "countdownVoice": countdown_voice,
}
