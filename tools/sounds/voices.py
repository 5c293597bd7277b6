"""Everything that is said, from the game's English texts."""
import json
import re
import xml.etree.ElementTree as xml

import cast
import effects
import noises
from studio import Clip, mix

LOUDNESS = -21
SMALL = 0  # the encoder's quality for speech
CREWS = {"male1": "man", "male2": "gruff_man", "female1": "young_woman", "female2": "woman"}
BACKGROUNDS = {
    "room": effects.room(), "office": effects.office(), "street": effects.street(4), "traffic": effects.street(12),
    "wind": effects.wind(700, 60), "rain": effects.rain(3400, 50), "fire": effects.fire(), "car": effects.engine(),
    "water": effects.water(), "crowd": effects.crowd(),
}
CHATTER = [
    ("man", "Control, we're clear of the last job and back on the road."),
    ("woman", "Radio check, do you read? Loud and clear, thank you."),
    ("gruff_man", "Road works on the ring road, we'll go round by the station."),
    ("young_woman", "Patient handed over. We need ten minutes to restock."),
    ("young_man", "Plate comes back clean. No further action."),
    ("old_man", "Hydrant checked, pressure is good. Moving on to the next one."),
    ("woman", "All quiet at the market. We'll do one more round on foot."),
    ("man", "Stopping for fuel. We're still available on the radio."),
    ("gruff_man", "Say again, control, you were breaking up."),
    ("young_woman", "Crew change at the top of the hour, understood."),
    ("old_woman", "Whoever parked across the gate again, please move it."),
    ("man", "Heater's out in the van. We're keeping the coats on."),
    ("young_man", "Lost dog is back with its owner. The owner cried, the dog didn't."),
    ("woman", "Paperwork's done. Put us back on the board."),
    ("gruff_man", "Low bridge ahead. We'll find another way, like last week."),
    ("old_man", "Streetlights are out by the river. Somebody tell the city."),
    ("young_woman", "Stretcher's cleaned and back in. Ready when you are."),
    ("man", "Traffic's light out here. Makes a change."),
    ("woman", "Can you pass on that the back door of the station is stuck again?"),
    ("gruff_man", "Hoses rolled, everybody counted. Heading home."),
    ("young_man", "Found the keys. They were in the other jacket."),
    ("old_woman", "Blood bank delivery is on its way, no lights, no hurry."),
    ("man", "Battery on this radio won't see midnight. Swapping it now."),
    ("young_woman", "Day shift left us half a cake. Noted with thanks."),
    ("old_man", "Checked the alarm at the warehouse. It was a moth."),
    ("woman", "Schoolchildren all across. We're leaving the crossing."),
    ("gruff_man", "Tire pressure's fine now. It was the valve."),
    ("young_man", "Shoplifter's paid and apologized. The store is happy."),
    ("man", "Control, what's the time? My watch says yesterday."),
    ("young_woman", "We need two boxes of gloves, medium, when somebody passes."),
    ("old_woman", "Noise complaint settled. He's going to play in the mornings."),
    ("woman", "Fog's lifting on the hill. You can see the stadium again."),
    ("gruff_man", "Ladder's checked and signed. Next one's due in spring."),
    ("old_man", "Dropping off the spare key at the front desk."),
    ("young_man", "Is anybody near the bakery? Asking for the whole crew."),
    ("man", "Handing back the loan car. Mind the clutch."),
    ("woman", "Visitor's badge found on the steps. We'll bring it in."),
    ("young_woman", "Oxygen's topped up. Both bottles, signed."),
    ("old_woman", "The cat came down by itself. They always do."),
    ("gruff_man", "Copy that. Out."),
]
ANNOUNCEMENTS = {
    "concert_half": "Half time at the concert. It's getting tight in front of the stage.",
    "concert_over": "The concert is over. The crowd is heading for the exits.",
    "vip": "All units, a convoy is forming up. Clear its route.",
    "vip_second": "The second convoy is forming up. Clear its route.",
    "vip_third": "The third and last convoy is forming up.",
    "vip_arrived": "The convoy has arrived. Our guest is safely inside.",
    "final_chase_start": "All units, the suspect's vehicle is on the run. Do not lose it.",
    "final_chase_escaped": "We've lost the vehicle. It has left the city.",
}
GREETINGS = {
    "calls/c_emergency": "Emergency services. What has happened?",
    "Audio/Whats/112_what": "One one two, what is your emergency?",
    "Audio/Whats/911_what": "Nine one one, what is your emergency?",
}


def read_texts(file):
    pairs = re.findall(r'^\s*("(?:[^"\\]|\\.)*")\s*:\s*("(?:[^"\\]|\\.)*")', file.read_text(encoding="utf-8"), re.M)
    return {json.loads(key): json.loads(text) for key, text in pairs}


def telephone(sound):
    return sound.then("highpass -2 250 lowpass -2 3800 rate 16000")


def radio(spoken):
    squelch = effects.noise("white", 0.07, "bandpass 1800 1q fade 0.003 0.07 0.03").at(0, -6)
    return telephone(mix(squelch, spoken.then("gain -n -9 overdrive 5 gain -6").at(0.05)))


def urgent(call):
    """Three short tones tell it from all others."""
    tones = (effects.note(1180, 0.11, "square").at(start, -9) for start in (0.02, 0.19, 0.36))
    return mix(*tones, call.at(0.55))


def read_cast(file):
    """Rows like "caller: woman", "background: street" and, for single lines, "7 7b: child panic" or "8: knock knock"."""
    voices, moods, heard, background = {"caller": "woman"}, {}, {}, "room"
    for row in file.read_text().splitlines() if file.exists() else []:
        names, _, choice = row.partition(":")
        for word in choice.split():
            if names == "background" and word in BACKGROUNDS:
                background = word
            elif word in noises.NOISES:
                heard[names] = (*heard.get(names, ()), word)
            elif word in (*cast.MOODS, *cast.CLEAR_VOICES):
                (moods if word in cast.MOODS else voices).update(dict.fromkeys(names.split(), word))
            else:
                known = ", ".join([*cast.CLEAR_VOICES, *cast.MOODS, *BACKGROUNDS, *noises.NOISES])
                raise RuntimeError(f'{file}: found "{word}", expected one of {known}')
    return voices, moods, heard, background


def call_clips(folder, speak):
    call, texts = folder.name, read_texts(folder / "lang/en-US.txt")
    voices, moods, heard, background = read_cast(folder / "voices.txt")
    # What is filtered begins and ends with a tick, so the loop is cut from the middle of two.
    twice = telephone(effects.looped(BACKGROUNDS[background], 20).then("repeat 1"))
    yield f"{call}_0", Clip(twice.then("trim 9 20"), -40)
    for line in xml.parse(folder / f"{call}.xml").iter("dialogOption"):
        name = line.get("id")
        text = texts.get(f"incident.{call}.dialog.{name}", "")
        if name in heard:
            loudness = LOUDNESS - 5 if noises.LINGERING & set(heard[name]) else LOUDNESS
            yield f"{call}_{name}", Clip(telephone(noises.sequence(heard[name])), loudness, SMALL)
        if not re.search(r"\w", cast.speakable(text)):
            continue
        speaker = "operator" if "operator" in line.get("operator", "").lower() else "caller"
        voice = voices.get(name, voices.get(speaker, speaker))
        spoken = speak(text, voice, moods.get(name, moods.get(speaker)))
        yield f"{call}_{name}", Clip(spoken if voice == "operator" else telephone(spoken), LOUDNESS, SMALL)


def clips(data, speak):
    made = {name: Clip(speak(text, "operator"), LOUDNESS) for name, text in GREETINGS.items()}
    for number, (voice, text) in enumerate(CHATTER, 1):
        made[f"Audio/Radio/chatter_{number}"] = Clip(radio(speak(text, voice)), -36, SMALL)
    for name, text in ANNOUNCEMENTS.items():
        made[f"Audio/Radio/Scenarios/{name}1"] = Clip(radio(speak(text, "old_man")), LOUDNESS, SMALL)
    for file in sorted(data.glob("languages/*/en-US.txt")):
        for key, text in read_texts(file).items():
            if line := re.fullmatch(r"text\.radio\.rvoice_(.+?)(?:_(\d+))?_short", key):
                signal = urgent if line[1].startswith("hurry") else lambda call: call
                made |= {f"Audio/Radio/{crew}/{line[1]}{line[2] or ''}":
                         Clip(signal(radio(speak(text, voice))), LOUDNESS - 2, SMALL) for crew, voice in CREWS.items()}
    for key, text in read_texts(data / "languages/tutorials/en-US.txt").items():
        if step := re.fullmatch(r"text\.descriptionsMobie\.(.+)", key):
            made[f"Audio/Tutorial/{step[1]}"] = Clip(speak(text, "woman").then("rate 16000"), LOUDNESS, SMALL)
    for file in sorted(data.glob("Calls*/*/lang/en-US.txt")):
        made |= {f"Audio/Calls/{name}": clip for name, clip in call_clips(file.parents[1], speak)}
    return made
