"""Which clips there are, and which of them are due."""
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


def record(source, built):
    recordings = source / "Recordings"
    plain, clear = recipes(source, cast.speak), recipes(source, cast.speak_clearly)
    clear = {name: clip for name, clip in clear.items() if clip != plain[name]}
    if not built:
        return studio.record_all(clear, recordings)
    recorded = {name: clip for name, clip in clear.items() if clip.is_in(recordings / f"{name}.ogg")}
    studio.record_all(plain | recorded, built, recordings)
    if missing := len(clear) - len(recorded):
        print(f"{missing} voices would be clearer with new recordings (tools/make-voices)")
