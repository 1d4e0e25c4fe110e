#!/usr/bin/env python3
"""Draws the stickers that the local service has: creatures in every mood, as small GIF files. It needs the
library rlottie and ffmpeg."""

import ctypes
import pathlib
import subprocess

from lottie import (animation, bar, blob, bow, box, curve, group, heart, keys, layer, oval, path, polygon,
                    shape, swing)

FOLDER = pathlib.Path(__file__).parents[2] / "service/stickers"
LENGTH = 60
INK = "#3A2A20"


def _cat(skin, dark):
    ears = [shape(path(polygon([(150 + s * 88, 128), (150 + s * 84, 52), (150 + s * 24, 84)])), skin)
            for s in (-1, 1)]
    inner = [shape(path(polygon([(150 + s * 76, 104), (150 + s * 74, 70), (150 + s * 44, 86)])), dark)
             for s in (-1, 1)]
    whiskers = [bar([(150 + s * 84, y), (150 + s * 118, y + d)], dark, 4)
                for s in (-1, 1) for y, d in ((166, -4), (180, 4))]
    return [*ears, *inner, *whiskers, shape(oval(150, 158, 196, 158), skin)]


def _bear(skin, dark):
    ears = [shape(oval(150 + s * 76, 94, size), colour) for s in (-1, 1) for size, colour in ((58, skin), (30, dark))]
    return [*ears, shape(oval(150, 158, 196, 162), skin), shape(oval(150, 186, 78, 56), "#F4DCC0")]


def _rabbit(skin, dark):
    ears = [shape(oval(0, 0, width, height), colour, at=(150 + s * 44, 84), turn=14 * s)
            for s in (-1, 1) for width, height, colour in ((44, 96, skin), (20, 62, dark))]
    return [*ears, shape(oval(150, 166, 188, 146), skin)]


def _panda(skin, dark):
    ears = [shape(oval(150 + s * 74, 94, 58), dark) for s in (-1, 1)]
    patches = [shape(oval(0, 0, 56, 66), dark, at=(150 + s * 44, 150), turn=24 * s) for s in (-1, 1)]
    return [*ears, shape(oval(150, 158, 198, 160), skin), *patches]


def _frog(skin, dark):
    bumps = [shape(oval(150 + s * 48, 104, 72), skin) for s in (-1, 1)]
    return [*bumps, shape(oval(150, 166, 204, 142), skin), shape(oval(150, 214, 120, 34), dark, 50)]


def _chick(skin, dark):
    tuft = [bow([(150, 92), (150 + d, 70), (150 + 1.7 * d, 62)], dark, 8) for d in (-12, 2, 14)]
    return [*tuft, shape(oval(150, 160, 180, 158), skin)]


# Drawing, skin, second colour and background.
CREATURES = {
    "cat": (_cat, "#FFB45C", "#E07B39", "#FFF0DC"),
    "bear": (_bear, "#B9825A", "#8A5A3A", "#EAF4E4"),
    "rabbit": (_rabbit, "#FFFFFF", "#FFB3C4", "#FFDCE6"),
    "panda": (_panda, "#FFFFFF", "#35343A", "#D9ECF7"),
    "frog": (_frog, "#8CCB5E", "#5E9E3A", "#FFF6C9"),
    "chick": (_chick, "#FFD94A", "#F09A1C", "#DDF1EE"),
}


def _eyes(draw):
    return [part for s in (-1, 1) for part in draw(150 + s * 44, s)]


def _round_eye(x, _, size=24):
    return [shape(oval(x, 150, size + 8), "#FFFFFF"), shape(oval(x, 150, size), INK),
            shape(oval(x + 5, 145, size / 3), "#FFFFFF")]


def _smile(width=22, depth=16):
    return bow([(150 - width, 182), (150, 182 + depth), (150 + width, 182)], INK, 7)


def _cheeks(colour="#FF7F7F"):
    return [shape(oval(150 + s * 70, 182, 30, 18), colour, 55) for s in (-1, 1)]


def happy():
    eyes = _eyes(lambda x, _: [shape(oval(x, 150, 40), "#FFFFFF", 70),
                               bow([(x - 14, 154), (x, 140), (x + 14, 154)], INK, 7)])
    return [*_cheeks(), *eyes, blob([(126, 178, False), (150, 184), (174, 178, False), (150, 208)], INK)]


def love():
    beat = swing(LENGTH, 84, 112, 2)
    eyes = _eyes(lambda x, _: [group(shape(path(heart(x, 148, 46)), "#F23D5E"), pivot=(x, 150), size=beat)])
    return [*_cheeks(), *eyes, _smile()]


def cry():
    def eye(x, side):
        fall = keys((0, (x, 164)), (LENGTH, (x + 6 * side, 236)))
        fade = keys((0, 100), (LENGTH * 0.8, 100), (LENGTH, 0))
        return [*_round_eye(x, side), shape(oval(0, 0, 16, 24), "#4FA8F0", fade, at=fall)]
    return [*_eyes(eye), bow([(132, 196), (150, 184), (168, 196)], INK, 7)]


def angry():
    shake = swing(LENGTH, (-2, 0), (2, 0), 6)
    eyes = _eyes(lambda x, s: [*_round_eye(x, s, 20),
                               bar([(x - 20 * s, 134), (x + 20 * s, 118)], INK, 9)])
    puff = [shape(oval(150 + s * 108, 116, 22), "#FF6B57", swing(LENGTH, 0, 90, 2)) for s in (-1, 1)]
    return [group(*_cheeks("#FF4A3A"), *eyes, bow([(130, 198), (150, 186), (170, 198)], INK, 7), at=shake), *puff]


def sleepy():
    eyes = _eyes(lambda x, _: [shape(oval(x, 150, 40), "#FFFFFF", 70),
                               bow([(x - 15, 148), (x, 158), (x + 15, 148)], INK, 7)])
    bubble = shape(oval(0, 0, 40), "#8FD0FF", 70, at=(176, 188), size=swing(LENGTH, 40, 110))
    return [*_cheeks(), *eyes, shape(oval(150, 190, 16, 12), INK), bubble]


def surprised():
    eyes = _eyes(lambda x, s: _round_eye(x, s, 30))
    mouth = group(shape(oval(150, 196, 26, 32), INK), pivot=(150, 196), size=swing(LENGTH, 70, 110, 2))
    return [*eyes, mouth]


MOODS = {"happy": happy, "love": love, "cry": cry, "angry": angry, "sleepy": sleepy, "surprised": surprised}


def _lottie(name, creature, mood):
    draw, skin, second, background = CREATURES[creature]
    face = layer(*draw(skin, second), *MOODS[mood](), pivot=(150, 230), at=(150, 236),
                 size=swing(LENGTH, (92, 88), (88, 93)), turn=swing(LENGTH, -3, 3, 1, 0.25))
    return animation(name, LENGTH, layer(shape(box(150, 150, 300, 300), background)), face)


def _frames(text, size, count):
    library = ctypes.CDLL("librlottie.so")
    library.lottie_animation_from_data.restype = ctypes.c_void_p
    player = ctypes.c_void_p(library.lottie_animation_from_data(text.encode(), text[:60].encode(), b""))
    picture = ctypes.create_string_buffer(size * size * 4)
    for frame in range(count):
        library.lottie_animation_render(player, ctypes.c_size_t(frame * LENGTH // count), picture,
                                        ctypes.c_size_t(size), ctypes.c_size_t(size), ctypes.c_size_t(size * 4))
        yield picture.raw
    library.lottie_animation_destroy(player)


def main():
    FOLDER.mkdir(exist_ok=True)
    for creature in CREATURES:
        for mood in MOODS:
            name = f"{creature}-{mood}"
            frames = b"".join(_frames(_lottie(name, creature, mood), 160, 8))
            # Four by three, as a chat shows it; a square tile still has the whole face.
            subprocess.run(["ffmpeg", "-v", "error", "-y", "-f", "rawvideo", "-pix_fmt", "bgra", "-s", "160x160",
                            "-r", "8", "-i", "-", "-vf",
                            "crop=160:120:0:24,split[a][b];[a]palettegen=max_colors=16:reserve_transparent=0[p];"
                            "[b][p]paletteuse=dither=none:diff_mode=rectangle",
                            FOLDER / f"{name}.gif"], input=frames, check=True)
    print(f"{sum(file.stat().st_size for file in FOLDER.iterdir()) // 1024} KB")


if __name__ == "__main__":
    main()
