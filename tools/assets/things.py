"""The paper plane and the waves among the loading animations."""

import math

from lottie import (LINEAR, animation, bar, blob, curve, disc, group, keys, layer, line, oval, path, plate,
                    shape, swing, trim)


def _cloud(x, y, size, colour, drift, length, phase):
    puffs = [oval(-30, 4, 44, 36), oval(0, -8, 54, 54), oval(30, 3, 48, 38), oval(0, 12, 96, 22)]
    return shape(puffs, colour, 60, at=swing(length, (x - drift, y), (x + drift, y), 1, phase), size=size)


def paper_plane():
    """A paper plane draws an eight among the clouds."""
    length, steps = 180, 60

    def course(t):
        return 150 + 100 * math.sin(t), 152 - 62 * math.sin(2 * t)

    # Equal times take the plane over equal distances, so that the trail can follow by length.
    fine = [course(2 * math.pi * i / 3600) for i in range(3601)]
    walked = [0]
    for a, b in zip(fine, fine[1:]):
        walked.append(walked[-1] + math.dist(a, b))
    places, at = [], 0
    for i in range(steps + 1):
        while at < 3600 and walked[at] < walked[-1] * i / steps:
            at += 1
        places.append(at)

    turns, previous = [], None
    for at in places:
        (x1, y1), (x2, y2) = fine[(at - 1) % 3600], fine[(at + 1) % 3600]
        angle = math.degrees(math.atan2(y2 - y1, x2 - x1))
        if previous is not None:
            angle += 360 * round((previous - angle) / 360)
        turns.append(angle)
        previous = angle

    frames = [length * i / steps for i in range(steps + 1)]
    position = keys(*((f, fine[at]) for f, at in zip(frames, places)), curve=LINEAR)
    heading = keys(*zip(frames, turns), curve=LINEAR)

    plane = group(
        plate([(46, 0), (-34, -36), (-20, -5)], "#64B5F6"),
        plate([(46, 0), (-34, 36), (-20, 5)], "#2F8FE0"),
        plate([(46, 0), (-20, -6), (-32, 0), (-20, 6)], "#1763AA"),
        at=position, turn=heading)

    eight = path(curve([fine[at] for at in places[:-1:2]]))
    round_trip = keys((0, 0, LINEAR), (length, 360))
    trail = [line(eight, "#64B5F6", width, 38, cut=trim(100 - share, 100, round_trip))
             for share, width in ((40, 4), (28, 5), (16, 6))]
    return animation("Paperplane", length, layer(
        _cloud(78, 84, 92, "#A9C8DC", 12, length, 0), _cloud(216, 226, 112, "#A9C8DC", -16, length,
                                                             0.3), *trail, plane))


def waves():
    """A small boat rides the waves behind a round window. Its sail is a play button."""
    length, centre, radius = 180, 150, 122

    def wave(level, height, period, colour, runs):
        """Moves by `runs` whole periods in a loop, to the left if negative."""
        margin = abs(runs) * period
        count = math.ceil((2 * radius + margin) / period) * 2 + 4
        start = centre - radius - (margin if runs > 0 else 0) - period
        points = [(start + i * period / 2, level + (height if i % 2 else -height)) for i in range(count)]
        outline = curve(points + [(points[-1][0], 300, False), (start, 300, False)])
        outline["i"][0] = outline["o"][-3] = [0, 0]
        return shape(path(outline), colour, at=keys((0, (0, 0), LINEAR), (length, (runs * period, 0))))

    boat = group(
        bar([(0, 6), (0, -74)], "#8D5B3E", 5),
        blob([(6, -70, False), (52, -38, False), (6, -8, False)], "#43A047"),
        plate([(-6, -58), (-30, -12), (-6, -12)], "#FFF3D6"),
        blob([(-50, 0, False), (50, 0, False), (34, 24), (-32, 24)], "#FF8A7A"),
        bar([(-44, 4), (44, 4)], "#FFF3D6", 5),
        at=swing(length, (146, 166), (146, 180), 3, 0.1), turn=swing(length, -8, 8, 3, 0.35))
    window = disc(centre, centre, radius)
    return animation("Material wave", length, layer(
        shape(path(window), "#CFEFF2"),
        shape(oval(206, 92, 40), "#FFC65C", size=swing(length, 100, 112, 1), pivot=(206, 92)),
        _cloud(92, 84, 66, "#FFFFFF", 14, length, 0.2),
        wave(178, 9, 110, "#8ADBC9", 2), boat, wave(194, 10, 130, "#3FB99F", -3),
        wave(222, 9, 100, "#1F9480", 3),
        mask=window))
