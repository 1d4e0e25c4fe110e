"""A host of films that can be slow, forget addresses and know no byte ranges."""
import contextlib
import http.server
import os
import re
import subprocess
import threading
import time
import urllib.parse

TYPES = {
    "m3u8": "application/vnd.apple.mpegurl",
    "mp4": "video/mp4",
    "m4s": "video/iso.segment",
    "ts": "video/mp2t",
}


class Films(http.server.BaseHTTPRequestHandler):
    """Words before the name of a file say how it is given: see the rig's help."""

    protocol_version = "HTTP/1.1"
    folder = None

    def do_GET(self):
        *words, name = urllib.parse.unquote(self.path.partition("?")[0]).strip("/").split("/")
        knows_ranges, speed = True, 0
        while words:
            word = words.pop(0)
            if word == "whole":
                knows_ranges = False
            elif word == "slow":
                speed = float(words.pop(0)) * 1024
            elif word == "until" and time.time() > float(words.pop(0)):
                return self.say(403)
        file = f"{self.folder}/{name}"
        if not os.path.isfile(file):
            return self.say(404)
        size = os.path.getsize(file)
        asked = knows_ranges and re.match(r"bytes=(\d+)-(\d*)", self.headers.get("Range", ""))
        first, last = (int(asked[1]), min(int(asked[2] or size), size - 1)) if asked else (0, size - 1)
        if first >= size:
            return self.say(416)
        headers = {"Content-Type": TYPES.get(name.rsplit(".")[-1], "application/octet-stream")}
        if knows_ranges:
            headers["Accept-Ranges"] = "bytes"
        if asked:
            headers["Content-Range"] = f"bytes {first}-{last}/{size}"
        self.say(206 if asked else 200, last - first + 1, headers)
        if self.command == "GET":
            self.send(file, first, last - first + 1, speed)

    do_HEAD = do_GET

    def say(self, status, length=0, headers=()):
        self.send_response(status)
        self.send_header("Content-Length", str(length))
        for name, value in dict(headers).items():
            self.send_header(name, value)
        self.end_headers()

    def send(self, file, first, left, speed):
        with open(file, "rb") as film, contextlib.suppress(OSError):
            film.seek(first)
            while left and (data := film.read(min(32768, left))):
                self.wfile.write(data)
                left -= len(data)
                if speed:
                    time.sleep(len(data) / speed)

    def log_message(self, *_):
        pass


def serve_films(folder):
    """Gives the port at which they are."""
    Films.folder = folder
    os.makedirs(folder, exist_ok=True)
    server = http.server.ThreadingHTTPServer(("127.0.0.1", 0), Films)
    threading.Thread(target=server.serve_forever, daemon=True).start()
    return server.server_port


def make_film(file, seconds):
    """A picture that tells its time, with a sound each second."""
    if os.path.exists(file):
        return
    is_list = file.endswith(".m3u8")
    kind = ["-f", "hls", "-hls_time", "4", "-hls_list_size", "0"] if is_list else ["-movflags", "+faststart"]
    picture = ["-f", "lavfi", "-i", f"testsrc2=s=640x360:r=24:d={seconds}"]
    sound = ["-f", "lavfi", "-i", f"sine=b=4:d={seconds}"]
    codecs = ["-c:v", "libx264", "-preset", "ultrafast", "-g", "48", "-c:a", "aac", "-shortest"]
    subprocess.run(["ffmpeg", "-v", "error", *picture, *sound, *codecs, *kind, os.path.basename(file)],
                   cwd=os.path.dirname(file), check=True)
