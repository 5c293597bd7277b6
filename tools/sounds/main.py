"""main.py SOURCE_DATA [BUILD_DATA]: makes the sounds, the music and the voices that are missing or have changed.
Without a build's folder it makes the recordings, which the build uses for as long as their texts stay the same."""
import pathlib
import sys

import cast
import cutscenes
import disasters
import effects
import films
import music
import studio
import voices


def recipes(source, speak):
    return (cutscenes.clips() | disasters.clips(speak) | effects.clips() | films.clips(source, speak) | music.clips()
            | voices.clips(source, speak))


def main(source, built=None):
    recordings = source / "Recordings"
    plain, clear = recipes(source, cast.speak), recipes(source, cast.speak_clearly)
    clear = {name: clip for name, clip in clear.items() if clip != plain[name]}
    if not built:
        return studio.record_all(clear, recordings)
    recorded = {name: clip for name, clip in clear.items() if clip.is_in(recordings / f"{name}.ogg")}
    studio.record_all(plain | recorded, built, recordings)
    if missing := len(clear) - len(recorded):
        print(f"{missing} voices would be clearer with new recordings (tools/make-voices)")


try:
    main(*map(pathlib.Path, sys.argv[1:]))
except RuntimeError as failure:
    sys.exit(str(failure))
