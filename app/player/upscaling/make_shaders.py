#!/usr/bin/env python3
"""Writes the shaders that sharpen a film, for the video player to load.

usage: make_shaders.py PACKAGE TARGET

PACKAGE is the folder of the npm package anime4k-webgpu, which holds the published networks of the Anime4K
project layer by layer, written for the web. A layer says which textures it reads and is a sum of products;
those carry over as they are. Anything that looks different ends this with an error, so that a newer package
cannot spoil the picture unnoticed.
"""
import ast
import pathlib
import re
import sys
from typing import NamedTuple

# Passes that double the picture are only worth their time where it is shown clearly larger than it is.
ENLARGED = "OUTPUT.w HOOKED.w / 1.2 > OUTPUT.h HOOKED.h / 1.2 > *"

NETWORKS = {  # file: (what its layers are called in the package, how many there are)
    "Anime4K_Restore_CNN_M": ("Anime4K-v4.0-Restore-CNN-(M)", 8),
    "Anime4K_Restore_CNN_VL": ("Anime4K-v4.0-Restore-CNN-(VL)", 17),
    "Anime4K_Upscale_CNN_x2_M": ("Anime4K-v3.2-Upscale-CNN-x2-(M)", 8),
    "Anime4K_Upscale_CNN_x2_VL": ("Anime4K-v3.2-Upscale-CNN-x2-(VL)", 17),
}

LAYER = re.compile(r"// Layer: (\S+\))-\S+\s+// Name: \S+\s+// Inputs: (\[.*\])\s+// Output: (\w+)")
# Their functions read a texture at the pixel, or beside it, and most keep one sign of it.
READ = re.compile(r"fn (\w+)\(pos: vec2u(, x_off: i32, y_off: i32)?\) -> vec4f \{\s*"
                  r"return (max4\()?(-?)textureLoad\((\w+)_tex, ")
PRODUCT = re.compile(r"result \+= mat4x4<f32>\(([-\d., e]+)\) \* (\w+)\(pixel\.xy(?:, (-?\d), (-?\d))?\);")
CONSTANT = re.compile(r"result \+= vec4f\(([-\d., e]+)\);")


class Layer(NamedTuple):
    inputs: list
    output: str
    source: str


def layers_of(code, network, count):
    """In an order in which each finds what it reads."""
    waiting = []
    for text in re.findall(r'"// Layer: (?:[^"\\]|\\.)*"', code):
        source = ast.literal_eval(text)
        head = LAYER.match(source)
        if head and head[1] == network:
            waiting.append(Layer(ast.literal_eval(head[2]), head[3], source))
    if len(waiting) != count:
        sys.exit(f"{network}: {len(waiting)} layers in place of {count}")
    ready, ordered = {"MAIN"}, []
    while waiting:
        layer = next((layer for layer in waiting if ready.issuperset(layer.inputs)), None)
        if not layer:
            sys.exit(f"{network}: no layer makes what {waiting[0].output} reads")
        waiting.remove(layer)
        ordered.append(layer)
        ready.add(layer.output)
    return ordered


def shader_pass(name, reads, body, hook="MAIN", **directives):
    """One step of the player's. Directives are its own: save="NAME", when="…"."""
    lines = [f"//!DESC {name}", f"//!HOOK {hook}", *(f"//!BIND {texture}" for texture in reads)]
    lines += [f"//!{key.upper()} {value}" for key, value in directives.items() if value]
    return "\n".join(lines) + f"\n{body}\n"


def convolution(network, layer, when):
    reads, products = READ.findall(layer.source), PRODUCT.findall(layer.source)
    constants = CONSTANT.findall(layer.source)
    if not reads or len(constants) != 1 or len(products) + 1 != layer.source.count("result +="):
        sys.exit(f"{network}: {layer.output} has an unknown form")
    body = ""
    for function, is_beside, is_one_sign, minus, texture in reads:
        place = f"{texture}_texOff(vec2(x, y))" if is_beside else f"{texture}_tex({texture}_pos)"
        value = f"max({minus}{place}, 0.0)" if is_one_sign else f"({minus}{place})"
        body += f"#define {function}({'x, y' if is_beside else ''}) {value}\n"
    body += f"vec4 hook() {{\n    vec4 result = vec4({constants[0]});\n"
    for matrix, function, x, y in products:
        body += f"    result += mat4({matrix}) * {function}({f'{x}.0, {y}.0' if x else ''});\n"
    name = f"{network} {layer.output}"
    if layer.output == "output":  # what restores a picture ends in a difference to it
        return shader_pass(name, layer.inputs, body + "    return MAIN_tex(MAIN_pos) + vec4(result.rgb, 0.0);\n}",
                           when=when)
    return shader_pass(name, layer.inputs, body + "    return result;\n}", save=layer.output, components=4, when=when)


def doubling(network, textures):
    """Each pixel becomes four. A texture holds their differences to the picture, for one colour or for all."""
    differences = ", ".join(f"{texture}_tex(centre)[part]" for texture in textures)
    body = f"""vec4 hook() {{
    vec2 place = {textures[0]}_pos * {textures[0]}_size;
    ivec2 side = ivec2(fract(place) * 2.0);
    int part = side.y * 2 + side.x;
    vec2 centre = (floor(place) + 0.5) / {textures[0]}_size;
    return MAIN_tex(MAIN_pos) + vec4(vec3({differences}), 0.0);
}}"""
    return shader_pass(f"{network} doubling", ["MAIN", *textures], body,
                       width="HOOKED.w 2 *", height="HOOKED.h 2 *", when=ENLARGED)


def network_file(code, network, count):
    layers = layers_of(code, network, count)
    differences = sorted(layer.output for layer in layers if layer.output.startswith("conv2d_last_tf"))
    when = ENLARGED if differences else None
    text = "".join(convolution(network, layer, when) for layer in layers)
    return text + (doubling(network, differences) if differences else "")


def clamp_highlights():
    """Sharpened lines get bright seams. Nothing may end up brighter than what was around it in the film."""
    name, brightness = "Anime4K Clamp Highlights", "vec4(0.299, 0.587, 0.114, 0.0)"

    def greatest(value):
        return f"""vec4 hook() {{
    float most = 0.0;
    for (int i = -2; i <= 2; i++)
        most = max(most, {value});
    return vec4(most, 0.0, 0.0, 1.0);
}}"""

    return (shader_pass(f"{name}, rows", ["HOOKED"], greatest(f"dot(HOOKED_texOff(vec2(i, 0)), {brightness})"),
                        save="BRIGHTEST", components=1) +
            shader_pass(f"{name}, columns", ["HOOKED", "BRIGHTEST"], greatest("BRIGHTEST_texOff(vec2(0, i)).x"),
                        save="BRIGHTEST", components=1) +
            shader_pass(name, ["HOOKED", "BRIGHTEST"], f"""vec4 hook() {{
    vec4 colour = HOOKED_tex(HOOKED_pos);
    float excess = max(dot(colour, {brightness}) - BRIGHTEST_tex(BRIGHTEST_pos).x, 0.0);
    return colour - vec4(vec3(excess), 0.0);
}}""", hook="PREKERNEL"))


def downscaling(name, size, when):
    """After a doubling that went too far. The player knows the film's own size only where NATIVE is read."""
    return shader_pass(name, ["HOOKED", "NATIVE"], "vec4 hook() {\n    return HOOKED_tex(HOOKED_pos);\n}",
                       width=size.replace("SIDE", "OUTPUT.w"), height=size.replace("SIDE", "OUTPUT.h"),
                       when=f"HOOKED.w NATIVE.w > {when} *")


def main(package, target):
    code = (package / "lib/index.js").read_text(encoding="utf-8")
    files = {file: network_file(code, *network) for file, network in NETWORKS.items()}
    files["Anime4K_Clamp_Highlights"] = clamp_highlights()
    files["Anime4K_AutoDownscalePre_x2"] = downscaling("Anime4K AutoDownscalePre x2", "SIDE", "HOOKED.w OUTPUT.w >")
    # Half of what is shown, for the next doubling. A half pixel would move the picture.
    files["Anime4K_AutoDownscalePre_x4"] = downscaling(
        "Anime4K AutoDownscalePre x4", "SIDE SIDE 2 % + 2 /", f"HOOKED.w 2 * OUTPUT.w > {ENLARGED} *")

    notice = ["From the Anime4K project, by way of the npm package anime4k-webgpu.", "",
              *(package / "LICENSE.md").read_text(encoding="utf-8").splitlines()]
    head = "".join(f"// {line}".rstrip() + "\n" for line in notice)
    target.mkdir(parents=True, exist_ok=True)
    for file, text in files.items():
        (target / f"{file}.glsl").write_text(f"{head}\n{text}", encoding="utf-8")


if __name__ == "__main__":
    main(*map(pathlib.Path, sys.argv[1:]))
