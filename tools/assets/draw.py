#!/usr/bin/env python3
"""Draws every animation of the client anew: change a shape here, run this, look at the result."""

import pathlib

import creatures
import emojis
import things

ASSETS = pathlib.Path(__file__).parents[2] / "app/ui/assets"
FILES = {
    "loading_animations/Cat playing animation.json": creatures.cat,
    "loading_animations/Dino Loading.json": creatures.dino,
    "loading_animations/Dragon.json": creatures.dragon,
    "loading_animations/Loading 40 _ Paperplane.json": things.paper_plane,
    "loading_animations/Material wave loading.json": things.waves,
    "animated_emojis/like.json": emojis.like,
    "animated_emojis/love.json": emojis.love,
    "animated_emojis/love1.json": emojis.love1,
    "animated_emojis/cry.json": emojis.cry,
}

for name, draw in FILES.items():
    file = ASSETS / name
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(draw() + "\n")
    print(f"{file.stat().st_size:>6}  {name}")
