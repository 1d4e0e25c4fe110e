"""Steers a room at random with real keys, and looks whether its people still see the same.

    ./dev rig room_monkey [SEED] [MINUTES] [KIND]

KIND is mp4, m3u8, drive, where owner and member have each chosen a quality of their own, or machines, where the owner
sits at two. The rest of SEED by 4 is how slow the lines are: 0 to 0.3 s for each message.

After each handful of actions all lines are whole again. Within 45 s everybody must have the same film, which runs for
all or for nobody, less than 1.5 s apart. Else it says so, and everybody begins anew. The same seed does the same, but
not at the same milliseconds.

This runs within the rig: friend(), film() and whatever else is not defined here stand there. `words` is what was given.
"""
import contextlib
import json
import os
import random
import time
from time import sleep

seed, minutes, kind = (words + ("1", "10", "mp4")[len(words):])[:3]
dice = random.Random(int(seed))
delay = int(seed) % 4 / 10
suffix = "m3u8" if kind == "m3u8" else "mp4"
lengths = {"one": 240, "two": 150, "short": 40, "other": 90, "third": 200}
addresses = {f"{name}.{suffix}": film(f"{name}.{suffix}", seconds) for name, seconds in lengths.items()}
names = list(addresses)


def playlist(chosen):
    own = {"base_url": [f"quark://{name}" for name in chosen], "tag": "quark"} if kind == "drive" else {}
    return {"video_url": addresses[chosen[0]], "video_name": chosen[0], "current_episode": 0,
            "video_urls": [{"name": name, "url": addresses[name]} for name in chosen], **own}


room = call("POST", "/rooms/", "demo",
            {"name": "monkey", "is_private": False, "max_members": 20, **playlist(names[:3])})
code = room["room_code"]
link = "kivora://room/" + code


def choose_quality(name):
    """As if the person had done so in this room before."""
    folder = f"{ROOT}/friends/{name}/data"
    os.makedirs(folder, exist_ok=True)
    with open(f"{folder}/preferences.json", "w") as preferences:
        json.dump({"username": name, f"room_quark_quality_v1:{name}:{code}": "high"}, preferences)


def enter(name):
    if name in friends:
        friends[name].kill()
        friends[name].start(link)
    else:
        if kind == "drive":
            choose_quality(name)
        friend(name.partition("'")[0], link, profile=name)
    friends[name].line.slow(delay)


def sight(who):
    """What this person sees: which film, by its length, whether it runs, where it is and how far before the clock."""
    return {"length": round(who.player.ask("duration") or 0), "paused": bool(who.player.ask("pause")),
            "place": who.player.ask("time-pos") or 0, "lead": who.player.lead(),
            "film": (who.player.ask("path") or "")[-40:]}


def are_together(one, other):
    if one["length"] != other["length"] or one["paused"] != other["paused"]:
        return False
    if one["paused"]:
        return abs(one["place"] - other["place"]) < 1.5
    return None not in (one["lead"], other["lead"]) and abs(one["lead"] - other["lead"]) < 1.5


def do_all_agree(seen):
    first, *others = seen
    is_over = all(one["length"] == first["length"] and one["place"] > one["length"] - 2 for one in seen)
    return first["length"] > 0 and (is_over or all(are_together(first, other) for other in others))


def leave_by(way):
    def do(who):
        way(who)
        sleep(dice.choice((0, 1, 3)))
        who.start(link)
    return do


def break_service(way):
    def do(who):
        getattr(who.line, way)()
        sleep(dice.choice((0.3, 2, 6, 14)))
        who.line.mend()
        who.line.slow(delay)
    return do


def break_films(way):
    def do(who):
        # A film that has never played does not wait for its host: it says so, with "重试".
        for _ in range(50):
            if who.player.ask("duration"):
                break
            sleep(0.5)
        getattr(who.films, way)()
        sleep(dice.choice((0.3, 2, 4)))
        who.films.mend()
    return do


def close_lid(who):
    who.freeze()
    sleep(dice.choice((0.5, 3, 9)))
    who.thaw()


def import_list(_):
    """As another one of the owner's machines does."""
    call("PUT", f"/rooms/{code}/import", "demo", playlist(dice.sample(names, dice.choice((1, 2, 3)))))


steering = {
    "pause": lambda who: who.key("space"),
    "forward": lambda who: who.key(*["Right"] * dice.choice((1, 1, 3))),
    "back": lambda who: who.key("Left"),
    "next": lambda who: who.key("ctrl+n"),
    "previous": lambda who: who.key("ctrl+p"),
    "speed": lambda who: who.key(dice.choice(("ctrl+2", "ctrl+3"))),
    "import": import_list,
}
living = {
    "close": leave_by(lambda who: who.end()), "kill": leave_by(lambda who: who.kill()), "lid": close_lid,
    "service hangs": break_service("hang"), "service cut": break_service("cut"),
    "films hang": break_films("hang"), "films cut": break_films("cut"),
}


def act():
    """Something that somebody does; says what."""
    name = dice.choice(("demo", "demo", owners[-1], "xiaoyu"))
    # A member's own keys go nowhere.
    doing = steering if name != "xiaoyu" and dice.random() < 0.75 else living
    what, pause = dice.choice(list(doing)), dice.choice((0, 0.2, 1, 2.5))
    doing[what](friends[name])
    sleep(pause)
    return f"{name}: {what}, {pause} s"


def wait_until_together():
    """How long it took, or None, and what was seen last."""
    since, steady = time.monotonic(), 0
    while time.monotonic() < since + 45:
        seen = [sight(who) for who in friends.values()]
        steady = steady + 1 if do_all_agree(seen) else 0
        if steady == 3:
            return time.monotonic() - since, seen
        sleep(0.5)
    return None, seen


owners = ["demo"] + ["demo's other"] * (kind == "machines")


def begin():
    for name in (*owners, "xiaoyu"):
        enter(name)
        sleep(1)
    sleep(8)


begin()
end = time.monotonic() + 60 * float(minutes)
rounds = apart = 0
while time.monotonic() < end:
    done = [act() for _ in range(dice.choice((1, 2, 2, 3, 4)))]
    took, seen = wait_until_together()
    rounds += 1
    result = "APART" if took is None else f"together after {took:.0f} s"
    print(f"{time.strftime('%H:%M:%S')} {result}: {'; '.join(done)}")
    if took is None:
        apart += 1
        for who, what in zip(friends.values(), seen):
            print(f"    {who.profile}: {what}  {who.picture()}")
        begin()
print(f"seed {seed}, {kind}: {rounds} rounds, {apart} apart")
