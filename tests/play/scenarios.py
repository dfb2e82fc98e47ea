"""Scenario files for scenes, written out by hand."""
import struct


def words(*numbers):
    return struct.pack(f"<{len(numbers)}i", *numbers)


def write_scenario(file, name, seconds, goal, car=0, city=b"mowerdale.pvx", packages=(), cars=(), sound="",
                   start=(40, 66)):
    """In Mowerdale, on Main Street and looking west. The winner gets $1,234 and keeps the car."""
    chunks = [("CITY", city + b"\0"), ("NAME", name.encode() + b"\0"), ("TIME", words(seconds)),
              ("BNUS", words(1234)), ("LOCX", words(start[0])), ("LOCY", words(start[1])),
              ("EPSD", words(0, 0, -1, 0, 1, car)),
              ("#EVS", words(1)), ("EVNT", words(1, 1, 0, 0, 5, 0, *goal, 1, 1) + f"\0\0{sound}\0".encode()),
              ("EVTG", words(1, 0) + bytes(6))]
    chunks += [("#AIS", words(len(cars))), *(("ANAI", rival) for rival in cars)]
    chunks += [("#PKG", words(len(packages))), *(("APAK", package) for package in packages)]
    body = b"".join(tag[::-1].encode() + words(len(data) + 8) + data for tag, data in chunks)
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_bytes(b"KIFF" + words(2) + b"LDRMCSMT" + words(100, 28 + len(body), 1) + body)


def package(kind, value, tile, address):
    """It lies there from the start."""
    return words(kind, value, -1) + struct.pack("<4H", *tile, *address) + bytes(4)


def rival(kind, tile, allowed=0):
    """A beginner who is there from the start and doesn't come back. The police allow that speed."""
    return words(1, 0, kind) + struct.pack("<2h", *tile) + words(0, 0, 0, allowed, allowed, 0, 0, 0)
