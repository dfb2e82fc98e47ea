"""In the gallery: a purchase at the check-up, and a city that is opened and saved as a course."""
from stage import *

IMPORT = 13
OPEN, SAVE, BACK = (540, 115), (540, 165), (540, 315)
MAP = (50, 85, 256, 256)


def gallery(screen):
    return stage.desk().start("screen_gallery", screen, "-w", "-d")


with Stage() as stage:
    cities = stage.desk().home / "cities"
    stage.town(cities / "a town.pvx", "town")
    stage.town(cities / "b meadow.pvx", "flat")
    (cities / "a wreck.tvc").write_bytes(b"no course")

    game = gallery("checkup")
    game.wait_for_mode(DRIVING)
    game.press("F8")
    game.wait_for_line("^Paused$")
    game.press("Return")  # too dear
    game.click(296, 392)  # no fuel
    game.look("repairs and tear gas")
    game.press("Return")
    game.wait_for_line(r"^After the check-up: \$360; still to buy: repairs \$0, fuel \$[1-9]\d*, tear gas \$0$")
    game.end()

    game = gallery("import")
    game.wait_for_mode(IMPORT)
    empty = game.look("import")
    game.click(*OPEN)
    game.press("Return")
    game.wait_for_line("^Import: This file could not be opened")
    game.look("failed")
    game.press("Return")
    game.click(*OPEN)
    game.press("Right", "Return")
    game.wait_for_mode(IMPORT)
    game.wait_for_change("the city's map", empty, 90, MAP)
    game.click(*SAVE)
    game.wait_for_field()
    game.press("Escape")
    game.click(*SAVE)
    game.wait_for_field()
    game.press(*["BackSpace"] * 6)
    game.type("copy")
    game.look("saving")
    game.press("Return")
    game.wait_for_line("^Import: Save City Succeeded$")
    expect("the course is written, and a cancel was no failure",
           (cities / "copy.tvc").exists() and "Failed" not in game.output())
    game.press("Return")
    (cities / "wall.tvc").mkdir()
    game.click(*SAVE)
    game.wait_for_field()
    game.press(*["BackSpace"] * 6)
    game.type("wall")
    game.press("Return", "Return")  # replace it
    game.wait_for_line("^Import: Save City Failed$")
    game.press("Return")
    game.click(*OPEN)
    game.press("Right", "Down", "Return")
    game.wait_for_line("^Import: This city has no roads")
    game.wait_for_mode(IMPORT)
    game.press("Return")
    game.click(*BACK)
    game.wait_for_mode(MAIN_MENU)
    game.end()

    game = gallery("aliens")
    game.wait_for_line("^Alien line 1$")
    expect("the game ends in order while the aliens talk", game.end() == 0)
