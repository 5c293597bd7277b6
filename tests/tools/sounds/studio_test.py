"""What the build makes of a recipe."""
import pathlib
import sys
import tempfile
import unittest
import unittest.mock

sys.path.append(str(pathlib.Path(__file__).parents[3] / "tools/sounds"))
import studio


class Studio(unittest.TestCase):
    def test_a_clip_that_was_cut_off_is_made_again(self):
        clips = {"tone": studio.Clip(studio.Synth("1 sine 440"), -20)}
        with tempfile.TemporaryDirectory() as folder:
            folder = pathlib.Path(folder)
            studio.record_all(clips, folder, folder)
            whole = (folder / "tone.ogg").read_bytes()
            for length in (len(whole) - 1, len(whole) // 2, 40):
                (folder / "tone.ogg").write_bytes(whole[:length])
                studio.record_all(clips, folder, folder)
                self.assertEqual((folder / "tone.ogg").read_bytes(), whole)

    def test_what_is_the_same_sound_is_made_once(self):
        tone = studio.Clip(studio.Synth("1 sine 440"), -20)
        with tempfile.TemporaryDirectory() as folder, unittest.mock.patch("studio.record", wraps=studio.record) as record:
            folder = pathlib.Path(folder)
            studio.record_all({"tone": tone, "deep/same": tone, "other": studio.Clip(tone.sound, -30)}, folder)
            self.assertEqual(record.call_count, 2)
            self.assertEqual((folder / "tone.ogg").read_bytes(), (folder / "deep/same.ogg").read_bytes())


unittest.main()
