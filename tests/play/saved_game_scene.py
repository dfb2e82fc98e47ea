"""A saved game brings back a burning house, a fire engine and a traffic car."""
from saved_games import *
from stage import *

JUNCTION = (60, 62)
NORTH, SOUTH = 0, 2
STREET = (0, 0, 640, 300)


def vehicle(model, direction):
    """Just beyond the junction, at 20 units a second. A service vehicle is on its way to a home far away."""
    speed = 20 << 16
    return record(918, {0: 3, 118: direction, 122: direction, 126: 64 << 16, 146: 1, 177: speed, 181: speed, 213: speed,
                        217: direction, 229: 10, 261: -1, 291: model, 691: 2, 695: -1},
                  {116: (JUNCTION[0], JUNCTION[1] + direction - 1), 151: JUNCTION, 315: (1, 1), 317: (1, 1)})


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
