"""What is heard in the control room during the cut-scenes of data/sequences."""
from effects import noise, note, rumble, scattered, swell
from music import score
from studio import Clip, Midi, Synth, mix

STRINGS, BASS, KEYS, DRUMS = 0, 1, 2, 9


def steps(count, seconds):
    def step(pitch):
        return mix(noise("brown", 0.12, f"lowpass {pitch} fade l 0.003 0.12 0.11"),
                   noise("white", 0.03, "bandpass 1900 1q fade l 0.001 0.03 0.028").at(0.01, -14))
    return mix(*(step(420 if i % 2 else 350).at(round(i * seconds, 2)) for i in range(count))).then("pad 0 0.6 reverb 45")


def power_down():
    relay = noise("white", 0.08, "lowpass 900 fade l 0.001 0.08 0.075")
    hum = Synth("2.6 sawtooth 110-22 lowpass 500 fade t 0.01 2.6 2.2")
    return mix(relay, relay.at(0.45, -3), relay.at(0.9, -2), hum.at(0, -5)).then("pad 0 1 reverb 65")


def generator():
    crank = Synth("1.3 sawtooth 18/40 lowpass 300 tremolo 7 90 fade h 0.1 1.3 0.2")
    running = Synth("7 sawtooth 50 lowpass 260 tremolo 12 40 fade h 0.5 7 3")
    return mix(crank, running.at(1.1, -3), swell(200, 900, 1.5).at(2.6, -20))


def alarm():
    return mix(*(swell(520, 780, 0.6).at(second) for second in range(6))).then("pad 0 1 reverb 50")


def quake():
    rattles = [noise("white", 0.04, f"bandpass {pitch} 4q fade l 0.001 0.04 0.038") for pitch in (900, 1500, 2600)]
    return mix(noise("brown", 6, "lowpass 130 tremolo 6 55 fade h 1.5 6 2.5").at(0, 8), scattered(rattles, 3.5, 50, seed=3).at(1))


def fireworks():
    crackle = noise("white", 0.9, "highpass 2500 tremolo 31 100 fade l 0.05 0.9 0.8")
    return scattered([mix(rumble(1.2, 500), crackle.at(0.25, -16))], 5, 9, seed=7).then("reverb 60")


def chords(progression, beats):
    for index, (root, chord) in enumerate(progression):
        yield from ((STRINGS, index * beats, pitch, beats - 0.05, 52 + 5 * index) for pitch in chord)
        yield BASS, index * beats, root, beats - 0.1, 66
        yield from ((KEYS, index * beats + step / 2, chord[step % len(chord)] + 12, 1, 48) for step in range(2 * beats))


def calm(progression, beats):
    played = score(chords(progression, beats), {STRINGS: 49, BASS: 32, KEYS: 4}, 60, len(progression) * beats + 2)
    return Midi(played).then(f"reverb 60 fade h 1 {len(progression) * beats + 1} 3")


def party_notes():
    for beat in range(20):
        root = (38, 38, 34, 36, 38)[beat // 4]
        yield from ((DRUMS, beat, 36, 0.2, 100), (DRUMS, beat + 0.5, 46, 0.2, 60), (BASS, beat, root, 0.4, 90),
                    (BASS, beat + 0.5, root + 12, 0.3, 80))
        if beat % 2:
            yield DRUMS, beat, 39, 0.2, 85
        yield from ((KEYS, beat + 0.5, root + 24 + step, 0.25, 70) for step in (0, 3 if root == 38 else 4, 7))


def clips():
    sounds = {
        "steps": Clip(steps(13, 0.54), -38),
        "door": Clip(noise("pink", 1.1, "bandpass 700 0.8q fade h 0.3 1.1 0.7"), -36),
        "chime": Clip(mix(note(784, 0.5), note(1175, 0.9).at(0.14)), -33),
        "power_down": Clip(power_down(), -27),
        "generator": Clip(generator(), -31),
        "alarm": Clip(alarm(), -31),
        "quake": Clip(quake(), -24),
        "fireworks": Clip(fireworks(), -30),
        "party": Clip(Midi(score(party_notes(), {BASS: 38, KEYS: 4}, 120, 22)).then("fade h 0.02 10 1.5"), -26),
        "arrival": Clip(calm([(38, (57, 62, 65)), (34, (58, 62, 65)), (36, (55, 60, 64))], 4), -31),
        "finale": Clip(calm([(38, (57, 62, 65)), (34, (58, 62, 65)), (41, (57, 60, 65)), (36, (55, 60, 64)),
                             (38, (57, 62, 66, 69))], 4), -27),
    }
    return {f"Sounds/Cutscenes/{name}": clip for name, clip in sounds.items()}
