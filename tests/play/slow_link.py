"""A slow and lossy link between two networks: slow_link.py PID DELAY_MS LOSS_PERCENT, started in the host's network.

In the other one, that of the process PID, it stands on the game's UDP port and passes everything on to the host."""
import ctypes
import heapq
import os
import random
import select
import socket
import sys
import time

PORT = 2586


def open_socket():
    udp = socket.socket(socket.AF_INET, socket.SOCK_DGRAM)
    udp.setsockopt(socket.SOL_SOCKET, socket.SO_RCVBUF, 1 << 20)
    return udp


far_network, delay, loss = os.open(f"/proc/{sys.argv[1]}/ns/net", os.O_RDONLY), float(sys.argv[2]) / 1000, float(sys.argv[3])
own_network = os.open("/proc/self/ns/net", os.O_RDONLY)
libc = ctypes.CDLL(None, use_errno=True)
assert libc.setns(far_network, 0) == 0, os.strerror(ctypes.get_errno())
door = open_socket()
door.bind(("", PORT))
libc.setns(own_network, 0)

links, guests, under_way = {}, {}, []  # a socket for each guest, and the other way round
print("ready", flush=True)
while True:
    now = time.monotonic()
    while under_way and under_way[0][0] <= now:
        _, _, sender, data, to = heapq.heappop(under_way)
        sender.sendto(data, to)
    wait = under_way[0][0] - now if under_way else None
    for ready in select.select([door, *guests], [], [], wait)[0]:
        data, origin = ready.recvfrom(65536)
        if ready is door:
            if origin not in links:
                links[origin] = open_socket()
                guests[links[origin]] = origin
            sender, to = links[origin], ("127.0.0.1", PORT)
        else:
            sender, to = door, guests[ready]
        if random.random() * 100 >= loss:
            heapq.heappush(under_way, (time.monotonic() + delay, random.random(), sender, data, to))
