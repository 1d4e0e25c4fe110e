"""The animals among the loading animations. All look and blink alike: flat, round, wide awake."""

from lottie import (FALL, LINEAR, POP, RISE, animation, bar, blob, bow, curve, group, keys, layer, line, oval,
                    path, plate, polygon, shape, swing)

INK = "#21352A"
CREAM = "#FFF3D6"
CORAL = "#FF8A7A"
AMBER = "#FFB84D"


def eye(x, y, size, blink_at):
    """A shining eye that shuts for a moment at the given frame."""
    lids = keys((0, (100, 100)), (blink_at, (100, 100)), (blink_at + 5, (110, 8)),
                (blink_at + 12, (100, 100)))
    return group(
        shape(oval(x, y, size, size * 1.15), INK),
        shape(oval(x + size * 0.18, y - size * 0.24, size * 0.36), "#FFFFFF"),
        shape(oval(x - size * 0.2, y + size * 0.24, size * 0.18), "#FFFFFF", 70),
        pivot=(x, y), size=lids)


def dragon():
    """A small dragon hovers and warms the air with a puff of fire."""
    length = 180
    skin, shade, light = "#4CAF50", "#35883B", "#86D889"

    def wing(colour, membrane, turn_low, turn_high, at):
        outline = curve([(0, 0), (-22, -46), (-62, -78, False), (-66, -46), (-84, -38, False), (-70, -16),
                         (-76, 4, False), (-44, 2), (-30, 16, False), (-12, 14)])
        bones = [bow([(-4, 2), (-26, -30), (-60, -75)], colour, 9),
                 bow([(-4, 2), (-44, -26), (-80, -37)], colour, 5),
                 bow([(-4, 4), (-42, -2), (-72, 3)], colour, 5)]
        return group(shape(path(outline), membrane), *bones, at=at,
                     turn=swing(length, turn_low, turn_high, 6), size=swing(length, (104, 108), (96, 78), 6))

    tail = group(
        *[plate([(x - 9, y), (x - 9, y - 19), (x + 12, y + 2)], AMBER) for x, y in ((-28, 2), (-54, 8))],
        blob([(0, -22), (-34, 2), (-66, 4), (-84, -18), (-90, -16), (-80, 20), (-44, 34), (4, 24)], skin),
        group(blob([(-88, -8, False), (-106, -20), (-98, -50, False), (-72, -28)], AMBER),
              pivot=(-88, -12), turn=swing(length, -14, 16, 3, 0.2)),
        at=(112, 226), turn=swing(length, -7, 9, 3, 0.05))

    def leg(x, y, colour, phase):
        return group(blob([(-13, -16), (12, -16), (14, 8), (22, 14), (18, 24), (-10, 24), (-15, 8)], colour),
                     at=(x, y), turn=swing(length, 16, -6, 3, phase))

    body = group(
        blob([(112, 160), (150, 150), (180, 176), (184, 214), (160, 246), (122, 246), (96, 220), (96, 186)],
             skin),
        blob([(152, 164), (176, 178), (182, 212), (160, 243), (138, 236), (136, 196)], CREAM),
        bow([(143, 191), (160, 195), (177, 191)], "#EFD9A4", 4),
        bow([(140, 209), (160, 213), (180, 208)], "#EFD9A4", 4),
        bow([(143, 227), (158, 231), (171, 226)], "#EFD9A4", 4))

    arm = group(bar([(0, 0), (21, 9)], skin, 16), at=(146, 186),
                turn=swing(length, -10, 14, 3, 0.3))

    def flame(delay, colour, size, drop):
        puff = keys((0, (0, 0)), (100 + delay, (0, 0), POP), (116 + delay, (size, size)),
                    (130 + delay, (size * 0.84, size * 1.1)),
                    (144 + delay, (size * 1.05, size * 0.92)), (164 + delay, (0, 0)), (180, (0, 0)))
        return blob([(0, 0, False), (16, -17), (42, -9, False), (36, 2), (50, 12, False), (26, 19), (6, 14)],
                     colour, at=(237, 137 + drop), size=puff, turn=swing(length, -5, 6, 6))

    blow = keys((0, 0), (92, 0), (108, -7, RISE), (150, -5), (172, 0), (180, 0))
    head = group(
        blob([(128, 74), (112, 50), (92, 42, False), (96, 66), (114, 88)], AMBER),
        blob([(112, 96), (146, 62), (184, 76), (204, 100), (236, 112), (242, 134), (216, 152), (166, 158),
              (122, 144)], skin),
        blob([(158, 74), (146, 48), (124, 34, False), (126, 62), (138, 80)], "#FFC970"),
        blob([(208, 106), (236, 112), (243, 132), (222, 146), (202, 134)], light),
        shape(oval(229, 119, 6, 8), shade),
        bow([(233, 134), (214, 143), (193, 138)], INK, 4.5),
        shape(oval(174, 134, 22, 14), CORAL, 85),
        eye(178, 106, 25, 60),
        blob([(122, 112), (96, 98), (84, 108, False), (100, 118), (90, 130, False), (122, 132)], light,
              pivot=(122, 120), turn=swing(length, -8, 10, 3)),
        flame(0, "#FF7043", 118, 0), flame(3, "#FFCA4F", 70, 1),
        pivot=(140, 150), turn=blow)

    hover = swing(length, (152, 138), (152, 152), 3, 0.1)
    shadow = layer(shape(oval(0, 0, 120, 9), "#6F7C72", 55, at=(142, 286),
                         size=swing(length, (82, 100), (100, 100), 3, 0.1)))
    return animation("Dragon", length, shadow, layer(
        wing(shade, "#E59A2F", 4, 46, (126, 186)), tail, leg(122, 240, shade, 0.3), body,
        leg(150, 242, skin, 0.1),
        arm, head, wing(shade, AMBER, -8, 44, (112, 184)),
        pivot=(150, 150), at=hover, size=96))


def dino():
    """A dinosaur in a hurry clears every cactus."""
    length = 180
    skin, shade, light = "#8B7CF0", "#6A5ACD", "#C9C0FF"
    ground = 252

    def leg(x, colour, phase):
        foot = blob([(-16, -14), (14, -14), (13, 12), (26, 20), (23, 31), (-8, 31), (-13, 14)], colour)
        return group(foot, at=swing(length, (x, 205), (x + 4, 217), 8, phase + 0.25),
                     turn=swing(length, 38, -38, 8, phase))

    plates = [blob([(x - 11, y + 9), (x - 13, y - 15, False), (x + 12, y - 4)], AMBER,
                   pivot=(x, y), turn=turn)
              for x, y, turn in ((126, 82, 25), (109, 108, -5), (102, 137, -18), (84, 163, -12),
                                 (58, 168, -8))]
    tail = group(blob([(118, 148), (84, 168), (48, 166), (22, 140, False), (30, 178), (62, 206), (116, 212)],
                      skin),
                 *plates[3:], pivot=(110, 185), turn=swing(length, -7, 9, 8, 0.1))
    body = blob([(122, 104), (164, 114), (172, 152), (168, 194), (140, 218), (108, 208), (96, 176),
                 (106, 136)], skin)
    belly = blob([(160, 132), (172, 152), (168, 193), (144, 214), (140, 176)], light)
    arm = group(bar([(0, 0), (18, 8)], shade, 13), at=(148, 158),
                turn=swing(length, -16, 20, 8, 0.2))
    head = group(
        blob([(120, 96), (134, 66), (172, 56), (210, 66), (226, 90), (220, 116), (186, 126), (140, 130)],
             skin),
        blob([(202, 72), (224, 86), (222, 112), (200, 120), (194, 96)], light),
        shape(oval(214, 84, 6, 7), shade),
        bow([(216, 106), (200, 112), (180, 106)], INK, 4.5),
        shape(oval(164, 106, 20, 13), CORAL, 85),
        eye(170, 82, 24, 20),
        pivot=(140, 120), turn=swing(length, -3, 4, 8, 0.4))

    standing, airborne = (140, ground), (140, ground - 74)
    leap = keys((0, standing), (62, standing, RISE), (90, airborne, FALL), (118, standing, POP),
                (124, (140, ground + 5)), (134, standing), (length, standing))
    runner = layer(leg(146, shade, 0.5), tail, *plates[:3], body, belly, leg(132, skin, 0), arm, head,
                   pivot=(140, ground), at=leap, size=86)

    # The ground passes at one speed. The cactus grows at one end of the track and sinks at the other.
    speed = 600 / length
    enter, leave = 56, 124
    def place(frame):
        return 140 + (90 - frame) * speed, ground

    cactus = group(
        bar([(0, -4), (0, -36)], "#43A047", 14),
        bow([(0, -12), (13, -14), (16, -27)], "#43A047", 8),
        bow([(0, -18), (-12, -20), (-15, -32)], "#43A047", 8),
        shape(oval(0, -44, 10), CORAL),
        at=keys((0, place(enter)), (enter, place(enter), LINEAR), (leave, place(leave)),
                (length, place(leave))),
        size=keys((0, (0, 0)), (enter, (0, 0), POP), (enter + 10, (100, 100)), (leave - 8, (100, 100)),
                  (leave, (0, 0)),
                  (length, (0, 0))))
    grey = "#93A296"
    track = layer(bar([(34, ground), (266, ground)], grey, 5), cactus)
    pebbles = [bar([(x, ground + drop), (x + long, ground + drop)], grey, 4)
               for base in (0, 300, 600) for x, drop, long in ((base + 40, 14, 22), (base + 130, 23, 10),
                                                               (base + 210, 15, 14))]
    dust = layer(group(*pebbles, at=keys((0, (0, 0), LINEAR), (length, (-600, 0)))),
                 mask=polygon([(34, ground), (266, ground), (250, 300), (50, 300)]))
    shadow = layer(shape(oval(0, 0, 110, 9), "#6F7C72", 55, at=(140, ground), size=keys(
        (0, (100, 100)), (62, (100, 100), RISE), (90, (50, 100), FALL), (118, (100, 100)), (length,
                                                                                            (100, 100)))))
    return animation("Dino Loading", length, dust, track, shadow, runner)


def cat():
    """A cat pushes a ball of wool from paw to paw."""
    length = 156
    half = length / 2
    fur, shade, light = "#FFA64D", "#E8842A", "#FFD9A8"
    left, right, floor = 112, 188, 250

    def follow(low, high):
        return keys((0, low), (half, high), (length, low))

    wool = "#5AB7F2"
    ball = group(
        shape(oval(0, 0, 50), wool),
        bow([(-22, -6), (0, -14), (21, -9)], "#BFE5FF", 3.5),
        bow([(-24, 5), (0, -3), (24, 2)], "#BFE5FF", 3.5),
        bow([(-15, 17), (-4, 8), (4, 20)], "#2E8CCB", 3.5),
        bow([(4, 20), (12, 8), (21, 11)], "#2E8CCB", 3.5),
        at=follow((left, floor), (right, floor)), turn=follow(0, 174))
    thread = line(path(keys((0, curve([(left, 272), (150, 275), (190, 268), (228, 275), (258, 270)], False)),
                            (half, curve([(right, 272), (200, 275), (220, 270), (240, 275), (258, 270)],
                                         False)),
                            (length, curve([(left, 272), (150, 275), (190, 268), (228, 275), (258, 270)],
                                           False)))), wool, 4)

    tail = line(path(keys(*((length * i / 4, curve([(206, 252), (250, 238), (bend, 190), (tip, 140)], False))
                            for i, (bend, tip) in enumerate(((248, 268), (264, 238), (248, 268), (264, 238),
                                                             (248, 268)))))), fur, 20)
    body = group(
        blob([(150, 160), (196, 178), (226, 222), (220, 264), (150, 274), (80, 264), (74, 222), (104, 178)],
             fur),
        blob([(150, 186), (184, 210), (186, 258), (150, 274), (114, 258), (116, 210)], light))

    def arm(side, hit):
        """Meets the ball at the frame `hit`, gives it a push and draws back."""
        wall = left - 36 if side > 0 else right + 36
        rest, touch, push = (wall - 6 * side, 240), (wall, 248), (wall + 18 * side, 250)
        steps = {(hit - 26) % length: rest, hit: touch, (hit + 14) % length: push, (hit + 40) % length: rest}
        steps.setdefault(0, rest)
        places = sorted(steps.items()) + [(length, steps[0])]
        shoulder = (150 - 38 * side, 200)
        reach = keys(*((frame, curve([shoulder, (place[0] - 4 * side, 222), place], False))
                       for frame, place in places))
        return group(line(path(reach), fur, 36),
                     group(shape(oval(0, 4, 38, 30), light), bar([(-6, 10), (-6, 14)], shade, 3.5),
                           bar([(6, 10), (6, 14)], shade, 3.5), at=keys(*places)))

    def ear(side, twitch):
        def at(x, y, *corner):
            return (150 + x * side, y, *corner)

        return group(blob([at(12, 96), at(36, 72), at(62, 42, False), at(69, 78), at(60, 122), at(30, 126)],
                          fur),
                     blob([at(32, 94), at(44, 76), at(58, 60, False), at(61, 80), at(56, 106)], CORAL, 80),
                     pivot=at(44, 112), turn=keys((0, 0), (twitch, 0), (twitch + 6, 9 * side),
                                                  (twitch + 14, 0), (length, 0)))

    def look(x):
        return group(eye(x, 132, 26, 112), at=follow((-7, 3), (7, 3)))

    whiskers = [bar([(150 + s * 44, y), (150 + s * 76, y + d)], light, 3.5)
                for s in (-1, 1) for y, d in ((150, -3), (159, 5))]
    head = group(
        ear(-1, 40), ear(1, 118),
        blob([(150, 84), (196, 94), (218, 134), (200, 170), (150, 184), (100, 170), (82, 134), (104, 94)],
             fur),
        *[bar([(150 + x, 88), (150 + x * 0.8, 88 + y)], shade, 7) for x, y in ((-17, 12), (0, 18), (17, 12))],
        blob([(150, 144), (174, 156), (168, 176), (150, 182), (132, 176), (126, 156)], CREAM),
        *whiskers, look(122), look(178),
        shape(oval(106, 154, 20, 13), CORAL, 70), shape(oval(194, 154, 20, 13), CORAL, 70),
        blob([(142, 150), (158, 150), (150, 158)], "#E4695C"),
        bow([(138, 163), (144, 167), (150, 160), (156, 167), (162, 163)], INK, 3.5),
        pivot=(150, 180), at=follow((145, 181), (155, 181)), turn=follow(-6, 6))
    return animation("Cat playing animation", length, layer(
        tail, body, head, arm(1, 0), arm(-1, half), thread, ball))
