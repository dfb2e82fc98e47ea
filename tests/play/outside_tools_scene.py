"""Other programs overhear where the car is, and have the game read its tweak file again."""
import signal
import struct
import subprocess
import sys

from stage import *

# Abstract sockets belong to a network namespace: here only this game is heard.
WATCHER = """
import socket
listener = socket.socket(socket.AF_UNIX, socket.SOCK_DGRAM)
listener.bind("\\0Plovnar Watcher ID")
print(flush=True)
for _ in range(2): print(listener.recv(64).hex(), flush=True)
"""

with Stage(network=True) as stage:
    watcher = stage.spawn([*stage.launcher, sys.executable, "-c", WATCHER], stdout=subprocess.PIPE, text=True)
    watcher.stdout.readline()
    game = stage.game(stage.town())
    game.wait_for_mode(DRIVING)
    with game.holding("Up"):
        game.wait("the watcher hears of two cells", lambda: watcher.poll() == 0)
    (mark, first), (_, second) = (struct.unpack("<2I", bytes.fromhex(line)) for line in watcher.stdout)
    expect("they are neighbours", mark == 0xFEEDBEEF and abs(first - second) in (1, 1 << 16))

    game.process.send_signal(signal.SIGUSR1)
    game.wait_for_line("^Read zor3d.twk again$")
