"""Whoever is destroyed is told how to go on, and the next drive begins alive and empty."""
from scenarios import package, write_scenario
from stage import *

START, PARCEL, SPECIAL, BOMB = (40, 66), 0, 2, 22
WAY_ON, PACKAGE_COUNTER = (200, 415, 240, 30), (560, 90, 80, 70)


def shows_way_on(picture):
    return picture.count(lambda red, green, blue: red > 170 and green < 110 and blue > 110, WAY_ON) > 150


def counts_packages(picture):
    return picture.count(lambda red, green, blue: red > 235 and 190 < green < 220 and blue < 140, PACKAGE_COUNTER) > 100


def creep(game):
    """So slowly that it stands beside the bomb, however late the scene hears of it."""
    game.creep()
    return "Dashboard: Delivered" in game.output() or shows_way_on(game.look())


with Stage() as stage:
    stage.town(stage.desk().home / "cities/aaa.pvx")
    write_scenario(stage.desk().home / "scenarios/Movie/a.scn", "0 A Parcel and a Bomb", 0, (0, 0, 0, 0),
                   packages=[package(PARCEL, 100, START, (10, 66)), package(SPECIAL, BOMB, START, (39, 66))])
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Return", "Return")
    game.wait_for_mode(STATION_MENU)
    game.press("Return")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)
    game.wait_for_picture("a package is on board", counts_packages)
    game.wait("the car creeps to the bomb's address", lambda: creep(game))
    game.wait_for_picture("the way on is told", shows_way_on)

    game.press("Escape", "End", "Up", "Return", "Return")
    game.wait_for_mode(STATION_MENU)
    game.press("Escape")
    game.wait_for_mode(MAIN_MENU)
    game.choose_drive()
    standing = game.wait_for_rest("the next drive", percent=5)
    expect("begins alive and empty", not shows_way_on(standing) and not counts_packages(standing))
    with game.holding("Up"):
        game.wait_for_change("and the car drives", standing, 10)
