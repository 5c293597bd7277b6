"""The interface, the weather, and what is heard in the room and behind a caller."""
import random

from studio import Clip, Synth, looped, mix


def noise(colour, seconds, effects):
    return Synth(f"{seconds} {colour}noise gain -6 {effects}")


def note(pitch, seconds, wave="sine"):
    return Synth(f"{seconds} {wave} {pitch} gain -3 fade l 0.004 {seconds} {seconds - 0.005}")


def scattered(sounds, seconds, count, seed):
    """So many of them, at chance times and levels, and never two at once."""
    dice = random.Random(seed)
    return mix(*(dice.choice(sounds).at(tick / 32, round(dice.uniform(-10, 0), 1))
                 for tick in dice.sample(range(int(32 * seconds)), count)))


def swell(low, high, seconds):
    return Synth(f"{seconds} sine {low}/{high} gain -3 fade h {seconds / 3:.3f} {seconds} {seconds / 2:.3f}")


def ring_burst():
    return mix(Synth("0.42 sine 740"), Synth("0.42 sine 932")).then("tremolo 19 95 fade h 0.01 0.42 0.06")


def rumble(seconds, highest):
    return noise("brown", seconds, f"lowpass {highest} tremolo 5.3 45 fade l 0.03 {seconds} {seconds - 0.1}")


def wind(highest, gusts):
    body = noise("brown", 22, f"highpass 50 lowpass {highest} tremolo 0.15 {gusts}")
    whistle = noise("pink", 22, f"bandpass {highest} 5q tremolo 0.1 85 tremolo 0.35 40")
    return mix(body, whistle.at(0, -4))


def rain(highest, drops):
    hiss = noise("pink", 22, f"highpass 500 lowpass {highest} tremolo 0.2 15")
    taps = [noise("white", 0.03, f"bandpass {pitch} 2q fade l 0.001 0.03 0.028") for pitch in (1300, 1900, 2700)]
    return mix(hiss.at(0, -6), scattered(taps, 21, drops, seed=drops).at(0, 6))


def room():
    return mix(noise("brown", 22, "highpass 40 lowpass 320"), Synth("22 sine 100").at(0, -36))


def office():
    keys = [noise("white", 0.025, f"bandpass {pitch} 1.5q fade l 0.001 0.025 0.023") for pitch in (1700, 2300, 2900)]
    typing = scattered(keys, 2.2, 14, seed=1)
    return mix(room(), typing.at(2, -4), typing.at(11.5, -8), typing.at(16, -6), ring_burst().at(7, -36)).then("reverb 35")


def street(cars):
    car = noise("pink", 5, "lowpass 1100 fade h 2.5 5 2.4")
    return mix(noise("brown", 22, "highpass 80 lowpass 700").at(0, -5), scattered([car], 17, cars, seed=cars))


def fire():
    cracks = [noise("white", 0.02, f"highpass {pitch} fade l 0.001 0.02 0.018") for pitch in (900, 2000)]
    return mix(noise("brown", 22, "lowpass 600 tremolo 1.3 30"), scattered(cracks, 21, 70, seed=2).at(0, 3))


def engine():
    return mix(Synth("22 sawtooth 46 gain -12 lowpass 500 tremolo 11 35"), noise("pink", 22, "lowpass 900").at(0, -3))


def water():
    return noise("pink", 22, "bandpass 900 0.7q tremolo 0.25 70 tremolo 2.9 20")


def crowd(anger=0):
    """Many voices far off, drums, and the angrier the more whistles and breaking glass."""
    voices = [noise("pink", 22, f"bandpass {pitch + 90 * anger} 2.5q tremolo {pace} {45 + 15 * anger}")
              for pitch, pace in ((320, 0.35), (560, 2.3), (900, 3.1), (1400, 0.85))]
    drum = Synth("0.3 sine 120/60 fade l 0.003 0.3 0.29")
    beats = [drum.at(bar * 2 + beat, -20 + 3 * anger) for bar in range(11) for beat in (0, 0.5, 1, 1.25)]
    whistle = Synth("0.6 sine 2700/2850 tremolo 32 60 fade h 0.04 0.6 0.1")
    glass = noise("white", 0.35, "highpass 4200 tremolo 27 70 fade l 0.002 0.35 0.34")
    sharp = scattered([whistle, glass] if anger else [whistle], 21, 3 + 9 * anger, seed=5)
    return mix(*voices, *beats, sharp.at(0, -30 + 5 * anger)).then("reverb 45")


def bed(sound, loudness):
    return Clip(looped(sound, 20), loudness)


def clips():
    interface = {
        "click": Clip(mix(note(1250, 0.05), noise("white", 0.012, "bandpass 3000 1q fade 0.001 0.012 0.01")), -32),
        "wrong_click": Clip(mix(note(233, 0.2, "triangle"), note(196, 0.3, "triangle").at(0.1)), -29),
        "buy": Clip(mix(note(988, 0.3), note(1319, 0.6).at(0.08), note(2637, 0.4).at(0.08, -16)), -29),
        "panel_shown": Clip(mix(swell(420, 700, 0.14), noise("pink", 0.14, "bandpass 1800 1q fade h 0.07 0.14 0.06")), -36),
        "panel_hidden": Clip(mix(swell(640, 380, 0.14), noise("pink", 0.14, "bandpass 1200 1q fade h 0.04 0.14 0.09")), -36),
        "new_incident": Clip(mix(note(784, 0.25), note(1047, 0.5).at(0.12)), -30),
        "ringing": Clip(mix(ring_burst(), ring_burst().at(0.6)).then("reverb 20 pad 0 1.6"), -26),
        "explosion": Clip(mix(noise("white", 0.5, "lowpass 2500 fade l 0.002 0.5 0.49"), rumble(4, 260).at(0, 6),
                              Synth("1.2 sine 75/28 fade l 0.003 1.2 1.19")).then("reverb 60"), -21),
    }
    storm = mix(wind(800, 70), rain(5000, 60), rumble(7, 190).at(3, 9), rumble(6, 140).at(12.5, 6))
    weather = {
        "Wind/Light/light_wind_loop_interior": bed(wind(300, 40), -40),
        "Wind/Medium/medium_wind_interior_loop": bed(wind(480, 55), -35),
        "Wind/Strong/strong_wind_interior_loop": bed(wind(750, 70), -31),
        "Rain/Light/light_rain_interior_loop": bed(rain(2200, 30), -42),
        "Rain/Medium/medium_rain_loop_interior": bed(rain(3400, 50), -39),
        "Rain/Strong/strong_rain_interior_loop": bed(rain(5000, 70), -37),
        "Storm/storm_interior_loop": bed(storm, -29),
    }
    return {**{f"Audio/Interface/{name}": clip for name, clip in interface.items()},
            **{f"Sounds/WeatherSounds/{name}": clip for name, clip in weather.items()},
            "Audio/Radio/Scenarios/riot_peaceful1": bed(crowd(), -34),
            "Audio/Radio/Scenarios/riot_aggressive1": bed(crowd(anger=2), -30),
            "Audio/Music/menu_ambience": bed(room(), -42),
            "Audio/Music/management_ambience": bed(office(), -37)}
