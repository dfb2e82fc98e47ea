"""Slow and lossy cables between the desks of a scene:

    with Stage(network=True) as stage:
        link = SlowLink(stage, loss_percent=3, host=0, ann=15, bob=100)

gives each of the desks a network of its own, and a cable that delays its frames by so many milliseconds. The first
has the address 10.0.0.1, the next 10.0.0.2. `cut` makes all of them dead until `mend`.

This file is also the program that stands between them: LOSS_PERCENT, then PID:DELAY_MS for each network."""
import contextlib
import ctypes
import fcntl
import heapq
import os
import random
import select
import struct
import subprocess
import sys
import time

HOST = "10.0.0.1"


class SlowLink:
    def __init__(self, stage, loss_percent, **delays_ms):
        networks = []
        for name, delay in delays_ms.items():
            holder = stage.spawn([*stage.launcher, "unshare", "-n", "sh", "-c", "echo up && exec cat"],
                                 stdin=subprocess.PIPE, stdout=subprocess.PIPE)
            holder.stdout.readline()
            stage.desk(name).launcher = ["nsenter", "--preserve-credentials", "-U", "-n", "-t", holder.pid]
            networks.append(f"{holder.pid}:{delay}")
        self.switch = stage.spawn([*stage.launcher, sys.executable, "-B", __file__, loss_percent, *networks],
                                  stdin=subprocess.PIPE, stdout=subprocess.PIPE)
        if not self.switch.stdout.readline():
            print("No network device can be made here: this scene doesn't run.")
            sys.exit(77)

    def cut(self):
        os.write(self.switch.stdin.fileno(), b"-")

    def mend(self):
        os.write(self.switch.stdin.fileno(), b"+")


def plug_in(process, number):
    """A network device in the network of a process: what is written to it arrives there."""
    libc = ctypes.CDLL(None, use_errno=True)
    with open(f"/proc/{process}/ns/net") as network:
        assert libc.setns(network.fileno(), 0) == 0, os.strerror(ctypes.get_errno())
    device = os.open("/dev/net/tun", os.O_RDWR | os.O_NONBLOCK)
    ethernet_without_header = 0x1002
    fcntl.ioctl(device, 0x400454CA, struct.pack("16sH22x", b"cable", ethernet_without_header))
    for words in "link set lo up", f"address add 10.0.0.{number}/24 broadcast + dev cable", "link set cable up":
        subprocess.run(["ip", *words.split()], check=True, env={"PATH": os.environ["PATH"] + ":/sbin"})
    return device


def switch(loss_percent, *networks):
    delays = {}
    for number, network in enumerate(networks, 1):
        process, delay = network.split(":")
        delays[plug_in(process, number)] = float(delay) / 1000
    print("ready", flush=True)
    under_way, works, count = [], True, 0
    while True:
        now = time.monotonic()
        while under_way and under_way[0][0] <= now:
            with contextlib.suppress(OSError):
                os.write(*heapq.heappop(under_way)[2:])
        wait = under_way[0][0] - now if under_way else None
        for ready in select.select([sys.stdin.fileno(), *delays], [], [], wait)[0]:
            data = os.read(ready, 65536)
            if ready == sys.stdin.fileno():
                works = data.endswith(b"+")
                continue
            for other in delays:
                if other != ready and works and random.random() * 100 >= float(loss_percent):
                    count += 1  # keeps their order
                    heapq.heappush(under_way, (time.monotonic() + delays[ready] + delays[other], count, other, data))


if __name__ == "__main__":
    switch(*sys.argv[1:])
