"""What is heard in the films and over the credits. The voices follow the subtitles in data/Films."""
import xml.etree.ElementTree as xml

import effects
import music
import voices
from music import BASS, HARP, KEYS, PAD
from studio import Clip, Midi, Synth, mix

# As the menu's: the root and the notes above it.
D_MINOR, B_FLAT, F_MAJOR, C_MAJOR, G_MINOR = music.CHORDS[:5]
A_MAJOR, D_MAJOR = (33, (57, 61, 64, 69)), (38, (57, 62, 66, 69))
MENACE = (26, (50, 51, 57, 62))
# The credits' tune: beat, pitch and length, over each chord.
THANKS = [[], [(0, 76, 3), (3, 74, 1), (4, 72, 4)], [(0, 74, 2), (2, 77, 2), (4, 81, 4)], [(0, 77, 3), (3, 74, 1), (4, 70, 4)],
          [(0, 72, 2), (2, 77, 2), (4, 79, 2), (6, 81, 2)], [(0, 82, 3), (3, 81, 1), (4, 77, 4)], [(0, 74, 4), (4, 77, 4)],
          [(0, 79, 4), (4, 76, 4)], [(0, 77, 8)]]


def played(chords, beats, tune=(), harp_from=0, pace=music.BEATS_A_MINUTE):
    """Each chord for so many beats; the harp joins in at one of them."""
    notes = [(KEYS, beat, pitch, length, 66) for beat, pitch, length in tune]
    for index, (root, chord) in enumerate(chords):
        start = index * beats
        notes += [(PAD, start, pitch, beats - 0.05, 52) for pitch in chord] + [(BASS, start, root, beats - 0.1, 66)]
        if index >= harp_from:
            notes += [(HARP, start + step / 2, chord[(0, 2, 3, 1)[step % 4]], 0.9, 48) for step in range(2 * beats)]
    score = music.score(notes, music.PROGRAMS, pace, len(chords) * beats + 4)
    return Midi(score).then("reverb 60 channels 1 gain -n -14")


def siren(seconds):
    """From far away."""
    tones = (Synth(f"0.6 triangle {(440, 587)[step % 2]}").at(round(0.6 * step, 1)) for step in range(int(seconds / 0.6)))
    return mix(*tones).then(f"lowpass 1200 fade h {seconds / 2} {seconds} {seconds / 2} reverb 80")


def spoken(data, film, speak):
    """Crews and pilots are on the radio; the woman is in the room."""
    texts = voices.read_texts(data / "languages/cinema/en-US.txt")
    for line in xml.parse(data / f"Films/{film}.xml").getroot():
        text, voice = texts[line.get("key")], line.get("voice")
        sound = speak(text, voice) if voice == "woman" else voices.radio(speak(text, voice))
        yield sound.then("gain -n -5").at(float(line.get("timeStart")))


def film(seconds, *sounds, lines=()):
    """What is said stands out from the rest."""
    return Clip(mix(mix(*sounds).then("gain -7"), *lines).then(f"fade h 0.5 {seconds} 1.2"), -23)


def length_of_credits(data):
    def ends(sequence):
        return max(float(key.get("time", 0)) for key in xml.parse(data / f"sequences/{sequence}.xml").iter("key"))

    authors = len(xml.parse(data / "Credits/authors.xml").findall("person"))
    return 2 + authors * ends("credits_author") + 2 * ends("credits_page")


def clips(data, speak):
    ring = effects.ring_burst().then("reverb 50")
    chime = mix(effects.note(784, 0.25), effects.note(1047, 0.5).at(0.12))
    jet = effects.noise("pink", 14, "lowpass 1400 tremolo 0.7 25 fade t 9")
    warning = [effects.note(880, 0.18, "square").then("lowpass 2000").at(round(0.4 + 1.1 * step, 1), -22) for step in range(9)]
    films = {
        "Opening": film(7.4, played([B_FLAT, D_MINOR], 4, [(2, 69, 1), (3, 72, 1), (4, 74, 4)]), siren(4.8).at(0.6, -22)),
        "INTRO_V1": film(23.8, played([D_MINOR, B_FLAT, G_MINOR, A_MAJOR, D_MINOR], 6, harp_from=1),
                         *(chime.at(time, -14) for time in (6.4, 7.1, 7.7, 8.2, 8.7, 9.1)), siren(6).at(11.6, -16),
                         ring.at(22.1, -14), ring.at(22.7, -14), lines=spoken(data, "INTRO_V1", speak)),
        "End_Game_V1": film(21.4, played([B_FLAT, G_MINOR, F_MAJOR, C_MAJOR, A_MAJOR, D_MAJOR, D_MAJOR], 4,
                                         [(12, 76, 4), (16, 73, 2), (18, 76, 2), (20, 78, 6)]),
                            siren(5.4).at(5.8, -20), lines=spoken(data, "End_Game_V1", speak)),
        "PLANE_V1": film(14, played([MENACE] * 2, 8, harp_from=2), jet.at(0, -2), effects.rumble(14, 160).at(0, -2),
                         Synth("14 sine 1500/520").at(0, -30), *warning, lines=spoken(data, "PLANE_V1", speak)),
    }
    thanks = played([F_MAJOR, C_MAJOR, D_MINOR, B_FLAT, F_MAJOR, G_MINOR, B_FLAT, C_MAJOR, F_MAJOR], 8,
                    [(8 * bar + beat, pitch, length) for bar, line in enumerate(THANKS) for beat, pitch, length in line],
                    pace=round(60 * 8 * len(THANKS) / length_of_credits(data), 2))
    return {**{f"Audio/Films/{name}": clip for name, clip in films.items()}, "Audio/Music/credits": Clip(thanks, -27)}
