"""The menu's music: strings, a bass and an electric piano in D minor, for a night at the desk."""
import struct

from studio import Clip, Midi, mix

BEATS_A_MINUTE, TICKS = 72, 480
PAD, BASS, KEYS, HARP = range(4)
PROGRAMS = {PAD: 49, BASS: 32, KEYS: 4, HARP: 46}

# The root and the notes above it, for two bars each.
CHORDS = [(38, (57, 62, 64, 65)), (34, (57, 58, 62, 65)), (41, (57, 60, 65, 67)), (36, (55, 60, 62, 64)),
          (31, (58, 62, 65, 69)), (38, (57, 62, 65, 69)), (34, (58, 62, 65, 67)), (33, (57, 62, 64, 67))]
# Beat, pitch and length, over all the chords.
TUNE = [(0, 69, 3), (3, 74, 1), (4, 76, 2), (6, 77, 2), (8, 74, 6), (14, 72, 1), (15, 70, 1), (16, 69, 3), (19, 72, 1),
        (20, 79, 2), (22, 77, 2), (24, 76, 7), (32, 74, 3), (35, 77, 1), (36, 81, 3), (39, 79, 1), (40, 77, 2),
        (42, 76, 2), (44, 74, 4), (48, 77, 3), (51, 74, 1), (52, 70, 2), (54, 74, 2), (56, 76, 4), (60, 69, 3)]
ROUND = 8 * len(CHORDS)  # beats; it is played without the tune, then with it


def notes():
    """Channel, beat, pitch, length and force of each."""
    for index, (root, chord) in enumerate(CHORDS * 2):
        start = 8 * index
        yield from ((PAD, start, pitch, 7.95, 40) for pitch in chord)
        yield from ((BASS, start + beat, root, length, 62) for beat, length in ((0, 3.4), (3.5, 0.5), (4, 3.8)))
        for step, voice in enumerate((0, 2, 3, 1, 2, 3, 1, 2) * 2):
            yield HARP, start + step / 2, chord[voice], 0.9, 52 if step % 4 == 0 else 38
    yield from ((KEYS, ROUND + beat, pitch, length - 0.05, 60) for beat, pitch, length in TUNE)


def quantity(number):
    """Seven bits a byte, the last without its high bit."""
    parts = [number & 127]
    while number := number >> 7:
        parts.insert(0, number & 127 | 128)
    return bytes(parts)


def score(played, programs, beats_a_minute, beats):
    events = [(0, b"\xff\x51\x03" + int(60_000_000 / beats_a_minute).to_bytes(3, "big"))]
    events += [(0, bytes([0xC0 | channel, program])) for channel, program in programs.items()]
    for channel, beat, pitch, length, force in played:
        events.append((round(beat * TICKS), bytes([0x90 | channel, pitch, force])))
        events.append((round((beat + length) * TICKS), bytes([0x80 | channel, pitch, 0])))
    events.append((beats * TICKS, b"\xff\x2f\x00"))
    track, now = b"", 0
    for tick, message in sorted(events, key=lambda event: event[0]):
        track, now = track + quantity(tick - now) + message, tick
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(track)) + track


def clips():
    seconds = 2 * ROUND * 60 / BEATS_A_MINUTE
    played = Midi(score(notes(), PROGRAMS, BEATS_A_MINUTE, 2 * ROUND + 8)).then("reverb 55")
    # The last chord rings on into the first.
    return {"Audio/Music/menu": Clip(mix(played.then(f"trim 0 {seconds}"), played.then(f"trim {seconds} 5 fade 0 5 3")), -27)}
