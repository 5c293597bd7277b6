"""main.py SOURCE_DATA [BUILD_DATA]: makes the sounds, the music and the voices that are missing or have changed.
Without a build's folder it makes the recordings, which the build uses for as long as their texts stay the same."""
import hashlib
import os
import pathlib
import sys

MADE_FOLDERS = "Audio", "Sounds", "calls"


def state(*folders):
    """Another one as soon as a file below them is written, added or taken away."""
    files = (entry for folder in folders for place, _, _ in os.walk(folder) for entry in os.scandir(place))
    seen = sorted((file.path, file.stat().st_mtime_ns, file.stat().st_size) for file in files if file.is_file())
    return hashlib.sha256(repr(seen).encode()).hexdigest()


def main(source, built=None):
    if not built:
        return make(source)
    last = built.parent / "sounds.state"
    folders = [source, pathlib.Path(__file__).resolve().parent, *(built / folder for folder in MADE_FOLDERS)]
    if not last.exists() or last.read_text() != state(*folders):
        make(source, built)
        last.write_text(state(*folders))


def make(source, built=None):
    import record  # to read all recipes takes longer than to see that nothing has changed
    record.record(source, built)


try:
    main(*(pathlib.Path(folder).resolve() for folder in sys.argv[1:]))
except RuntimeError as failure:
    sys.exit(str(failure))
