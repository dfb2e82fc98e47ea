"""Saved games for the scenes, written record by record."""
import shutil
import struct


def record(size, words, tiles={}):
    data = bytearray(size)
    for place, word in words.items():
        struct.pack_into("<i", data, place, word)
    for place, tile in tiles.items():
        data[place:place + 2] = tile
    return bytes(data)


def flame(x, y, offset_x, offset_z, seconds=3000):
    return record(160, {0: 1, 4: seconds << 16, 60: offset_x << 16, 68: offset_z << 16, 140: x, 144: y, 148: -1, 156: -1})


def train(x, y):
    """On its way north."""
    words = {4: 0x101, 17: 1, 29: 1 << 16, 45: 70 << 16, 49: 70 << 16, 53: x, 57: y, 85: x, 89: y - 1}
    for car, item in enumerate((161, 261, 361)):
        words |= {item + 24: 64 * x - 8160 << 16, item + 28: 160 << 16, item + 32: 8160 - 64 * y - 52 * car << 16}
        words |= {item + 36 + 20 * diagonal: 1 << 16 for diagonal in range(4)}
    return record(473, words)


def save_game(town, name, flames=(), vehicles=(), career=None, trains=()):
    """Beside a copy of its town. A career is the number of its city and the player's points."""
    city = town.with_name(name + ".pvx")
    shutil.copy(town, city)
    chunks = [("CFIL", city.name.encode() + b"\0"), ("UINF", bytes(200)), ("CSUM", struct.pack("<I", sum(city.read_bytes())))]
    chunks += [("FIRE", data) for data in flames] + [("FIRE", bytes(160))] * (140 - len(flames)) + [("CFID", bytes(12))] * 140
    chunks += [("CINF", record(200, {12: career[0], 100: career[1]}))] if career else []
    chunks += [("AUTO", data) for data in vehicles] + [("TRAN", data) for data in trains]
    body = b"".join(tag[::-1].encode() + struct.pack("<I", len(data) + 8) + data for tag, data in chunks)
    saved = city.with_suffix(".tmv")
    saved.write_bytes(b"KIFF" + struct.pack("<I4s4sIII", 2, b"NRVH", b"RERC" if career else b"RESU", 1, 28 + len(body), 1) + body)
    return saved
