"""A TCP connection that can break, as those of real evenings do."""
import contextlib
import socket
import threading
from time import sleep


class Line:
    """Leads to a port of this machine. Of each pair in `names` the far side says the first, and the near side hears
    the second."""

    def __init__(self, target, names=()):
        self.target = target
        self.names = [(theirs.encode(), ours.encode()) for theirs, ours in names]
        self.pairs = []
        self.lost = []
        self.mend()
        self.listener = socket.create_server(("127.0.0.1", 0), backlog=64)
        self.port = self.listener.getsockname()[1]
        threading.Thread(target=self.accept, daemon=True).start()

    def mend(self):
        self.mode, self.delay = "passes", 0

    def hang(self):
        self.mode = "hangs"

    def cut(self):
        self.mode = "refuses"
        for pair in list(self.pairs):
            pair.end()

    def strand(self):
        for pair in list(self.pairs):
            pair.is_dead = True

    def slow(self, seconds):
        self.delay = seconds

    def lose(self, request):
        self.lost.append(request.encode())

    def accept(self):
        while True:
            near, _ = self.listener.accept()
            threading.Thread(target=self.connect, args=(near,), daemon=True).start()

    def connect(self, near):
        while self.mode == "hangs":
            sleep(0.02)
        try:
            if self.mode == "refuses":
                raise OSError
            far = socket.create_connection(("127.0.0.1", self.target))
        except OSError:
            near.close()
        else:
            Pair(self, near, far)


class Pair:
    """The two ends of one connection."""

    def __init__(self, line, near, far):
        self.line, self.ends = line, (near, far)
        self.is_dead = self.loses_answer = self.is_over = False
        line.pairs.append(self)
        for end in self.ends:
            end.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)
        threading.Thread(target=self.pump, args=(near, far, True), daemon=True).start()
        threading.Thread(target=self.pump, args=(far, near, False), daemon=True).start()

    def pump(self, source, sink, asks):
        with contextlib.suppress(OSError):
            while data := source.recv(65536):
                if self.line.delay:
                    sleep(self.line.delay)
                while (self.line.mode == "hangs" or self.is_dead) and not self.is_over:
                    sleep(0.02)
                if asks:
                    self.lose_answer_to(data)
                elif self.loses_answer:
                    break
                for theirs, ours in self.line.names:
                    data = data.replace(ours, theirs) if asks else data.replace(theirs, ours)
                sink.sendall(data)
        self.end()

    def lose_answer_to(self, data):
        for request in self.line.lost:
            if data.startswith(request):
                self.line.lost.remove(request)
                self.loses_answer = True
                return

    def end(self):
        self.is_over = True
        for end in self.ends:
            with contextlib.suppress(OSError):
                end.shutdown(socket.SHUT_RDWR)
            end.close()
        with contextlib.suppress(ValueError):
            self.line.pairs.remove(self)
