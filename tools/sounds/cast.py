"""Who speaks, and how a text is said."""
import re
from xml.sax.saxutils import escape

from studio import ClearSpeech, Speech

# The synthesiser's voice, cents up or down, and how slowly. Women are understood better lowered, men raised.
VOICES = {
    "operator": ("rms", 0, 0.92),
    "young_woman": ("slt", 0, 0.95), "woman": ("slt", -130, 1), "old_woman": ("slt", -260, 1.15),
    "young_man": ("awb", 170, 0.95), "man": ("awb", 0, 1), "gruff_man": ("kal16", 60, 1), "old_man": ("rms", 180, 1.15),
    "teenager": ("awb", 400, 0.97), "child": ("awb", 760, 1.08),
}
# The clearer synthesiser's voice, its pitch and pace in percent. The operator shares no voice with a caller.
CLEAR_VOICES = {
    "young_woman": ("slt", 126, 98), "woman": ("clb", 97, 104), "old_woman": ("clb", 82, 90),
    "young_man": ("bdl", 124, 102), "man": ("bdl", 95, 100), "gruff_man": ("bdl", 78, 97), "old_man": ("bdl", 106, 80),
    "teenager": ("bdl", 150, 104), "child": ("clb", 155, 100),
}
# What makes other men of the one who is understood best: a longer throat and a rasp, a shorter one and a tremble.
TIMBRES = {"gruff_man": "speed 0.96 overdrive 12 20 gain -6", "old_man": "speed 1.06 tremolo 5.5 35"}
MOODS = ("calm", "panic")
# What is filled in during play can't be said.
STAND_INS = {"DISTRICT1": "this district", "DISTRICT2": "the next one", "DISTRICT3": "the one beyond",
             "ADDRESS_START": "our starting point", "ADDRESS_END": "the place on your map",
             "ADDRESS": "this address", "PLATES": "this number", "AGE": "quite old", "DAUGHTER": "sweetheart", "WIFE": "love"}

# What the synthesisers say wrong, and how it is spelled for both to say it right.
SPELLINGS = {
    r"\b(?<!ve |'s |he )read\b(?! out|\.)": "reed",  # "He's read it" and "We'll have it read out" are right
    r"\blead\b": "leed", r"\bwound\b": "woond", r"\b(?<!I )wind\b": "wynd", r"\b(?<!his )bow\b": "beau",
    r"\b(?<!as |be |'s | a )live\b": "liv", r"\b(?<=as )live\b": "lyve",
    r"\b(?<!their )lives\b": "livs", r"\b(?<=their )lives\b": "live's",
    r"\bow\b": "ao", r"\b[hm]m+\b": "hum", r"\bshh\b": "shush", r"\bpffft\b": "puff",
    r"\b(?<!to |ou )record(?=s?\b)": "reckerd", r"\bproduce(?= dep)": "pro duce",
    r"\b(?<!no |ny )use\b": "yooz", r"\bexcuse(?= me\b)": "excuze", r"(?<=do we )close\b": "cloze",
    r"\bsuspect(?=s?\b)": "susspect", r"\btransport\b": "transsport", r"\bescort\b": "esscort", r"\bsurvey\b": "sir vay",
    r"\bcrowbars\b": "crow bars", r"\bcrossbar\b": "cross bar", r"\bhairdryer\b": "hair dryer",
    r"\bgatehouse\b": "gate house", r"\bpeephole\b": "peep hole", r"\bmoped\b": "mo pehd",
    r"\bPriya\b": "Preeya", r"\bNina\b": "Neena", r"\bfiancée\b": "fee on say",
    r"\bOle\b": "Oley", r"\bOyelaran\b": "Oh yeh lahran",
    r"\bma'am\b": "mam", r"\bms\.": "miz", r"\bSOS\b": "S O S", r"\bID\b": "I D", r"\bIV\b": "I V",
    r"\b15(?=\d\d\b)": "fifteen ", r"\b19(?=\d\d\b)": "nineteen ",
}


def speakable(text):
    """Without an answer's label, marks, tags, names that play fills in and what stands in brackets."""
    text = re.sub(r":\s*\{\d\}|\{.*\}|<[^>]*>|\([^)]*\)|\*[^*]*\*", "", text).strip()
    # An address that nothing leads up to is only shown.
    unled = re.sub(r"(^|[.!?]\s+)\[\[ADDRESS\]\][,.!?]*|[,:]\s*\[\[ADDRESS\]\]", r"\1", text)
    text = unled if re.search(r"\w", unled) else text.replace("[[ADDRESS]]", "Here's the address")
    text = re.sub(r"\[+(.*?)\]+", lambda mark: STAND_INS.get(mark[1].upper(), ""), text)
    text = text.replace("112", "one one two").replace("911", "nine one one")
    text = text.translate(str.maketrans({"…": ", ", "—": ", ", "–": ", ", "’": "'", "“": "", "”": ""})).strip()
    for misread, spelling in SPELLINGS.items():
        capital = spelling[0].upper() + spelling[1:]  # by which the start of a sentence is known
        text = re.sub(misread, lambda word: capital if word[0][0].isupper() else spelling, text, flags=re.IGNORECASE)
    return text


def mood_of(text):
    """Whoever exclaims every other sentence is beside themselves."""
    return "panic" if 2 * text.count("!") >= len(re.findall(r"[.!?]+", text)) > 0 else "calm"


def speak(text, voice, _mood=None):
    """As every machine can."""
    source, cents, stretch = VOICES[voice]
    spoken = Speech(speakable(text) + "\n", source, stretch)
    return spoken.then(f"pitch {cents}") if cents else spoken


def speak_clearly(text, voice, mood=None):
    if voice not in CLEAR_VOICES:
        return speak(text, voice)
    source, pitch, pace = CLEAR_VOICES[voice]
    text = speakable(text)
    spoken = ClearSpeech(escape(text), source, pitch, pace)
    if (mood or mood_of(text)) == "panic":
        # Higher and faster; and wider, as the longer words stand out.
        text = re.sub(r"[\w']{4,}", r'<prosody pitch="130%">\g<0></prosody>', escape(text))
        spoken = ClearSpeech(text, source, round(pitch * 1.1), round(pace * 1.15))
    return spoken.then(TIMBRES[voice]) if voice in TIMBRES else spoken
