"""The cheat arms the car: its weapons are chosen and fired, its shields drain the battery. Without the weapon
libraries the game still drives."""
import os
import shutil

from stage import *

STRIP, STREET, BATTERY = (370, 368, 100, 76), (220, 190, 200, 90), (186, 310, 40, 26)


def glow(picture):
    return picture.count(lambda red, green, blue: red > 235 and green > 210 and blue > 130, STREET)


def bullets(game):
    game.command("vehicle stuff")
    count = int(game.wait_for_line(r"Bullets with (\d+) charges$")[1])
    game.wait_for_line("Car Mods")
    return count


def build_without_libraries(stage):
    copy = stage.folder / "unarmed"
    shutil.copytree(stage.build / "data", copy / "data", copy_function=os.symlink, ignore=shutil.ignore_patterns("*.so"))
    shutil.copy(stage.build / "tarmavox", copy)
    return copy


with Stage() as stage:
    town = stage.town()
    game = stage.game(town)
    game.wait_for_mode(DRIVING)
    unarmed = game.look("unarmed")
    game.press("ctrl+alt+x")
    game.wait_for_change("the cheat's box opens", unarmed, 5)
    game.enter("plumtart plumtart")
    game.wait_for_line("^Filling up ammo pool$")
    game.wait_for_change("the strip shows the weapons", unarmed, 10, STRIP)

    for key, name in ("2", "Missile Launcher"), ("5", "Oil Slick"), ("1", "Machine Gun"):
        game.press(key)
        game.wait_for_line(f"{name} selected$")

    loaded, quiet = bullets(game), game.look()
    with game.holding("space"):
        game.wait_for_change("the count falls", quiet, 0.2, STRIP)
        game.wait_for_picture("tracers fly down the street", lambda now: glow(now) > glow(quiet) + 10)
    expect("bullets were used", bullets(game) < loaded)

    charged = game.look()
    game.press("s")
    game.wait_for_line("^Shields Activated$")
    game.wait_for_change("the battery's needle falls", charged, 0.5, BATTERY)
    expect("the shields are still up", "Shields Deactivated" not in game.output())
    expect("the game ends in order", game.end() == 0)

    stage.build = build_without_libraries(stage)
    game = stage.game(town)
    game.wait_for_mode(DRIVING)
    standing = game.look()
    game.press("1")
    game.wait_for_line("No weapon selected$")
    with game.holding("Up"):
        game.wait_for_change("a car without weapons drives", standing, 10)
