"""Jumps about in films of many formats with real keys, and looks whether they land where they should.

    ./dev rig seek_monkey [SEED] [NAME,…]     all films, or those with such a name

In between it closes the client and comes back to the same place: what lies before that was never read.

This runs within the rig: friend(), call() and whatever else is not defined here stand there. `words` is what was given.
"""
import os
import random
import subprocess
import time
from time import sleep

seed, wanted = (words + ("1", ".")[len(words):])[:2]
dice = random.Random(int(seed))
LENGTH = 160
with_b_frames = ("-c:v", "libx264", "-preset", "veryfast", "-c:a", "aac")
without = ("-c:v", "libx264", "-preset", "ultrafast", "-c:a", "aac")
segments = ("-f", "hls", "-hls_time", "4", "-hls_list_size", "0")
films = {
    "bframes.m3u8": (*with_b_frames, "-g", "48", *segments),
    "plain.m3u8": (*without, "-g", "48", *segments),
    "late.m3u8": (*without, "-g", "48", "-output_ts_offset", "20", *segments),
    "longgop.m3u8": (*with_b_frames, "-g", "240", "-f", "hls", "-hls_time", "10", "-hls_list_size", "0"),
    "fmp4.m3u8": (*with_b_frames, "-g", "48", *segments, "-hls_segment_type", "fmp4"),
    "film.ts": (*with_b_frames, "-g", "100"),
    "film.mkv": (*with_b_frames, "-g", "240"),
    "film.mp4": (*with_b_frames, "-g", "240"),
    "film.flv": (*with_b_frames, "-g", "100"),
    "film.webm": ("-c:v", "libvpx", "-deadline", "realtime", "-cpu-used", "8", "-c:a", "libopus"),
    "film.avi": ("-c:v", "mpeg4", "-c:a", "mp3"),
}


def make(name):
    """Like film(), in the format of that name."""
    picture, sound = f"testsrc2=s=640x360:r=24:d={LENGTH}", f"sine=b=4:d={LENGTH}"
    subprocess.run(["ffmpeg", "-v", "error", "-f", "lavfi", "-i", picture, "-f", "lavfi", "-i", sound, *films[name],
                    "-shortest", name], cwd=f"{ROOT}/films", check=True)
    return f"http://127.0.0.1:{film_port}/{name}"


def place():
    return viewer.player.ask("time-pos")


def wait_for_film():
    until = time.monotonic() + 20
    while not place() and time.monotonic() < until:
        sleep(0.25)


def jump():
    """Goes somewhere else, and says so where it does not arrive."""
    before, since = place(), time.monotonic()
    if before is None:
        return "no film"
    if dice.random() < 0.25:
        viewer.end()
        viewer.start(link)
        wait_for_film()
        sleep(2)
        # Its last moments may not have been saved.
        what, target, early = "closed and back", before, 7
    else:
        key, times = dice.choice(("Left", "Right")), dice.choice((1, 1, 2, 4, 8))
        what = f"{times} x {key} from {before:.1f}"
        target, early = max(0, before + (10 if key == "Right" else -10) * times), 1
        viewer.key(*[key] * times)
        sleep(2.5)
    if target > LENGTH - 10:
        viewer.key(*["Left"] * 9)
        sleep(2)
        return None
    now = place()
    if now is None or not -early < now - target < time.monotonic() - since + 1.5:
        return f"{what}: at {now} instead of {target:.1f}"


viewer = None
for name in films:
    if not any(part in name for part in wanted.split(",")):
        continue
    address = make(name)
    room = call("POST", "/rooms/", "demo", {"name": name, "is_private": False, "max_members": 20, "video_url": address,
                                            "video_name": name, "video_urls": [{"name": name, "url": address}]})
    link = "kivora://room/" + room["room_code"]
    if viewer:
        viewer.kill()
        viewer.start(link)
    else:
        viewer = friend("demo", link)
    wait_for_film()
    faults = list(filter(None, (jump() for _ in range(14))))
    print(f"{name:14} {len(faults)} faults  {'; '.join(faults)}")
