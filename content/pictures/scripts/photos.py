#!/usr/bin/python3
"""Takes photos of people in rooms with the client, such as covers: photos.py [NAME...]. Needs python3-pil; the client is
that of ./play, or with BUILD_KIND=test BUILT=yes the one that the tests have built."""
import pathlib
import re
import subprocess
import sys
import tempfile

from PIL import Image

CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent
SCENE, PAGE = CONTENT / "scenes/ForAPhoto.yaml", CONTENT / "templates/ForAPhoto.yaml"  # only while it is taken
COVER, WIDE, GUIDE = (560, 700), (984, 440), (1272, 560)

PEOPLE = {  # body, clothes, and colours of their own
    "Juno": ("FE_standard", "fe_toufa10 fe_top006 fe_btm008 fe_sh004", ""),
    "Zola": ("FE_standard", "fe_toufa06 fe_dr023 fe_sh004", 'fe_body: "#6B432E", fe_head_new: "#6B432E", fe_toufa06: "#6E4BD8"'),
    "Rosa": ("FE_standard", "fe_toufa06 fe_dr023 fe_sh004", 'fe_toufa06: "#F0608C"'),
    "Pepper": ("FE_standard", "fe_toufa27 fe_top022 fe_btm005 fe_sh004", ""),
    "Sami": ("Man", "toufa7 ma_top009 male_btm005 m_sh003", ""),
    "Theo": ("Man", "toufa012 glasses001 ma_top003 male_btm005 m_sh005", 'fe_body: "#8A5A3C", fe_head_new: "#8A5A3C", toufa012: "#2C2030"'),
}


def person(name, at, yaw=0, does="wave", face="WEIXIAO", start=0.4):
    body, clothes, colours = PEOPLE[name]
    worn = ", ".join("models/avatar/" + piece for piece in clothes.split())
    return f"""/{name}:
  WorldPagePerson: {{mBody: models/avatar/{body}, mClothes: [{worn}], mColours: {{{colours}}}, mFace: {{{face}: 100}}, mDoes: {does}, mFrom: {start}}}
  position: {list(at)}
  angles: [0, {yaw}, 0]
"""


def thing(model, at, yaw=0, size=1.0):
    folder = "" if "/" in model else "props/"
    name = f"{model.split('/')[-1]} {at[0]} {at[2]}"
    return f'"/{name}": {{PlacedModel.model: models/{folder}{model}, position: {list(at)}, angles: [0, {yaw}, 0], scale: [{size}, {size}, {size}]}}\n'


# Scene, size, the camera's field of view, place and angles, and who and what is there.
PHOTOS = {
    "rooms/catwalk": ("Runway", COVER, (36, (0, 1.75, 4.6), (6, 180)), [
        person("Juno", (-0.42, 0.3, 0.1), 10), person("Zola", (0.62, 0.3, -1.3), -8, "dance", "DAXIAO", 0.5)]),
    "rooms/playground": ("Square", COVER, (39, (0, 1.5, 10.2), (4, 180)), [
        person("Rosa", (0.62, 0, 6.1), -6, "hurray"), person("Theo", (-0.62, 0, 5.9), 8, "wave", "DAXIAO")]),
    "rooms/workshop": ("Square", COVER, (39, (0, 1.5, 10.2), (4, 180)), [
        person("Pepper", (0.75, 0, 6.1), -6), person("Theo", (-0.75, 0, 5.9), 8, "hurray", "DAXIAO"),
        thing("easel_castle", (0, 0, 4.6))]),
    "rooms/boutique": ("Boutique", COVER, (39, (0, 1.45, 6.2), (4, 180)), [
        person("Zola", (0.6, 0, 2.0), -4, "pose_model", "DAXIAO"), person("Juno", (-0.62, 0, 1.9), 8),
        thing("dress_form", (1.5, 0, 0.4), -15), thing("mirror", (-1.7, 0, 0.2), 20)]),
    "rooms/quiet-water": ("Lagoon", COVER, (39, (0, 1.55, 9.6), (5, 180)), [
        person("Pepper", (0.62, 0, 5.6), -4), person("Sami", (-0.62, 0, 5.5), 6, "wave", "DAXIAO", 0.6)]),
    "rooms/harbour-square": ("Harbour", COVER, (39, (0, 1.6, 15.2), (2, 180)), [
        person("Juno", (0.62, 0, 11.0), -6), person("Sami", (-0.66, 0, 10.9), 8, "hurray", "DAXIAO"),
        thing("ferris_wheel_body", (0, 0, -12.5))]),
    "rooms/old-films": ("Square", COVER, (39, (0, 1.5, 10.2), (4, 180)), [
        person("Sami", (0.72, 0, 6.1), -6, "hurray", "DAXIAO"), person("Pepper", (-0.72, 0, 5.9), 8),
        thing("film_camera", (0, 0, 4.9), 35, 1.2)]),
    "scenes/little-moons": ("MoonGarden", WIDE, (30, (0, 1.5, 11), (0, 180)), [
        person("Juno", (-0.5, 0, 5.2), 14, "hurray"), person("Sami", (0.75, 0, 5.0), -12, "wave", "DAXIAO"),
        thing("moon_seat_body", (-3.1, 0, 3.4), 12, 0.9)]),
    "scenes/first-diamonds": ("Square", WIDE, (26, (0, 1.3, 11), (1, 180)), [
        person("Rosa", (1.5, 0, 5.6), -10, "hurray", "DAXIAO"),
        thing("gift", (-0.1, 0, 5.2), 20, 0.85), thing("diamond", (-0.1, 1.0, 5.2), 10, 0.55),
        thing("gift_teal", (-1.35, 0, 5.0), -25, 0.7), thing("diamond", (-1.35, 0.85, 5.0), -20, 0.42),
        thing("diamond", (-2.2, 0.02, 5.4), -20, 0.5), thing("diamond", (0.75, 0.02, 6.0), 30, 0.35)]),
    "guide/boutique": ("Boutique", GUIDE, (30, (0, 1.45, 7.4), (2, 180)), [
        person("Juno", (1.0, 0, 1.6), -10), person("Zola", (-0.5, 0, 1.5), 12, "pose_model", "DAXIAO"),
        thing("dress_form", (2.7, 0, 0.2), -15), thing("dress_form", (-2.2, 0, 0.4), 15),
        thing("mirror", (-3.3, 0, 0.2), 25), thing("tulips", (3.9, 0, 0.3))]),
    "guide/builder": ("Square", GUIDE, (26, (0, 1.3, 11), (1, 180)), [
        person("Juno", (1.4, 0, 5.6), -12, "hurray", "DAXIAO"), person("Theo", (-2.0, 0, 5.2), 18),
        thing("rocket", (-0.2, 0, 5.0), 15, 1.3), thing("blocks", (2.6, 0, 5.0), -15, 1.2)]),
    "guide/star-ship": ("StarShip", GUIDE, (36, (2.7, 2.2, 16.6), (2, 180)), [
        thing("places/ship_hall", (2.7, 0.8, 9.18)),
        person("Juno", (2.1, 0.8, 12.4), 12, "hurray", "DAXIAO"), person("Sami", (3.6, 0.8, 12.2), -12)]),
}


def shoot(scene, size, camera, there):
    """An Image, twice as large for smooth edges."""
    view, at, angles = camera
    line = f"/Camera: {{tag: MainCamera, Camera: {{fieldOfView: {view}, farthest: 260}}, position: {list(at)}, angles: {[*angles, 0]}}}"
    text = re.sub(r"^/Camera:.*$", line, (CONTENT / f"scenes/{scene}.yaml").read_text(), flags=re.M)
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        try:
            SCENE.write_text("\n".join([text, *there]))
            PAGE.write_text("size: [1, 1]\n")
            twice = f"{2 * size[0]}x{2 * size[1]}"
            subprocess.run([CONTENT.parent / "play", "--shot", PAGE.stem, file.name, twice, SCENE.stem], check=True)
        finally:
            SCENE.unlink(missing_ok=True)
            PAGE.unlink(missing_ok=True)
        return Image.open(file.name).convert("RGB")


if __name__ == "__main__":
    for name in sys.argv[1:] or PHOTOS:
        size = PHOTOS[name][1]
        photo = shoot(*PHOTOS[name]).resize(size, Image.LANCZOS)
        photo.save(CONTENT / f"pictures/{name}.webp", quality=85, method=6)
