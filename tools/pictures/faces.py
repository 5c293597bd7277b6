"""faces.py SHEET: writes an SVG sheet with a symbol for each face that FacesDatabase names.

All heads stand at the same place of the 96 by 96 box, so that the hats and masks of headwear.svg fit everybody.
A face follows from its name alone: sets can grow without changing anybody's looks.
"""
import random
import sys

COUNTS = {"adult": 128, "child": 12, "old": 12, "teen": 12}

SKINS = {
    "white": ["#F6D5BC", "#F0C5A4", "#E8B98F", "#F3CDB8", "#DDA87F"],
    "asian": ["#F1D0A8", "#E6BE90", "#D9AB7A", "#C8966A"],
    "afam": ["#B57F55", "#A06B45", "#8B5A39", "#784B30"],
}
HAIR_COLORS = {
    "white": ["#3A2E2A", "#5A3A26", "#7E5334", "#A9783F", "#D9B36A", "#A8472A", "#8E8A85"],
    "asian": ["#2B292E", "#3A2E2A", "#54392B", "#6B3A2E", "#77777B"],
    "afam": ["#2B2527", "#3A2E2A", "#54392B", "#7A3B26", "#807D7C"],
}
GREYS = ["#C9CCCE", "#A9ADB0", "#E4E4E0"]
SHIRTS = ["#7C8C98", "#A65D6E", "#C9A14F", "#6F62A8", "#4F8C93", "#B9C3C9", "#8A6F55", "#5C7A4C", "#59667A"]
INK = "#241C1A"

JAWS = [
    "M29 42q0 -22 19 -22t19 22v6q0 21 -19 21t-19 -21z",
    "M29 42q0 -22 19 -22t19 22v11q0 16 -19 16t-19 -16z",
    "M29 42q0 -22 19 -22t19 22v4q-1 13 -11 20q-8 6 -16 0q-10 -7 -11 -20z",
    "M29 42q0 -22 19 -22t19 22v12q-2 10 -11 14h-16q-9 -4 -11 -14z",
]
CHILD_JAW = "M29 42q0 -22 19 -22t19 22v6q0 18 -19 18t-19 -18z"

# Hair: what lies behind the head, and what lies on it.
CROP = "M28 44q-3 -27 20 -27t20 27l-3 -2q0 -8 -4 -11q-13 -3 -26 0q-4 3 -4 11z"
SIDE = "M28 45q-5 -29 19 -29q26 -1 21 29l-3 -3q0 -8 -5 -13q-10 8 -27 6q-2 3 -2 7z"
QUIFF = "M28 44q-3 -16 4 -22q2 -10 18 -9q9 0 14 -2q2 5 0 9q7 8 4 24l-3 -2q0 -9 -5 -13q-12 3 -24 0q-5 4 -5 13z"
FRINGE = "M27 47q-4 -31 21 -31t21 31l-4 -10q-17 -3 -34 0z"
SPIKES = "M28 44l-2 -16l4 -1l0 -8l6 1l4 -7l6 4l6 -5l4 6l7 -1l1 7l5 3l-1 17l-3 -2q0 -7 -4 -10l-7 1l-6 -3l-6 3l-7 -1q-4 3 -4 10z"
RECEDING = "M28 45q-2 -16 7 -22q2 5 -2 10q-2 4 -2 10zM68 45q2 -16 -7 -22q-2 5 2 10q2 4 2 10zM39 21q9 -5 18 0q-2 6 -9 6t-9 -6z"
RING = "M28 46q-2 -11 3 -18q2 7 0 16zM68 46q2 -11 -3 -18q-2 7 0 16z"
BUZZ = "M29 42q-1 -23 19 -23t19 23l-2 -2q-1 -9 -5 -11q-12 -3 -24 0q-4 2 -5 11z"
MIDDLE = "M27 50q-4 -34 21 -34t21 34q-3 -3 -4 -11q-12 -2 -17 -13q-5 11 -17 13q-1 8 -4 11z"
SWEPT = "M27 50q-4 -34 21 -34t21 34q-4 -7 -6 -13q-16 0 -25 -9q-6 5 -7 12q-1 7 -4 10z"
TIED = "M28 44q-2 -27 20 -27t20 27q-3 -14 -20 -17q-17 3 -20 17z"
CURLS = "M28 44q-6 -6 -2 -12q-2 -9 6 -11q3 -8 11 -6q5 -4 10 0q8 -2 11 6q8 2 6 11q4 6 -2 12l-3 -8q-4 0 -6 -5q-5 4 -11 0q-6 4 -11 0q-2 5 -6 5z"
LONG = "M26 42q0 -26 22 -26t22 26l3 34q-25 8 -50 0z"
BOB = "M25 42q0 -26 23 -26t23 26l1 18q-3 6 -10 6h-28q-7 0 -10 -6z"
WAVES = "M26 40q0 -24 22 -24t22 24q6 8 2 15q6 8 0 17q-24 8 -48 0q-6 -9 0 -17q-4 -7 2 -15z"
BUN = "M40 16a8 7 0 1 1 16 0a8 7 0 1 1 -16 0z"
TAIL = "M60 28q16 4 15 22q-1 14 -7 22q-5 -14 -8 -22z"
PLAITS = "M27 44q-8 14 -3 32q7 -2 8 -24zM69 44q8 14 3 32q-7 -2 -8 -24z"
ROUND = "M22 37a26 25 0 1 1 52 0q0 14 -9 19h-34q-9 -5 -9 -19z"
NAPE = "M27 42q0 -24 21 -24t21 24l1 17q-22 6 -44 0z"

MEN = [("", CROP), ("", SIDE), ("", QUIFF), ("", SPIKES), ("", CURLS), ("", BUZZ), ("", FRINGE), (NAPE, MIDDLE)]
GROWN_MEN = MEN + [("", RECEDING), ("", RING), ("", "")]
OLD_MEN = [("", RECEDING), ("", RING), ("", SIDE), ("", CROP)]
WOMEN = [(LONG, MIDDLE), (LONG, SWEPT), (LONG, FRINGE), (BOB, FRINGE), (BOB, SWEPT), (WAVES, MIDDLE), (WAVES, CURLS),
         (BUN, TIED), (TAIL, SWEPT), (PLAITS, MIDDLE), (ROUND, CURLS), (NAPE, SIDE)]
OLD_WOMEN = [(BUN, TIED), (BOB, SWEPT), (NAPE, CURLS), (NAPE, SIDE)]

MOUSTACHE = "M40 58q2 -5 8 -4q6 -1 8 4q-4 0 -8 -1.5q-4 1.5 -8 1.5z"
GOATEE = MOUSTACHE + "M42 63q6 2 12 0q0 8 -6 8t-6 -8z"
BEARD = "M29 46q2 8 7 9q6 -3 12 -2q6 -1 12 2q5 -1 7 -9v8q-2 18 -19 18t-19 -18z"
MOUTHS = ["M43 59q5 4 10 0", "M44 60q4 1.5 8 0", "M43 60q6 2 10 -1.5", "M42 58.5q6 5.5 12 0"]
BROWS = ["M37 40.5q3.5 -2 7 -0.5M52 40q3.5 -1.5 7 0.5", "M37 40h7M52 40h7", "M37 40.7l7 -1.2M52 39.5l7 1.2"]
GLASSES = [
    "M35 46a5.5 5.5 0 1 0 11 0a5.5 5.5 0 1 0 -11 0M50 46a5.5 5.5 0 1 0 11 0a5.5 5.5 0 1 0 -11 0M46 45.5h4",
    "M34.5 42.5h11v7h-11zM50.5 42.5h11v7h-11zM45.5 45h5",
]
SHOULDERS = "M12 96q0 -17 16 -20l12 -3h16l12 3q16 3 16 20z"
SMALL_SHOULDERS = "M20 96q0 -17 13 -20l8 -3h14l8 3q13 3 13 20z"
NECKLINES = ["M41 60h14v13q-7 8 -14 0z", "M41 60h14v13l-7 9l-7 -9z"]


def shade(color, factor):
    return "#" + "".join(f"{min(255, round(int(color[i:i + 2], 16) * factor)):02X}" for i in (1, 3, 5))


def fill(path, color, opacity=1):
    return f'<path d="{path}" fill="{color}" opacity="{opacity}"/>' if path else ""


def stroke(path, color, width):
    return (f'<path d="{path}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" '
            'stroke-linejoin="round"/>')


def pair(distance, y, rx, ry, color, opacity=1):
    return "".join(f'<ellipse cx="{48 + side * distance}" cy="{y}" rx="{rx}" ry="{ry}" fill="{color}" '
                   f'opacity="{opacity}"/>' for side in (-1, 1))


def hairdos(race, sex, age):
    """Every style in every colour. A set goes through all of them before one comes again."""
    if age == "old":
        styles, colors = OLD_MEN if sex == "male" else OLD_WOMEN, GREYS
    else:
        styles = WOMEN if sex == "female" else GROWN_MEN if age == "adult" else MEN
        colors = HAIR_COLORS[race] if age == "adult" else HAIR_COLORS[race][:-1]
    all_of_them = [(style, color) for style in styles for color in colors]
    random.Random(race + sex + age).shuffle(all_of_them)
    return all_of_them


def facial_hair(dice, color):
    path, opacity = dice.choice([("", 1)] * 4 + [(MOUSTACHE, 1), (GOATEE, 1), (BEARD, 1), (BEARD, 0.3)])
    return fill(path, color, opacity)


def features(dice, sex, age, skin, hair):
    line = shade(skin, 0.76)
    is_woman = sex == "female" and age != "child"
    eye = 2.4 if age == "child" else dice.choice([1.8, 2, 2.2])
    parts = [pair(12, 54, 3.5, 2.4, "#E0685E", 0.22) if age == "child" or dice.random() < 0.3 else "",
             stroke("M35 51q2 1.5 5 1M61 51q-2 1.5 -5 1M41 34h14", line, 1) if age == "old" else "",
             facial_hair(dice, hair) if sex == "male" and age in ("adult", "old") else "",
             pair(7.5, 46, eye + 1.3, eye + 0.2, "#FFFFFF", 0.7), pair(7.5, 46, eye, eye + 0.2, INK),
             stroke(dice.choice(BROWS), shade(hair, 0.8), 1.4 if sex == "female" or age == "child" else 2.1),
             stroke(dice.choice(["M46 53q2 1.6 4 0", "M48.5 48l1.5 5h-3", "M45 53q3 2 6 0"]), line, 1.4),
             stroke(dice.choice(MOUTHS), "#B04A50" if is_woman else "#6E342E", 2.2 if is_woman else 1.7)]
    if age != "child" and dice.random() < (0.55 if age == "old" else 0.24):
        parts.append(stroke(dice.choice(GLASSES), dice.choice([INK, "#6B3F2A", "#3D5670"]), 1.5))
    if is_woman and dice.random() < 0.4:
        parts.append(pair(19.5, 54, 1.7, 1.7, dice.choice(["#FFD25E", "#EDF2F4"])))
    return parts


def face(name, race, sex, age, hairdo):
    dice = random.Random(name)
    (behind, on_top), hair = hairdo
    skin = dice.choice(SKINS[race])
    jaw = CHILD_JAW if age == "child" else dice.choice(JAWS if sex == "male" else JAWS[:3:2])
    parts = [fill(behind, shade(hair, 0.88)),
             fill(SMALL_SHOULDERS if age in ("child", "teen") else SHOULDERS, dice.choice(SHIRTS)),
             fill(dice.choice(NECKLINES), shade(skin, 0.86)),
             pair(19, 48, 3.4, 5, shade(skin, 0.93)), fill(jaw, skin),
             *features(dice, sex, age, skin, hair), fill(on_top, hair)]
    return f'<symbol id="{name}">{"".join(parts)}</symbol>'


def faces():
    for race in SKINS:
        for sex in ("female", "male"):
            for age, count in COUNTS.items():
                choice = hairdos(race, sex, age)
                for index in range(count):
                    yield face(f"{race}_{sex}_{age}_{index + 1}", race, sex, age, choice[index % len(choice)])


with open(sys.argv[1], "w", encoding="utf-8") as sheet:
    sheet.write('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96">\n' + "\n".join(faces()) + "\n</svg>\n")
