"""A saved game brings back a burning house, a fire engine and a traffic car."""
from stage import *

JUNCTION = (60, 62)
NORTH, SOUTH = 0, 2
STREET = (0, 0, 640, 300)


def record(size, words, tiles={}):
    data = bytearray(size)
    for place, word in words.items():
        struct.pack_into("<i", data, place, word)
    for place, tile in tiles.items():
        data[place:place + 2] = tile
    return bytes(data)


def vehicle(model, direction):
    """Just beyond the junction, at 20 units a second. A service vehicle is on its way to a home far away."""
    speed = 20 << 16
    return record(918, {0: 3, 118: direction, 122: direction, 126: 64 << 16, 146: 1, 177: speed, 181: speed, 213: speed,
                        217: direction, 229: 10, 261: -1, 291: model, 691: 2, 695: -1},
                  {116: (JUNCTION[0], JUNCTION[1] + direction - 1), 151: JUNCTION, 315: (1, 1), 317: (1, 1)})


def flame(x, y, offset_x, offset_z):
    return record(160, {0: 1, 4: 3000 << 16, 60: offset_x << 16, 68: offset_z << 16, 140: x, 144: y, 148: -1, 156: -1})


def save_game(town, name, flames=(), vehicles=()):
    """Beside a copy of its town."""
    city = town.with_name(name + ".pvx")
    shutil.copy(town, city)
    chunks = [("CFIL", city.name.encode() + b"\0"), ("UINF", bytes(200)), ("CSUM", struct.pack("<I", sum(city.read_bytes())))]
    chunks += [("FIRE", data) for data in flames] + [("FIRE", bytes(160))] * (140 - len(flames)) + [("CFID", bytes(12))] * 140
    chunks += [("AUTO", data) for data in vehicles]
    body = b"".join(tag[::-1].encode() + struct.pack("<I", len(data) + 8) + data for tag, data in chunks)
    saved = city.with_suffix(".sav")
    saved.write_bytes(b"KIFF" + struct.pack("<I4s4sIII", 2, b"NRVH", b"RESU", 1, 28 + len(body), 1) + body)
    return saved


def is_flame(red, green, blue):
    return red > 220 and 90 < green < 230 and blue < 70


with Stage() as stage:
    town = stage.town(kind="ring")
    game = stage.game(save_game(town, "quiet"))
    game.wait_for_mode(DRIVING)
    quiet = game.look("quiet")
    game.end()

    # Wherever on the ring the drive begins, it faces one of these houses.
    flames = [flame(60, 59, 0, -24), flame(64, 59, 0, -24), flame(59, 60, 24, 0), flame(59, 64, 24, 0), flame(65, 60, -24, 0)]
    game = stage.game(save_game(town, "busy", flames, [vehicle(125, NORTH), bytes(918), vehicle(284, SOUTH)]))
    game.wait_for_mode(DRIVING)
    seen = game.wait_for_picture("flames are in the picture",
                                 lambda now: now.count(is_flame, STREET) > quiet.count(is_flame, STREET) + 60)
    game.wait_for_change("something drives toward the standing car", seen, 2, STREET)
    expect("the game ends well", game.end() == 0)
