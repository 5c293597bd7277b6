"""What is heard from callers who can't speak, or instead of them."""
from effects import noise, note
from studio import Synth, mix


def thump(pitch, seconds, grit):
    """A dull body, and what strikes it."""
    return mix(Synth(f"{seconds} sine {pitch}/{pitch * 0.6:.0f} fade l 0.001 {seconds} {seconds - 0.005:.3f}"),
               noise("white", 0.02, f"bandpass {grit} 1q fade l 0.001 0.02 0.018").at(0, -3))


def breath(seconds, pitch, decibels=0):
    return noise("pink", seconds, f"bandpass {pitch} 1.2q fade h {seconds * 0.4:.2f} {seconds} {seconds * 0.5:.2f}").at(0, decibels)


def cough():
    return mix(noise("white", 0.06, "bandpass 1300 0.8q fade l 0.002 0.06 0.05"),
               noise("pink", 0.3, "bandpass 650 1q tremolo 38 60 fade l 0.01 0.3 0.27").at(0.04, 6))


def sob():
    return mix(*(Synth(f"0.16 sawtooth {pitch}-{pitch - 60} bandpass 900 1q fade h 0.04 0.16 0.08").at(at, -4)
                 for at, pitch in ((0, 420), (0.22, 390), (0.44, 350))), breath(0.7, 1500).at(0.6, -8))


def voices():
    """People talking at once, too far from the telephone to be understood."""
    return mix(*(Synth(f"2.6 sawtooth {pitch} bandpass {formant} 2q tremolo {pace} 90 fade h 0.2 2.6 0.5").at(0, -6)
                 for pitch, formant, pace in ((118, 520, 3.1), (164, 800, 4.3), (205, 1150, 3.7))))


def steps(*strides):
    return mix(*(thump(150, 0.12, 700).at(round(at, 2), -6) for at in strides))


def meow():
    return mix(Synth("0.3 sawtooth 430/780 bandpass 1300 1q fade h 0.08 0.3 0.04"),
               Synth("0.45 sawtooth 780-470 bandpass 1000 1q fade h 0.04 0.45 0.25").at(0.26))


def purr():
    """In and out."""
    return mix(*(noise("brown", 0.9, f"lowpass {pitch} tremolo 24 95 fade h 0.2 0.9 0.25").at(at, 6)
                 for pitch, at in ((500, 0), (380, 0.95))))


def glass():
    return mix(noise("white", 0.5, "highpass 2200 tremolo 23 70 fade l 0.002 0.5 0.45"),
               *(note(pitch, 0.25).at(at, -8) for pitch, at in ((2900, 0.02), (3350, 0.11), (2500, 0.2))))


# Each with the seconds until the next one begins.
NOISES = {
    "pause": (None, 0.8),
    "bang": (mix(thump(90, 0.5, 500), noise("brown", 0.6, "lowpass 900 fade l 0.002 0.6 0.58").at(0, 4)), 1),
    "bell": (mix(note(988, 0.9), note(784, 1.1).at(0.45)), 1.8),
    "bolt": (mix(noise("white", 0.25, "bandpass 2300 2q tremolo 40 60 fade h 0.05 0.25 0.05"), thump(300, 0.08, 1800).at(0.25)), 0.7),
    "breath": (breath(1.3, 900), 1.6),
    "bubbling": (noise("pink", 0.5, "bandpass 700 1q tremolo 17 90 fade h 0.15 0.5 0.2"), 0.6),
    "buzz": (Synth("2 sawtooth 100 highpass 300 tremolo 50 40 fade h 0.02 2 0.1"), 2.1),
    "click": (noise("white", 0.02, "bandpass 2500 1q fade l 0.001 0.02 0.018"), 0.4),
    "cough": (cough(), 0.5),
    "crackle": (noise("white", 0.7, "highpass 1500 tremolo 29 100 fade l 0.02 0.7 0.3").at(0, -8), 0.8),
    "door": (mix(noise("pink", 0.5, "bandpass 800 3q tremolo 21 50 fade h 0.2 0.5 0.2").at(0, -8), thump(130, 0.2, 900).at(0.5)), 1.1),
    "drip": (Synth("0.07 sine 1100/1900 fade l 0.002 0.07 0.06").at(0, -10), 0.9),
    "hum": (mix(*(Synth(f"0.5 triangle {pitch} lowpass 900 fade h 0.08 0.5 0.1").at(round(0.45 * step, 2))
                  for step, pitch in enumerate((262, 294, 330, 294, 262)))), 2.6),
    "knock": (thump(420, 0.13, 1100), 0.45),
    "meow": (meow(), 1),
    "motor": (Synth("2.5 sawtooth 180/260 bandpass 900 0.8q tremolo 13 30 fade h 0.3 2.5 0.4"), 2.6),
    "pant": (breath(0.35, 1100), 0.42),
    "purr": (purr(), 1.9),
    "roar": (noise("brown", 1.8, "lowpass 700 tremolo 9 40 fade l 0.05 1.8 1.5").at(0, 6), 1.2),
    "rustle": (noise("pink", 0.7, "highpass 1200 tremolo 7 80 tremolo 19 60 fade h 0.2 0.7 0.3"), 0.9),
    "scrape": (noise("pink", 1.3, "bandpass 1400 1.5q tremolo 27 50 fade h 0.2 1.3 0.4"), 1.5),
    "shatter": (glass(), 0.9),
    "slap": (thump(240, 0.15, 2200).at(0, 3), 0.6),
    "snort": (noise("pink", 0.4, "bandpass 500 1q tremolo 30 70 fade l 0.03 0.4 0.3"), 0.7),
    "sob": (sob(), 1.5),
    "squeak": (Synth("0.9 sine 1700/2300 tremolo 11 60 fade h 0.1 0.9 0.2").at(0, -8), 1),
    "steps": (steps(0, 0.55, 1.1, 1.65), 2.3),
    "tap": (thump(900, 0.05, 2600), 0.3),
    "taptap": (mix(*(thump(900, 0.05, 2600).at(round(0.11 * n, 2)) for n in range(5))), 0.6),
    "tick": (noise("white", 0.012, "bandpass 1900 3q fade l 0.001 0.012 0.01"), 0.35),
    "voices": (voices(), 2.7),
    "whistle": (mix(Synth("1.4 sine 1900/2050 tremolo 5 30 fade h 0.4 1.4 0.6").at(0, -12), breath(1.4, 2000, -2)), 1.7),
    "yawn": (mix(Synth("1.8 sawtooth 210-130 bandpass 700 1q fade h 0.7 1.8 0.7").at(0, -6), breath(1.8, 800, -4)), 2),
}
# Beside pauses and knocks they are louder than the mean of the whole tells.
LINGERING = {"breath", "sob", "squeak", "whistle"}


def sequence(names):
    """One after the other."""
    at, sounds = 0, []
    for name in names:
        sound, seconds = NOISES[name]
        if sound:
            sounds.append(sound.then("gain -n -6").at(round(at, 2)))
        at += seconds
    return mix(*sounds)
