"""main.py SOURCE_DATA BUILD_DATA: makes the sounds, the music and the voices that are missing or have changed."""
import pathlib
import sys

import cutscenes
import disasters
import effects
import films
import music
import studio
import voices

source, built = map(pathlib.Path, sys.argv[1:])
try:
    sounds = cutscenes.clips() | disasters.clips() | effects.clips() | films.clips(source) | music.clips()
    studio.record_all(sounds | voices.clips(source), built)
except RuntimeError as failure:
    sys.exit(str(failure))
