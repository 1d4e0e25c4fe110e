"""The interactive emojis that friends send into a chat."""

import math

from lottie import (FALL, LINEAR, POP, RISE, animation, bar, blob, bow, box, curve, group, heart, keys, layer,
                    line, oval, path, polygon, shape, swing)

SKIN, SHADE, INK = "#FFC83D", "#EE9F1B", "#5B3A12"
ROSE, ROSE_LIGHT, ROSE_DEEP = "#FF5474", "#FF9DB0", "#E0365A"
TEAR, TEAR_LIGHT = "#58B4F5", "#B9E1FF"


def _face():
    return [shape(oval(150, 152, 226), SHADE), shape(oval(150, 147, 226, 220), SKIN)]


def like():
    """A thumb goes up and strikes sparks."""
    length = 120
    fingers = [shape(box(186 - inset, y, 88 - inset, 32, 16), SKIN)
               for y, inset in ((150, 0), (176, -3), (202, 0), (227, 7))]
    gaps = [bar([(168, y), (212, y)], SHADE, 4.5) for y in (163, 189, 215)]
    hand = group(
        shape([box(142, 188, 88, 108, 14), path(curve([(108, 150), (128, 122), (142, 84), (144, 54),
                                                       (160, 44), (178, 58),
                                                       (180, 88), (170, 132), (172, 170), (130,
                                                                                           180)]))], SKIN),
        *fingers, *gaps,
        bow([(170, 130), (160, 142), (158, 158)], SHADE, 4.5),
        shape(box(80, 188, 46, 108, 12), "#43A047"), shape(box(62, 188, 10, 108, 5), "#2E7D32"),
        shape(oval(82, 222, 11), "#C8F0C9"),
        pivot=(90, 230), at=keys((0, (92, 234)), (16, (92, 240)), (34, (92, 222), POP), (52, (92, 234)),
                                 (length, (92, 234))),
        turn=keys((0, 0), (16, 14), (34, -13), (54, 5), (72, -5), (92, 4), (length, 0)),
        size=keys((0, (92, 92)), (16, (88, 86)), (34, (99, 100)), (52, (92, 92)), (length, (92, 92))))
    sparks = []
    for angle in (-150, -115, -65, -30):
        x, y = math.cos(math.radians(angle)), math.sin(math.radians(angle))
        ray = keys(*((f, polygon([(150 + x * a, 92 + y * a), (150 + x * b, 92 + y * b)], False))
                     for f, a, b in ((0, 56, 57), (32, 56, 57), (44, 62, 86), (58, 84, 86),
                                     (length, 84, 86))))
        sparks.append(line(path(ray), "#FFB300", 8,
                           keys((0, 0), (33, 0), (37, 100), (52, 100), (58, 0), (length, 0))))
    return animation("like", length, layer(*sparks, hand))


def love():
    """A heart beats and gives off small ones."""
    length = 120
    beat = keys(*((start + f, s) for start in (0, 60)
                  for f, s in ((0, 94), (9, 106), (19, 97), (29, 109), (50, 94))),
                (length, 94))
    big = group(
        shape(path(heart(150, 166, 214)), ROSE_DEEP), shape(path(heart(150, 159, 212)), ROSE),
        bow([(72, 138), (78, 116), (98, 106)], "#FFD3DB", 13), shape(oval(72, 160, 13), "#FFD3DB"),
        pivot=(150, 165), size=beat)

    def small(x, sway, born, size, colour):
        rise = keys((0, (x, 130)), (born, (x, 130), RISE), (born + 26, (x + sway, 66)),
                    (born + 56, (x - sway * 0.4, 18)), (length, (x, 18)))
        grow = keys((0, (0, 0)), (born, (0, 0), POP), (born + 18, (size, size)),
                    (born + 36, (size, size), FALL), (born + 56, (0, 0)),
                    (length, (0, 0)))
        return shape(path(heart(0, 0, 50)), colour, at=rise, size=grow, turn=swing(length, -12, 12, 2))

    return animation("love", length, layer(
        small(150, 14, 62, 92, ROSE_LIGHT), small(78, -14, 4, 76, ROSE), small(226, 14, 32, 84, ROSE), big))


def love1():
    """A face with eyes only for you."""
    length = 120
    beat = keys(*((f, s) for f, s in ((0, 92), (15, 116), (30, 92), (45, 116), (60, 92), (75, 116), (90, 92),
                                      (105, 116), (120, 92))))
    eyes = [group(shape(path(heart(x, 126, 74)), ROSE_DEEP), shape(path(heart(x, 123, 74)), ROSE),
                  shape(oval(x - 18, 114, 12, 9), "#FFD3DB"), pivot=(x, 128), size=beat, turn=tilt)
            for x, tilt in ((104, -8), (196, 8))]
    mouth = group(
        blob([(98, 180, False), (150, 190), (202, 180, False), (184, 218), (150, 232), (116, 218)], INK),
        blob([(124, 220), (150, 206), (176, 220), (150, 231)], ROSE),
        pivot=(150, 184), size=swing(length, (96, 92), (102, 110), 2))
    cheeks = [shape(oval(x, 174, 34, 20), "#FF8A5C", 60) for x in (66, 234)]
    return animation("love1", length, layer(
        *_face(), *cheeks, *eyes, mouth, pivot=(150, 250), turn=swing(length, -6, 6, 1, 0.25),
        at=swing(length, (150, 252), (150, 246), 2), size=94))


def cry():
    """A face sheds rivers and does not care who sees it."""
    length = 120

    def river(side):
        def outline(bulge):
            near, far = 150 + 34 * side, 150 + 75 * side
            return curve([(near, 136, False), (near - bulge * side, 180), (near + (bulge - 4) * side, 214),
                          (near - 4 * side, 250),
                          (far - 4 * side, 240), (far + bulge * side, 214), (far - bulge * side, 180),
                          (far, 136, False), (150 + 54 * side, 122)])
        flow = keys(*((f, outline(b)) for f, b in ((0, 3), (15, -3), (30, 3), (45, -3), (60, 3), (75, -3),
                                                   (90, 3), (105, -3), (120, 3))))
        glints = [bar([(0, -8), (0, 8)], TEAR_LIGHT, 7,
                       keys(*((f, o) for f, o in ((0, 0), (6, 100), (24, 100), (30, 0), (36, 100), (54, 100),
                                                  (60, 0), (66, 100), (84, 100),
                                                  (90, 0), (96, 100), (114, 100), (120, 0)))),
                       at=keys(*((30 * i + d, (150 + x * side, y), LINEAR) for i in range(4)
                                 for d, y in ((0, 158), (29.9, 226))),
                               (length, (150 + x * side, 158)))) for x in (53,)]
        return [shape(path(flow), TEAR), *glints]

    def drop(side, born, far, size):
        start = 150 + 104 * side
        fly = keys((0, (start, 128)), (born, (start, 128), RISE),
                   (born + 14, (start + far * 0.5 * side, 92), FALL),
                   (born + 42, (start + far * side, 186)), (length, (start, 186)))
        seen = keys((0, 0), (born, 0, POP), (born + 10, size), (born + 30, size), (born + 42, 0), (length, 0))
        tear = {"v": [[0, -22], [12, 5], [0, 17], [-12, 5]], "i": [[0, 0], [0, -8], [7, 0], [0, 7]],
                "o": [[0, 0], [0, 7], [-7, 0], [0, -8]], "c": True}
        return shape(path(tear), TEAR, at=fly, size=seen, turn=-18 * side)

    eyes = [bow([(150 + 30 * s, 136), (150 + 54 * s, 122), (150 + 78 * s, 138)], INK, 10) for s in (-1, 1)]
    brows = [bow([(150 + 32 * s, 84), (150 + 54 * s, 90), (150 + 74 * s, 104)], INK, 8,
                  at=swing(length, (0, 0), (0, -6), 4)) for s in (-1, 1)]
    mouth = group(
        blob([(150, 170), (173, 187), (176, 217), (150, 210), (124, 217), (127, 187)], INK),
        blob([(150, 194), (168, 206), (150, 209), (132, 206)], ROSE),
        pivot=(150, 190), size=swing(length, (92, 88), (104, 106), 4))
    return animation("cry", length, layer(
        *_face(), mouth, *river(-1), *river(1), *eyes, *brows, *(drop(s, b, f, z) for s, b, f, z in (
            (-1, 4, 30, 100), (1, 24, 34, 110), (-1, 52, 36, 110), (1, 70, 28, 100))),
        pivot=(150, 150), at=swing(length, (150, 147), (150, 152), 4), size=92))
