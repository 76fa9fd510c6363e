#!/usr/bin/env python3
"""Writes the levels in which one hops to a song: a platform for each beat or two, from the tempo of our songs in
content/sounds/scripts. The list of them and a file for each stand in localserver/replies/game."""
import json
import pathlib
import random
import sys

SERVER = pathlib.Path(__file__).resolve().parent.parent
REPLIES = SERVER / "replies/game"
SOUNDS = SERVER.parent / "content/sounds"
sys.path.insert(0, str(SOUNDS / "scripts"))
from songs import SONGS  # noqa: E402

# In their order in the list: how hard they are, the look of a long row of perfect landings (none: the usual one), and
# whose they are.
LEVELS = [
    ("Lanterns", 0, "deep_sea", "Sami", "Small and bright, from pad to pad"),
    ("Seashell", 0, "rose_glass", "Layla", "Slow feet, warm sand"),
    ("Confetti", 1, "neon", "Lulu", "Land on the sparkle, not beside it"),
    ("Rocket", 1, "golden_hour", "Wei", "Three, two, one, hop"),
    ("Pancakes", 2, "neon", "Clara", "Some of them slide off the plate"),
    ("Rollerskates", 2, "", "Kofi", "No brakes, no excuses"),
]
# The pictures behind each, rows of the table vantor_game_bg.
SKIES = {"Lanterns": "417", "Seashell": "624", "Confetti": "257", "Rocket": "731", "Pancakes": "564", "Rollerskates": "362"}
# Of a song's beginning, its verses and its refrains.
COLOURS = [("tqmm_model5", "tqmm_model1"), ("tqmm_model3", "tqmm_model1"), ("tqmm_model4", "tqmm_model3")]
SHORTEST = 0.6  # seconds of a hop


def Platforms(song, about, hard):
    """To the last beat that is sung, with a long hop onto every second line."""
    chance = random.Random(song.name)
    beat = 60 / song.tempo
    step = next(n for n in (1, 2, 3, 4, 6) if n * beat >= SHORTEST)
    if song.beats % 3 == 0:
        step = 3 if 3 * beat >= SHORTEST else 6
    first = about["lines"][0]["begin_time"] / 1000
    last = about["lines"][-1]["begin_time"] / 1000 + about["lines"][-1]["duration"] / 1000
    verse = 4 * song.bars * song.beats * beat
    longer = {round((line["begin_time"] / 1000) / beat) for line in about["lines"][::2]}
    entries = [Entry(0, 0, -1, 1.6, "tqmm_model1")]
    lane, at = 3, 2 * step
    while at * beat < last + beat / 2:
        time = at * beat
        part = 0 if time < first else 1 + int((time - first) / verse) % 2
        lane = min(4, max(1, lane + chance.choice((-1, 0, 1) if hard < 2 else (-1, -1, 0, 1, 1))))
        slides = hard > 0 and part == 2 and chance.random() < 0.15 * hard
        entries.append(Entry(len(entries), time, lane, 1.25 - 0.08 * hard, COLOURS[part][len(entries) % 2],
                             chance.choice((-1, 1)) * (4 + 2 * hard) if slides else 0))
        at += step
        if at + step in longer and (at + step) * beat < last:
            at += step
    for entry, after in zip(entries, entries[1:]):
        entry["endTime"] = after["frontTime"]
    return entries


def Entry(number, time, lane, size, model, speed=0):
    return {"type": 0, "id": number, "startTime": round(time, 3), "endTime": round(time, 3), "operationTyple": 0,
            "frontTime": round(time, 3), "posX": 0, "posY": 0, "posZ": 0, "mistakeTime": size, "mistakeTyple": 0,
            "canMove": speed != 0, "moveSpeed": speed, "actionName": str(1 + number % 2), "startRun": lane, "endRun": lane,
            "modelName": model, "effectName": ""}


def Settings(hard, look):
    values = {"thing_dis": 4.2 + 0.4 * hard, "borad_value": 4, "move_speed": 0.55, "height_value": 1.6,
              "prefect_value": 0.4 - 0.04 * hard, "good_value": 0.8, "miss_value": 1.15, "game_shake": 1, "lvJing": look,
              "camera_Rox": 17, "camera_PosY": 4.1, "camera_PosZ": 6.2}
    return [{"setting_name": name, "setting_id": i, "setting_num": f"{value}", "setting_type": ""}
            for i, (name, value) in enumerate(values.items())]


def Captions(about):
    """What is sung, below the track."""
    return [{"type": 1, "desc": line["content"], "x": 0, "y": -450, "fronttime": line["begin_time"] / 1000,
             "lifeTime": line["duration"] / 1000} for line in about["lines"]]


def Scene(name, length):
    return {"type": 0, "id": name, "sceneData": "",
            "gameSceneData_TwoDs": [{"frontTime": round(length * part, 2), "id": picture}
                                    for part, picture in zip((0, 0.4, 0.72), SKIES[name])]}


def Write(name, reply):
    (REPLIES / f"{name}.json").write_text(json.dumps(reply, indent=1) + "\n")


def Main():
    rows = []
    tables = json.loads((SERVER.parent / "content/tables/vantor_game_bg.json").read_text())
    (REPLIES / "musicGameData").mkdir(exist_ok=True)
    for number, (name, hard, look, owner, words) in enumerate(LEVELS):
        song = next(song for song in SONGS if song.name == name)
        about = json.loads((SOUNDS / "music" / f"{name}.json").read_text())
        entries = Platforms(song, about, hard)
        level = {"music_url": f"{name}.mp3", "music_data": entries, "effect_data": Captions(about), "char_data": [],
                 "setting": Settings(hard, look), "game_scene": Scene(name, entries[-1]["frontTime"])}
        text = {key: value if isinstance(value, str) else json.dumps(value, separators=(",", ":"))
                for key, value in level.items()}
        Write(f"musicGameData/{number + 1}", {"game_data": text})
        sky = next(row for row in tables if row["id"] == SKIES[name][0])["pic_url"]
        picture = f"songs/{'lanterns' if name == 'Lanterns' else name}.png"
        rows.append({"game_id": str(number + 1), "game_name": name, "game_icon": picture, "game_image": sky,
                     "game_video": "", "game_desc": words, "music_url": f"{name}.mp3",
                     "visit_num": 2120 - 310 * number, "star_num": 480 - 70 * number, "comment_num": 0,
                     "pass_rate": 61 - 8 * number, "pass_star": 0, "pass_score": 0, "master": f"${owner}", "is_stared": 0})
        print(name, len(entries), "platforms to", entries[-1]["frontTime"])
    Write("musicGameList", {"game_list": {"list": rows}})


Main()
