"""What is said of a text."""
import pathlib
import sys
import unittest

sys.path.append(str(pathlib.Path(__file__).parents[3] / "tools/sounds"))
import cast


class Cast(unittest.TestCase):
    def test_only_what_can_be_said_is_spoken(self):
        for text, spoken in {
            "[[ADDRESS]]. The side door is open.": "The side door is open.",
            "The bridge, [[ADDRESS]]! It's at my knees!": "The bridge! It's at my knees!",
            "We're at [[ADDRESS]], by the lockers.": "We're at this address, by the lockers.",
            "(A doorbell.) [[ADDRESS]]!": "Here's the address!",
            "Press a cloth on it… {Stop the bleeding.}": "Press a cloth on it,",
            "<b>112</b>, [[1.5]]what has happened?": "one one two, what has happened?",
        }.items():
            self.assertEqual(cast.speakable(text), spoken)

    def test_what_would_be_said_wrong_is_spelled_otherwise(self):
        for text, spoken in {
            "Read me the sign.": "Reed me the sign.",
            "He's read it, and I've read it out.": None,
            "I live here. Who lives there?": "I liv here. Who livs there?",
            "That wire's live!": None,
            "Get her out of the wind.": "Get her out of the wynd.",
            "I wind one up and take his bow.": None,
            "Off the record, did you record my records?": "Off the reckerd, did you record my reckerds?",
            "No, ma'am. That was SOS, in 1983.": "No, mam. That was S O S, in nineteen 83.",
        }.items():
            self.assertEqual(cast.speakable(text), spoken or text)

    def test_who_panics_is_higher_and_faster(self):
        calm, panic = (cast.speak_clearly(text, "woman") for text in ("Hello! He's here. He's hurt.", "Help! He's hurt!"))
        self.assertGreater(panic.pitch, calm.pitch)
        self.assertGreater(panic.pace, calm.pace)
        self.assertEqual(cast.speak_clearly("Help! He's hurt!", "woman", "calm").pitch, calm.pitch)


unittest.main()
