"""Sounds as recipes. A recipe is plain data, so a clip is made again only when its own recipe changes."""
import hashlib
import json
import math
import os
import pathlib
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass

RATE = 32000
HIGHEST_PEAK = -1.5  # dB; the encoder overshoots a little
SOUND_FONT = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"


def run(*words):
    done = subprocess.run([str(word) for word in words], capture_output=True, text=True)
    if done.returncode:
        raise RuntimeError(f"{' '.join(map(str, words))}\n{done.stderr}")
    return done.stderr


def sox(*words):
    return run("sox", "-R", *words)  # the same noise in every build


def as_work(file):
    return ["-e", "float", "-b", 32, file]


class Sound:
    def then(self, effects):
        """With these effects of sox."""
        return Effects(self, effects)

    def at(self, seconds, decibels=0):
        return self.then(f"gain {decibels} pad {seconds}")


@dataclass(frozen=True)
class Synth(Sound):
    recipe: str

    def render(self, out, scratch):
        sox("-r", RATE, "-c", 1, "-n", *as_work(out), "synth", *self.recipe.split(), "gain", -12)


@dataclass(frozen=True)
class Speech(Sound):
    text: str
    voice: str
    stretch: float = 1

    def render(self, out, scratch):
        text, spoken = scratch.new("txt"), scratch.new()
        text.write_text(self.text)
        run("flite", "-voice", self.voice, "--setf", f"duration_stretch={self.stretch}", "-f", text, "-o", spoken)
        sox(spoken, *as_work(out), "gain", -12)


@dataclass(frozen=True)
class Midi(Sound):
    content: bytes

    def render(self, out, scratch):
        score = scratch.new("mid")
        score.write_bytes(self.content)
        run("fluidsynth", "-ni", "-g", 0.4, "-r", RATE, "-O", "float", "-F", out, SOUND_FONT, score)


@dataclass(frozen=True)
class Effects(Sound):
    sound: Sound
    effects: str

    def render(self, out, scratch):
        sox(scratch.render(self.sound), out, *self.effects.split())


@dataclass(frozen=True)
class Mix(Sound):
    sounds: tuple

    def render(self, out, scratch):
        parts = [scratch.render(sound.then(f"rate {RATE}")) for sound in self.sounds]
        sox("-m", *[word for part in parts for word in ("-v", 1, part)], out)


def mix(*sounds):
    return Mix(sounds)


def looped(sound, seconds, overlap=2):
    """What comes after so many seconds fades out over the beginning, so that the end leads into it."""
    return mix(sound.then(f"trim 0 {seconds} fade q {overlap}"),
               sound.then(f"trim {seconds} {overlap} fade q 0 {overlap} {overlap}"))


@dataclass(frozen=True)
class Clip:
    sound: Sound
    loudness: float  # dB, the mean level


class Scratch:
    def __init__(self, folder):
        self.folder, self.count, self.rendered = pathlib.Path(folder), 0, {}

    def new(self, ending="wav"):
        self.count += 1
        return self.folder / f"{self.count}.{ending}"

    def render(self, sound):
        if sound not in self.rendered:
            out = self.new()
            sound.render(out, self)
            self.rendered[sound] = out
        return self.rendered[sound]


def levels(file):
    """The peak and the mean, in dB."""
    rows = {line[:10].strip(): line[10:].split() for line in sox(file, "-n", "stats").splitlines()}
    return float(rows["Pk lev dB"][0]), float(rows["RMS lev dB"][0])


def record(clip, file):
    with tempfile.TemporaryDirectory() as folder:
        scratch = Scratch(folder)
        raw = scratch.render(clip.sound)
        peak, mean = levels(raw)
        if not math.isfinite(mean):
            raise RuntimeError(f"{file} would be silent")
        file.parent.mkdir(parents=True, exist_ok=True)
        sox(raw, "-C", 2, file, "gain", min(clip.loudness - mean, HIGHEST_PEAK - peak))


def record_all(clips, data):
    """Brings the data folder up to date with these clips, by their paths without the ending."""
    ledger = data / "Audio/recipes.json"
    before = json.loads(ledger.read_text()) if ledger.exists() else {}
    now = {name: hashlib.sha1(repr(clip).encode()).hexdigest() for name, clip in clips.items()}
    for name in before.keys() - now.keys():
        (data / f"{name}.ogg").unlink(missing_ok=True)
    due = [name for name in clips if before.get(name) != now[name] or not (data / f"{name}.ogg").exists()]
    with ThreadPoolExecutor(int(os.environ.get("JOBS", os.cpu_count()))) as workers:
        list(workers.map(lambda name: record(clips[name], data / f"{name}.ogg"), due))
    ledger.write_text(json.dumps(now))
    print(f"{len(due)} of {len(clips)} sounds made")
