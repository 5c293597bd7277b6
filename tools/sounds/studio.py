"""Sounds as recipes. A recipe is plain data, and each clip's file names its own, so only what has changed is made."""
import array
import hashlib
import itertools
import math
import operator
import os
import pathlib
import re
import shutil
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass

RATE = 32000
HIGHEST_PEAK = -1.5  # dB; the encoder overshoots a little
SOUND_FONT = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"


def run(*words):
    done = subprocess.run([str(word) for word in words], capture_output=True, text=True)
    # On a full disk the tools only complain; or the next one does, which reads what they have written.
    if done.returncode or re.search("error writing|write error|Premature EOF", done.stderr):
        raise RuntimeError(f"{' '.join(map(str, words))}\n{done.stderr}")
    return done.stderr


def sox(*words):
    return run("sox", "-R", *words)  # the same noise in every build


def as_work(file):
    return ["-e", "float", "-b", 32, file]


class Sound:
    headroom = 0  # dB that it is lowered by before anything is done with it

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
    text: str  # ends with a line break, or a last sentence of one word stays unsaid
    voice: str
    stretch: float = 1
    headroom = -12

    def render(self, out, scratch):
        text = scratch.new("txt")
        text.write_text(self.text)
        run("flite", "-voice", self.voice, "--setf", f"duration_stretch={self.stretch}", "-f", text, "-o", out)


@dataclass(frozen=True)
class ClearSpeech(Sound):
    """By a synthesiser that is understood better, and that few have installed."""
    text: str  # SSML
    voice: str
    pitch: int  # this and the pace in percent of the voice's own
    pace: int
    headroom = -12

    def render(self, out, scratch):
        text = scratch.new("txt")
        text.write_text(f"<speak>{self.text}</speak>")
        for quality in ("standard", "min", "max"):
            run("RHVoice-test", "-s", "-q", quality, "-p", self.voice, "-t", self.pitch, "-r", self.pace, "-i", text,
                "-o", out)
            if levels(out)[0] < -1 and not pops(out):  # it rarely does in each quality
                return
        raise RuntimeError(f"It pops however this is said: {self.text}")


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
        sox(scratch.render(self.sound), *as_work(out), "gain", self.sound.headroom, *self.effects.split())


@dataclass(frozen=True)
class Mix(Sound):
    sounds: tuple

    def render(self, out, scratch):
        parts = [scratch.render(sound.then(f"rate {RATE}")) for sound in self.sounds]
        sox("-m", *[word for part in parts for word in ("-v", 1, part)], out)


def mix(*sounds):
    return Mix(sounds) if len(sounds) > 1 else sounds[0]


def looped(sound, seconds, overlap=2):
    """What comes after so many seconds fades out over the beginning, so that the end leads into it."""
    return mix(sound.then(f"trim 0 {seconds} fade q {overlap}"),
               sound.then(f"trim {seconds} {overlap} fade q 0 {overlap} {overlap}"))


@dataclass(frozen=True)
class Clip:
    sound: Sound
    loudness: float  # dB, the mean level
    quality: int = 2  # the encoder's

    def stamp(self):
        return hashlib.sha1(repr(self).encode()).hexdigest()

    def is_in(self, file):
        """Whether the file was made from this recipe, and to its end."""
        if not file.exists():
            return False
        content = file.read_bytes()
        return self.stamp().encode() in content[:1000] and is_whole(content)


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


def samples(file):
    """Of a file in one of the two formats that are worked with."""
    header, _, content = file.read_bytes().partition(b"data")
    bits = int.from_bytes(header[34:36], "little")
    return array.array({16: "h", 32: "f"}[bits], content[4:]), {16: 32768, 32: 1}[bits]


def levels(file):
    """The peak and the mean, in dB."""
    wave, full = samples(file)
    peak, mean = max(max(wave), -min(wave)), math.sqrt(sum(map(operator.mul, wave, wave)) / len(wave))
    return [20 * math.log10(level / full) if level else -math.inf for level in (peak, mean)]


def pops(file):
    """Whether something stands out of the speech as no voice does."""
    return float(re.search(r"Crest factor +(\S+)", run("sox", file, "-n", "stats"))[1]) > 16


def is_whole(ogg):
    """Whether its pages follow each other up to the last one. Sox doesn't tell when the disk was full."""
    place, is_last = 0, False
    while ogg[place:place + 4] == b"OggS" and len(ogg) >= place + 27:
        is_last = ogg[place + 5] & 4
        lengths = place + 27
        content = lengths + ogg[place + 26]
        place = content + sum(ogg[lengths:content])
    return bool(is_last) and place == len(ogg)


def record(clip, file):
    with tempfile.TemporaryDirectory() as folder:
        scratch = Scratch(folder)
        raw = scratch.render(clip.sound)
        peak, mean = levels(raw)
        if not math.isfinite(mean):
            raise RuntimeError(f"{file} would be silent")
        sox(raw, "-C", clip.quality, "--comment", clip.stamp(), "-t", "ogg", file,
            "gain", min(clip.loudness - mean, HIGHEST_PEAK - peak))


def record_all(clips, folder, recordings=None):
    """Brings the folder up to date with these clips, by their paths without the ending. What is among the recordings
    is taken from there."""
    files = {name: folder / f"{name}.ogg" for name in clips}
    for file in set(folder.rglob("*.ogg")) - set(files.values()):
        file.unlink()
    recorded = {name: file for name in clips
                if recordings and clips[name].is_in(file := recordings / f"{name}.ogg")}

    def is_due(name):
        if not clips[name].is_in(files[name]) or (not recordings and pops(files[name])):
            return True
        # The same words may have been recorded once more.
        return name in recorded and files[name].stat().st_size != recorded[name].stat().st_size

    def bring(name, made=None):
        unfinished = files[name].with_suffix(".part")
        unfinished.parent.mkdir(parents=True, exist_ok=True)
        if made:
            shutil.copyfile(made, unfinished)
        else:
            record(clips[name], unfinished)
        if not clips[name].is_in(unfinished):
            raise RuntimeError(f"{files[name]} would be cut off: is the disk full?")
        unfinished.replace(files[name])

    with ThreadPoolExecutor(int(os.environ.get("JOBS", os.cpu_count()))) as workers:
        due = list(itertools.compress(clips, workers.map(is_due, clips)))
        # Many calls have the same background, so each recipe is followed once.
        first = {clips[name]: name for name in due if name not in recorded}
        list(workers.map(bring, first.values()))
        others = [name for name in due if first.get(clips[name]) != name]
        list(workers.map(bring, others, (recorded.get(name) or files[first[clips[name]]] for name in others)))
    print(f"{len(due)} of {len(clips)} sounds made")
