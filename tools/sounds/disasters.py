"""What is heard of an earthquake, a plane crash and a concert."""
import effects
import music
import voices
from studio import Clip, Midi, looped, mix

GUITAR, BASS, ORGAN, CROWD, DRUMS = 0, 1, 2, 3, 9
BAND = {GUITAR: 29, BASS: 33, ORGAN: 18, CROWD: 126}
KICK, SNARE, HI_HAT, CRASH = 36, 38, 42, 49
BEATS_A_MINUTE = 120
# A root for each bar: a verse, and a chorus in which the organ joins.
VERSE, CHORUS = (40, 40, 43, 38) * 4, (36, 43, 38, 40) * 2
SONG = VERSE + CHORUS


def song():
    """Channel, beat, pitch, length and force of each note. It runs on into its first bars, for the loop."""
    for bar, root in enumerate(SONG + VERSE[:2]):
        start, is_chorus = 4 * bar, len(VERSE) <= bar < len(SONG)
        for eighth in range(8):
            yield BASS, start + eighth / 2, root - 12, 0.45, 95
            yield DRUMS, start + eighth / 2, HI_HAT, 0.2, 60
        for beat, length in ((0, 1.4), (1.5, 0.9), (2.5, 1.4)):
            yield from ((GUITAR, start + beat, root + step, length, 80 if is_chorus else 62) for step in (0, 7, 12))
        yield from ((DRUMS, start + beat, drum, 0.2, 105) for beat, drum in ((0, KICK), (1, SNARE), (2.5, KICK), (3, SNARE)))
        if is_chorus:
            yield from ((ORGAN, start, root + step, 3.9, 70) for step in (24, 27 if root == 40 else 28, 31))
        if bar % 8 == 0:
            yield from ((DRUMS, start, CRASH, 1, 100), (CROWD, start, 60, 7, 75))


def concert():
    """From some streets away."""
    band = Midi(music.score(song(), BAND, BEATS_A_MINUTE, 4 * len(SONG) + 8))
    return looped(band.then("remix - lowpass 1100 reverb 70"), 4 * len(SONG) * 60 // BEATS_A_MINUTE)


def earthquake():
    ground = effects.noise("brown", 7, "lowpass 130 tremolo 7 60 fade h 1.2 7 4")
    cups = [effects.note(pitch, 0.09) for pitch in (2100, 2650, 3300)]
    return mix(ground.at(0, 6), effects.scattered(cups, 3, 45, seed=7).at(0.8, -24))


def impact():
    return mix(effects.noise("white", 1.6, "lowpass 1400 fade l 0.004 1.6 1.59"), effects.rumble(5, 200).at(0, 6))


def clips(speak):
    def reported(sound, seconds, text):
        return Clip(mix(sound, voices.radio(speak(text, "old_man")).at(seconds)), voices.LOUDNESS)

    made = {
        "concert": Clip(concert(), -35),
        "earthquake": reported(earthquake(), 5,
                               "All units, that was an earthquake. Expect aftershocks and stay clear of damaged buildings."),
        "planecrash_impact": reported(impact(), 3, "All units, the aircraft is down. I say again, the aircraft is down."),
    }
    return {f"Audio/Radio/Scenarios/{name}1": clip for name, clip in made.items()}
