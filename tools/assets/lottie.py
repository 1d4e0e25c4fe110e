"""A small vocabulary for drawing Lottie animations in code.

Shapes are listed from back to front, lengths are those of the 300 x 300 picture, and every value
that may move takes either a constant or `keys((frame, value), ...)`.
"""

import json
import math

SMOOTH = (0.37, 0, 0.63, 1)  # close to a sine: swings and breathes without a jerk
LINEAR = (0.33, 0.33, 0.67, 0.67)
FALL = (0.5, 0, 0.9, 0.6)
RISE = (0.1, 0.4, 0.5, 1)
POP = (0.2, 0.9, 0.3, 1)


class Keys(list):
    """Keyframes (frame, value, curve to the next one)."""


def keys(*frames, curve=SMOOTH):
    return Keys((f[0], f[1], f[2] if len(f) > 2 else curve) for f in frames)


def swing(length, low, high, times=1, phase=0.0):
    """Goes from low to high and back, `times` in a loop of `length` frames; phase 0 to 1 shifts it."""
    def at(position):
        share = (1 - math.cos(2 * math.pi * position)) / 2
        if isinstance(low, (tuple, list)):
            return tuple(a + (b - a) * share for a, b in zip(low, high))
        return low + (high - low) * share

    # Extremes alone are enough while the loop starts at one; a shifted swing needs more support.
    steps = 2 * times if phase == 0 else 8 * times
    curve = SMOOTH if phase == 0 else LINEAR
    return keys(*((length * i / steps, at(times * i / steps + phase)) for i in range(steps + 1)), curve=curve)


def _number(value):
    value = round(value, 2)
    return int(value) if value == int(value) else value


def _plain(value):
    if isinstance(value, dict):
        return value
    if isinstance(value, (tuple, list)):
        return [_number(v) for v in value]
    return _number(value)


def _animated(value):
    if not isinstance(value, Keys):
        return {"a": 0, "k": _plain(value)}
    result = []
    for frame, key, (x1, y1, x2, y2) in value:
        plain = _plain(key)
        result.append({"t": _number(frame), "s": plain if isinstance(plain, list) else [plain],
                       "o": {"x": x1, "y": y1}, "i": {"x": x2, "y": y2}})
    del result[-1]["o"], result[-1]["i"]  # players stop at a last key that still has a curve
    return {"a": 1, "k": result}


def _colour(text):
    return [round(int(text[i:i + 2], 16) / 255, 3) for i in (1, 3, 5)] + [1]


def curve(points, closed=True):
    """A smooth line through the points. A point with a third member False is a sharp corner."""
    count = len(points)

    def slope(i):
        if len(points[i]) > 2:
            return 0, 0
        if closed or 0 < i < count - 1:
            before, after = points[(i - 1) % count], points[(i + 1) % count]
            return (after[0] - before[0]) / 6, (after[1] - before[1]) / 6
        # An open end continues the bend of its neighbour.
        near = points[1] if i == 0 else points[-2]
        step = [(near[axis] - points[i][axis]) * (1 if i == 0 else -1) for axis in (0, 1)]
        bend = slope(1 if i == 0 else count - 2) if count > 2 else [s / 3 for s in step]
        return step[0] * 2 / 3 - bend[0], step[1] * 2 / 3 - bend[1]

    slopes = [[_number(v) for v in slope(i)] for i in range(count)]
    return {"i": [[-x, -y] for x, y in slopes], "o": slopes,
            "v": [[_number(p[0]), _number(p[1])] for p in points],
            "c": closed}


def polygon(points, closed=True):
    return curve([(x, y, False) for x, y in points], closed)


def disc(x, y, radius):
    """A circle as an outline, for masks."""
    k = radius * 0.5523
    out = [[k, 0], [0, k], [-k, 0], [0, -k]]
    return {"i": [[-a, -b] for a, b in out], "o": out, "c": True,
            "v": [[x, y - radius], [x + radius, y], [x, y + radius], [x - radius, y]]}


def heart(x, y, width):
    """A heart around the point x, y."""
    w = width / 100
    return {"v": [[x, y - 24 * w], [x + 50 * w, y - 14 * w], [x, y + 46 * w], [x - 50 * w, y - 14 * w]],
            "i": [[-8 * w, -20 * w], [0, -28 * w], [18 * w, -14 * w], [0, 22 * w]],
            "o": [[8 * w, -20 * w], [0, 22 * w], [-18 * w, -14 * w], [0, -28 * w]], "c": True}


def path(value):
    return {"ty": "sh", "ks": _animated(value)}


def oval(x, y, width, height=None):
    return {"ty": "el", "p": _animated((x, y)), "s": _animated((width, height or width))}


def box(x, y, width, height, radius=0):
    """A rectangle around the point x, y."""
    return {"ty": "rc", "p": _animated((x, y)), "s": _animated((width, height)), "r": _animated(radius)}


def fill(colour, opacity=100):
    return {"ty": "fl", "c": _animated(_colour(colour)), "o": _animated(opacity), "r": 1}


def stroke(colour, width, opacity=100, dash=None):
    result = {"ty": "st", "c": _animated(_colour(colour)), "o": _animated(opacity), "w": _animated(width),
              "lc": 2, "lj": 2}
    if dash:
        result["d"] = [{"n": "d", "v": _animated(dash[0])}, {"n": "g", "v": _animated(dash[1])}]
    return result


def trim(start, end, offset=0):
    return {"ty": "tm", "s": _animated(start), "e": _animated(end), "o": _animated(offset), "m": 1}


def _transform(at, pivot, turn, size, opacity):
    if isinstance(size, Keys):
        size = Keys((frame, s if isinstance(s, tuple) else (s, s), bend) for frame, s, bend in size)
    elif not isinstance(size, tuple):
        size = (size, size)
    return {"p": _animated(at), "a": _animated(pivot), "s": _animated(size), "r": _animated(turn),
            "o": _animated(opacity)}


def group(*items, at=None, pivot=(0, 0), turn=0, size=100, opacity=100):
    """Shapes that move together. The pivot is the point that `turn` and `size` leave where it is."""
    return {"ty": "gr", "it": [*reversed(items),
                               {"ty": "tr", **_transform(pivot if at is None else at, pivot, turn, size,
                                                         opacity)}]}


def shape(outline, colour, opacity=100, **motion):
    outlines = outline if isinstance(outline, list) else [outline]
    return group(fill(colour, opacity), *outlines, **motion)


def line(outline, colour, width, opacity=100, dash=None, cut=None, **motion):
    return group(stroke(colour, width, opacity, dash), *([cut] if cut else []), outline, **motion)


def blob(points, colour, opacity=100, **motion):
    """A filled shape with a smooth outline."""
    return shape(path(curve(points)), colour, opacity, **motion)


def plate(points, colour, opacity=100, **motion):
    """A filled shape with straight edges."""
    return shape(path(polygon(points)), colour, opacity, **motion)


def bow(points, colour, width, opacity=100, **motion):
    """A smooth line with round ends."""
    return line(path(curve(points, False)), colour, width, opacity, **motion)


def bar(points, colour, width, opacity=100, **motion):
    """A straight line with round ends."""
    return line(path(polygon(points, False)), colour, width, opacity, **motion)


def layer(*items, mask=None, at=(0, 0), pivot=(0, 0), turn=0, size=100, opacity=100):
    result = {"ty": 4, "ks": _transform(at, pivot, turn, size, opacity), "shapes": list(reversed(items))}
    if mask:
        result["masksProperties"] = [{"mode": "a", "inv": False, "o": _animated(100), "pt": _animated(mask)}]
        result["hasMask"] = True
    return result


def animation(name, length, *layers):
    """A looping animation of `length` frames, 60 a second, as the text of its file."""
    numbered = [{"ind": i + 1, "ip": 0, "op": length, "st": 0, "sr": 1, "bm": 0, "ao": 0, "ddd": 0, **content}
                for i, content in enumerate(reversed(layers))]
    return json.dumps({"v": "5.7.0", "fr": 60, "ip": 0, "op": length, "w": 300, "h": 300, "nm": name,
                       "ddd": 0,
                       "assets": [], "layers": numbered}, separators=(",", ":"))
