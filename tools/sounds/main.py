"""main.py SOURCE_DATA BUILD_DATA: makes the sounds, the music and the voices that are missing or have changed."""
import pathlib
import sys

import cutscenes
import disasters
import effects
import music
import studio
import voices

source, built = map(pathlib.Path, sys.argv[1:])
try:
    studio.record_all(cutscenes.clips() | disasters.clips() | effects.clips() | music.clips() | voices.clips(source), built)
except RuntimeError as failure:
    sys.exit(str(failure))
